import { createContext, use, useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import type { Animated } from 'react-native';

import { sameInputs } from '@/data/keepUnchanged';
import { useScreenFocused } from '@/navigation/useScreenFocused';
import { MovingView, type MovingViewProps } from '@/platform/MovingView';
import { motion } from '@/theme/motion';

import { useMotion } from './useMotion';

/** Which looping animation a screen shows when several want to run. */
const LOOP_PRIORITY = { skeleton: 3, progress: 2, activity: 1, ambient: 0 } as const;

export type LoopPriority = keyof typeof LOOP_PRIORITY | number;

interface LoopRequest {
  priority: number;
  onSlot: (isMine: boolean) => void;
}

interface LoopRegistryRecord {
  /** Asks for the screen's one slot; answers how to give it back. */
  request: (priority: LoopPriority, onSlot: LoopRequest['onSlot']) => () => void;
}

/**
 * Decides which looping animation may run: the most important one that asks for it, among equals the
 * earliest.
 */
export function createLoopRegistry(): LoopRegistryRecord {
  const requests = new Set<LoopRequest>();
  let holder: LoopRequest | undefined;

  function elect(): void {
    let winner: LoopRequest | undefined;
    for (const request of requests) {
      if (!winner || request.priority > winner.priority) winner = request;
    }
    if (winner === holder) return;
    const previous = holder;
    holder = winner;
    if (previous && requests.has(previous)) previous.onSlot(false);
    winner?.onSlot(true);
  }

  return {
    request(priority, onSlot) {
      const request = {
        priority:
          typeof priority === 'number' ? priority : (LOOP_PRIORITY[priority] ?? LOOP_PRIORITY.ambient),
        onSlot,
      };
      requests.add(request);
      elect();
      return () => {
        if (requests.delete(request)) elect();
      };
    },
  };
}

export const LoopRegistryContext = createContext<LoopRegistryRecord | null>(null);

function useLoopRegistry(): LoopRegistryRecord | null {
  return use(LoopRegistryContext);
}

interface LoopRegistryProps {
  /** Use the registry above, when there is one: two panes are one screen. */
  share?: boolean;
  children: ReactNode;
}

/** Lets one looping animation run at a time below it. */
export function LoopRegistry({ share = false, children }: LoopRegistryProps) {
  const above = useLoopRegistry();
  const [own] = useState(createLoopRegistry);
  return <LoopRegistryContext value={(share && above) || own}>{children}</LoopRegistryContext>;
}

interface LoopOptions {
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

  return isWanted && (hasSlot || !registry);
}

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

/** Swings to another look and back without end, while nothing more important moves on its screen. */
export function SwingingView(view: Omit<MovingViewProps, 'moving' | 'from' | 'easing' | 'repeat'>) {
  return <MovingView {...view} moving={useLoopSlot()} easing={motion.easing.loop} repeat="back" />;
}
