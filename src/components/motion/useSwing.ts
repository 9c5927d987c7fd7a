import { useEffect, useState } from 'react';
import { Animated } from 'react-native';

import { motion, timing } from '@/theme/motion';

import type { LoopPriority } from './createLoopRegistry';
import { useFocusLoop } from './useFocusLoop';

interface Swing {
  from: number;
  to: number;
  /** Where the value stands while it doesn't move. */
  rest: number;
  /** The way from one end to the other, in milliseconds. */
  halfCycle: number;
  priority: LoopPriority;
  enabled?: boolean;
}

/** A value that swings to and fro for as long as the screen grants it the animation. */
export function useSwing({ from, to, rest, halfCycle, priority, enabled = true }: Swing): Animated.Value {
  const [value] = useState(() => new Animated.Value(rest));
  const isSwinging = useFocusLoop(
    () => {
      value.setValue(from);
      const thereAndBack = timing(value, to, { duration: 2 * halfCycle, easing: swing, reduced: false });
      return Animated.loop(thereAndBack, { resetBeforeIteration: false });
    },
    [],
    { priority, enabled },
  );

  useEffect(() => {
    if (!isSwinging) value.setValue(rest);
  }, [isSwinging, value, rest]);

  return value;
}

/** Both ways in one curve: the native driver repeats it without asking the interface thread. */
function swing(progress: number): number {
  return motion.easing.loop(progress < 0.5 ? 2 * progress : 2 - 2 * progress);
}
