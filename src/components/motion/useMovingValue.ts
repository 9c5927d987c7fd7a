import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, type EasingFunction } from 'react-native';

import { animateLayout, timing, type DurationName } from '@/theme/motion';

import { useReducedMotion } from './useMotion';

/** An animated value that moves to its target each time the target changes, from wherever it is. */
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

/** Lets the layout glide to its new place whenever `value` changes. */
export function useLayoutChange(value: unknown, speed?: 'fast' | 'normal'): void {
  const reduced = useReducedMotion();
  const [shown, setShown] = useState(value);
  if (Object.is(shown, value)) return;
  // The platform must know of the animation before the new layout reaches it.
  setShown(value);
  animateLayout(speed, { reduced });
}
