import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, type EasingFunction } from 'react-native';

import { timing, type DurationName } from '@/theme/motion';

import { useReducedMotion } from './useMotion';

interface Pulse {
  from: number;
  /** Where the value rests. */
  to: number;
  duration: DurationName;
  easing?: EasingFunction;
  /** Pulses when first shown, too. */
  onMount?: boolean;
  /** False lets a change pass without a pulse. */
  enabled?: boolean;
}

/** A value that jumps away and comes back each time the key changes, to point at what is new. */
export function usePulse(
  key: unknown,
  { from, to, duration, easing, onMount = false, enabled = true }: Pulse,
): Animated.Value {
  const reduced = useReducedMotion();
  const [value] = useState(() => new Animated.Value(to));
  const isShown = useRef(false);

  const pulse = useEffectEvent(() => {
    const isWanted = isShown.current ? enabled : onMount;
    isShown.current = true;
    if (!isWanted || reduced) return;
    value.setValue(from);
    timing(value, to, { duration, easing, reduced }).start();
  });

  useEffect(() => pulse(), [key]);
  useEffect(() => () => value.stopAnimation(), [value]);

  return value;
}
