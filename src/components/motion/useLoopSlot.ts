/*
 * Combines the motion preference, the screen's focus and the registry's choice into one boolean.
 * The slot is requested in an effect, and the registry answers through setHasSlot.
 */
import { useEffect, useState } from 'react';

import { useScreenFocused } from '@/navigation/useScreenFocused';

import type { LoopPriority } from './createLoopRegistry';
import { useLoopRegistry } from './useLoopRegistry';
import { useMotion } from './useMotion';

export interface LoopOptions {
  priority?: LoopPriority;
  enabled?: boolean;
}

/** Whether something may move without end: its screen is in front, and nothing more important moves there. */
export function useLoopSlot({ priority = 'ambient', enabled = true }: LoopOptions = {}): boolean {
  const { reduced } = useMotion();
  const isFocused = useScreenFocused();
  const registry = useLoopRegistry();
  const [hasSlot, setHasSlot] = useState(false);
  const isWanted = enabled && !reduced && isFocused;

  useEffect(() => {
    if (!isWanted || !registry) return;
    const release = registry.request(priority, setHasSlot);
    return () => {
      release();
      setHasSlot(false);
    };
  }, [isWanted, registry, priority]);

  // Without a registry nothing competes, so the wish is enough. It is checked here again because
  // hasSlot is cleared only after the render in which the wish ends.
  return isWanted && (hasSlot || !registry);
}
