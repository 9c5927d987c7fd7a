import { useEffect, useEffectEvent, useRef } from 'react';

import { REVEAL_DELAY_MS } from '@/components/layout/useReveal';
import { useScrollToRow } from '@/components/lists/useScrollToRow';
import { useStore } from '@/data/useStore';

import { useCounter } from './useCounter';

/** Scrolls a bill to the line that has just been added or raised, and to its details at the end. */
export function useBillScroll(billNumber: number, lineKeys: readonly string[]) {
  const raises = useStore(useCounter().raises, (times) => times);
  const { list, onScrollToIndexFailed, scrollToRow, scrollToEnd } = useScrollToRow<string>();
  const known = useRef({ billNumber, lineKeys, raises });
  const showChange = useEffectEvent((index: number) => scrollToRow(index));

  useEffect(() => {
    const before = known.current;
    known.current = { billNumber, lineKeys, raises };
    // A bill that comes back is seen from its beginning.
    if (before.billNumber !== billNumber || before.lineKeys.length === 0) return;
    const added = lineKeys.findLastIndex((key) => !before.lineKeys.includes(key));
    const raised = lineKeys.findIndex((key) => raises[key] !== before.raises[key]);
    if (added < 0 && raised < 0) return;
    const place = added < 0 ? raised : added;
    const soon = setTimeout(() => showChange(place));
    // The keyboard that closes after a search still moves everything.
    const atRest = setTimeout(() => showChange(place), REVEAL_DELAY_MS);
    return () => {
      clearTimeout(soon);
      clearTimeout(atRest);
    };
  }, [billNumber, lineKeys, raises]);

  return {
    list,
    showLine: scrollToRow,
    showEnd: () => scrollToRow(lineKeys.length - 1, scrollToEnd),
    onScrollToIndexFailed,
  };
}
