/*
 * Runs a short sideways shake on an animated offset when a field goes from no error to an error.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, Easing } from 'react-native';

import { timing } from '@/theme/motion';

import { useBillingPath } from '../motion/useBillingPath';
import { useReducedMotion } from '../motion/useMotion';

/**
 * Ends on 0, so the field comes to rest in place after 5 × 48 = 240 ms.
 */
const OFFSETS = [-6, 6, -4, 4, 0];
const STEP_MS = 48;

/** The sideways offset of a field, which shakes when an error appears, not when its words change. */
export function useErrorShake(error: string | null, isWanted: boolean): Animated.Value {
  const reduced = useReducedMotion();
  const isBilling = useBillingPath();
  const [offset] = useState(() => new Animated.Value(0));
  // Starts from the first error, so a field that mounts with one doesn't shake.
  const hadError = useRef(Boolean(error));
  const canShake = useEffectEvent(() => isWanted && !reduced && !isBilling);

  useEffect(() => {
    const isNew = Boolean(error) && !hadError.current;
    // Updated after isNew is read, and even when no shake follows.
    hadError.current = Boolean(error);
    if (!isNew || !canShake()) return;

    const shake = Animated.sequence(
      OFFSETS.map((x) => timing(offset, x, { duration: STEP_MS, easing: Easing.linear })),
    );
    shake.start();
    return () => {
      shake.stop();
      offset.setValue(0);
    };
  }, [error, offset]);

  return offset;
}
