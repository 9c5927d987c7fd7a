import { useEffect, useEffectEvent } from 'react';
import type { Animated } from 'react-native';

import { useLoopSlot, type LoopOptions } from './useLoopSlot';

/**
 * Runs a looping animation while its screen is in front and no more important one holds the screen's slot.
 * Answers whether it runs, so that the caller can rest in a still picture.
 */
export function useFocusLoop(
  build: () => Animated.CompositeAnimation | undefined,
  inputs: readonly unknown[] = [],
  options?: LoopOptions,
): boolean {
  const isRunning = useLoopSlot(options);
  const buildLatest = useEffectEvent(build);

  useEffect(() => {
    if (!isRunning) return;
    const loop = buildLatest();
    loop?.start();
    return () => loop?.stop();
    // The caller says what its animation depends on.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [isRunning, ...inputs]);

  return isRunning;
}
