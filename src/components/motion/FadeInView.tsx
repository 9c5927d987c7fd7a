import { useEffect, useEffectEvent, useState } from 'react';
import {
  Animated,
  View,
  type EasingFunction,
  type StyleProp,
  type ViewProps,
  type ViewStyle,
} from 'react-native';

import { motion, timing, type DurationName } from '@/theme/motion';

import { useReducedMotion } from './useMotion';

interface StartValues {
  opacity?: number;
  translateY?: number;
  scale?: number;
}

interface FadeInViewProps extends Omit<ViewProps, 'style'> {
  delay?: number;
  duration?: DurationName | number;
  easing?: EasingFunction;
  from?: StartValues;
  /** Read once, when first shown. */
  enabled?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Lets its content enter once, when it is first shown. */
export function FadeInView({
  delay = 0,
  duration = 'normal',
  easing = motion.easing.emphasizedDecelerate,
  from = {},
  enabled = true,
  style,
  ...view
}: FadeInViewProps) {
  const reduced = useReducedMotion();
  const [progress] = useState(() => (enabled && !reduced ? new Animated.Value(0) : null));
  const enter = useEffectEvent((value: Animated.Value) =>
    timing(value, 1, { duration, easing, delay, reduced }),
  );

  useEffect(() => {
    if (!progress) return;
    const entrance = enter(progress);
    entrance.start();
    return () => entrance.stop();
  }, [progress]);

  if (!progress) return <View style={style} {...view} />;
  return <Animated.View style={[style, entranceStyle(progress, from)]} {...view} />;
}

function entranceStyle(progress: Animated.Value, { opacity = 0, translateY = 8, scale = 1 }: StartValues) {
  const between = (start: number, end: number) =>
    progress.interpolate({ inputRange: [0, 1], outputRange: [start, end] });
  return {
    opacity: between(opacity, 1),
    transform: [
      ...(translateY === 0 ? [] : [{ translateY: between(translateY, 0) }]),
      ...(scale === 1 ? [] : [{ scale: between(scale, 1) }]),
    ],
  };
}
