import { useEffect, useEffectEvent, useRef } from 'react';
import type { FlatList } from 'react-native';

import { REVEAL_DELAY_MS } from '@/components/layout/useReveal';
import { useReducedMotion } from '@/components/motion/useMotion';
import { useStore } from '@/data/useStore';

import { useCounter } from './useCounter';

/** Until the list has drawn some more of its lines. */
const DRAWING_MS = 50;

/** Scrolls a bill to the line that has just been added or raised, and to its details at the end. */
export function useBillScroll(billNumber: number, lineKeys: readonly string[]) {
  const reduced = useReducedMotion();
  const raises = useStore(useCounter().raises, (times) => times);
  const list = useRef<FlatList<string>>(null);
  const isTooFar = useRef(false);
  const nextStep = useRef<ReturnType<typeof setTimeout>>(undefined);
  const known = useRef({ billNumber, lineKeys, raises });

  /** A list can only scroll as far as it has drawn, so it gets to a far line in steps. */
  const showLine = (index: number, whenThere = () => {}, stepsTaken = 0) => {
    clearTimeout(nextStep.current);
    // Lines may have gone since the last step, and a list fails when it is asked for one that isn't there.
    const count = list.current?.props.data?.length ?? 0;
    if (index >= count) return;
    isTooFar.current = false;
    list.current?.scrollToIndex({ index, viewPosition: 1, animated: !reduced });
    if (!isTooFar.current) {
      whenThere();
    } else if (stepsTaken < count) {
      list.current?.scrollToEnd({ animated: false });
      nextStep.current = setTimeout(() => showLine(index, whenThere, stepsTaken + 1), DRAWING_MS);
    }
  };
  /** The place of a line that isn't drawn yet is only a guess, so it is looked up once more. */
  const showChange = useEffectEvent((index: number) =>
    showLine(index, () => {
      nextStep.current = setTimeout(() => showLine(index), DRAWING_MS);
    }),
  );

  useEffect(() => {
    const before = known.current;
    known.current = { billNumber, lineKeys, raises };
    // A bill that comes back is seen from its beginning.
    if (before.billNumber !== billNumber || before.lineKeys.length === 0) return;
    const added = lineKeys.findLastIndex((key) => !before.lineKeys.includes(key));
    const raised = lineKeys.findIndex((key) => raises[key] !== before.raises[key]);
    if (added < 0 && raised < 0) return;
    const timer =
      added < 0 ? setTimeout(() => showChange(raised)) : setTimeout(() => showChange(added), REVEAL_DELAY_MS);
    return () => clearTimeout(timer);
  }, [billNumber, lineKeys, raises]);

  return {
    list,
    showLine: (index: number) => showLine(index),
    showEnd: () => showLine(lineKeys.length - 1, () => list.current?.scrollToEnd({ animated: !reduced })),
    onScrollToIndexFailed: () => {
      isTooFar.current = true;
    },
  };
}
