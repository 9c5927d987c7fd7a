import { useEffect, useEffectEvent, useRef } from 'react';
import type { FlatList } from 'react-native';

import { useReducedMotion } from '@/components';
import { REVEAL_DELAY_MS } from '@/components/layout/useReveal';

/** Until the list has drawn some more of its lines. */
const DRAWING_MS = 50;

/** Scrolls a bill to the line that has just been added, and to its details at the end. */
export function useBillScroll(billNumber: number, lineKeys: readonly string[]) {
  const reduced = useReducedMotion();
  const list = useRef<FlatList<string>>(null);
  const known = useRef({ billNumber, lineKeys });

  const showLine = (index: number) =>
    list.current?.scrollToIndex({ index, viewPosition: 1, animated: !reduced });
  const showNewLine = useEffectEvent(showLine);

  useEffect(() => {
    const before = known.current;
    known.current = { billNumber, lineKeys };
    // A bill that comes back is seen from its beginning.
    if (before.billNumber !== billNumber || before.lineKeys.length === 0) return;
    const index = lineKeys.findLastIndex((key) => !before.lineKeys.includes(key));
    if (index < 0) return;
    const timer = setTimeout(() => showNewLine(index), REVEAL_DELAY_MS);
    return () => clearTimeout(timer);
  }, [billNumber, lineKeys]);

  return {
    list,
    showEnd: () => list.current?.scrollToEnd({ animated: !reduced }),
    /** A list can only scroll as far as it has drawn, so it gets there in steps. */
    onScrollToIndexFailed: ({ index }: { index: number }) => {
      list.current?.scrollToEnd({ animated: false });
      setTimeout(() => showLine(index), DRAWING_MS);
    },
  };
}
