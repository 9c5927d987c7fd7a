/*
 * Holds one animated scale that rests at 1 and springs to scaleTo and back as a press starts and
 * ends.
 */
import { useEffect, useState } from 'react';
import { Animated } from 'react-native';

import { HAS_NATIVE_DRIVER } from '@/platform/nativeDriver';
import { motion } from '@/theme/motion';

import { useMotion } from './useMotion';

interface PressScale {
  scale: Animated.Value;
  pressIn: () => void;
  pressOut: () => void;
}

/** Lets a surface shrink a little while it is pressed. */
export function usePressScale(scaleTo = 0.97, { enabled = true } = {}): PressScale {
  const { reduced } = useMotion();
  const [scale] = useState(() => new Animated.Value(1));
  const isActive = enabled && !reduced;

  const springTo = (toValue: number, spring: { speed: number; bounciness: number }) => {
    // A quick release interrupts the shrinking, and the next spring starts from wherever the scale
    // is.
    scale.stopAnimation();
    // When inactive, even pressIn with a target of 0.97 leaves the scale at 1.
    if (isActive) Animated.spring(scale, { toValue, useNativeDriver: HAS_NATIVE_DRIVER, ...spring }).start();
    else scale.setValue(1);
  };

  useEffect(() => () => scale.stopAnimation(), [scale]);

  return {
    scale,
    pressIn: () => springTo(scaleTo, motion.spring.pressIn),
    pressOut: () => springTo(1, motion.spring.pressOut),
  };
}
