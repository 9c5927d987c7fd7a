import { useEffect, useEffectEvent, useState } from 'react';
import type { Animated } from 'react-native';

import { useScreenFocused } from '@/navigation/useScreenFocused';

import type { LoopPriority } from './createLoopRegistry';
import { useLoopRegistry } from './useLoopRegistry';
import { useMotion } from './useMotion';

interface LoopOptions {
  priority?: LoopPriority;
  enabled?: boolean;
}

/**
 * Runs a looping animation while its screen is in front and no more important one holds the screen's slot.
 * Answers whether it runs, so that the caller can rest in a still picture.
 */
export function useFocusLoop(
  build: () => Animated.CompositeAnimation | undefined,
  inputs: readonly unknown[] = [],
  { priority = 'ambient', enabled = true }: LoopOptions = {},
): boolean {
  const { reduced } = useMotion();
  const isFocused = useScreenFocused();
  const registry = useLoopRegistry();
  const [hasSlot, setHasSlot] = useState(false);
  const isWanted = enabled && !reduced && isFocused;
  const isRunning = isWanted && (hasSlot || !registry);
  const buildLatest = useEffectEvent(build);

  useEffect(() => {
    if (!isWanted || !registry) return;
    const release = registry.request(priority, setHasSlot);
    return () => {
      release();
      setHasSlot(false);
    };
  }, [isWanted, registry, priority]);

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
