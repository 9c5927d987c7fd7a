import { useEffect, useEffectEvent, useState } from 'react';
import type { Animated } from 'react-native';

import { sameInputs } from '@/data/sameInputs';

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
  const [builtFrom, setBuiltFrom] = useState(inputs);
  if (!sameInputs(builtFrom, inputs)) setBuiltFrom(inputs);

  useEffect(() => {
    if (!isRunning) return;
    const loop = buildLatest();
    loop?.start();
    return () => loop?.stop();
  }, [isRunning, builtFrom]);

  return isRunning;
}
