import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated } from 'react-native';

import { timing } from '@/theme/motion';

import { useReducedMotion } from './useMotion';

/** A value that starts at its target and moves on, from wherever it is, each time the target changes. */
export function useMovingValue(target: number, pace: Parameters<typeof timing>[2] = {}): Animated.Value {
  const reduced = useReducedMotion();
  const [value] = useState(() => new Animated.Value(target));
  const lastTarget = useRef(target);
  const move = useEffectEvent(() => timing(value, target, { ...pace, reduced }));

  useEffect(() => {
    if (lastTarget.current === target) return;
    lastTarget.current = target;
    const movement = move();
    movement.start();
    return () => movement.stop();
  }, [target]);

  return value;
}
