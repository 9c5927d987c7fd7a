/*
 * Settles at mount whether and how its content enters, then draws either a `MovingView` with that
 * entrance or a plain `View`.
 */
import { useState } from 'react';
import { View, type EasingFunction, type ViewProps } from 'react-native';

import { MovingView, type Look } from '@/platform/MovingView';
import { motion, type DurationName } from '@/theme/motion';

import { useReducedMotion } from './useMotion';

interface FadeInViewProps extends ViewProps {
  delay?: number;
  duration?: DurationName | number;
  easing?: EasingFunction;
  from?: Omit<Look, 'translateX'>;
  /** Read once, when first shown. */
  enabled?: boolean;
}

/** Lets its content enter once, when it is first shown. */
export function FadeInView({
  delay,
  duration = 'normal',
  easing = motion.easing.emphasizedDecelerate,
  from,
  enabled = true,
  ...view
}: FadeInViewProps) {
  const reduced = useReducedMotion();
  // State keeps the object of the first render, so later props or a changed motion setting don't
  // alter the entrance. A caller's `from` with `translateY: 0` leaves only the fade from opacity
  // 0.
  const [entrance] = useState({
    moving: enabled && !reduced,
    from: { opacity: 0, translateY: 8, ...from },
    duration: typeof duration === 'number' ? duration : motion.duration[duration],
    delay,
    easing,
  });
  // Switching between the two component types later would mount the children anew and lose their
  // state, so the choice has to stay fixed.
  return entrance.moving ? <MovingView {...entrance} {...view} /> : <View {...view} />;
}
