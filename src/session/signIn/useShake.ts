/*
 * Supplies an offset and a function that swings it from side to side and back to 0. The caller
 * binds the offset to a horizontal translation; with reduced motion the function does nothing.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, Easing } from 'react-native';

import { useReducedMotion } from '@/components/motion/useMotion';
import { timing } from '@/theme/motion';

const STEPS = [-8, 8, -5, 5, 0];
const STEP_MS = 48;

/** Shakes a form sideways, as one shakes one's head. */
export function useShake(): { offset: Animated.Value; shake: () => void } {
  const reduced = useReducedMotion();
  const [offset] = useState(() => new Animated.Value(0));
  const running = useRef<Animated.CompositeAnimation | null>(null);

  useEffect(() => () => running.current?.stop(), []);

  const shake = () => {
    if (reduced) return;
    // Stops a running shake before the reset, so that it can't pull the value away again.
    running.current?.stop();
    offset.setValue(0);
    const steps = STEPS.map((to) => timing(offset, to, { duration: STEP_MS, easing: Easing.linear }));
    running.current = Animated.sequence(steps);
    running.current.start();
  };

  return { offset, shake };
}
