import { useRef } from 'react';
import type { FlatList } from 'react-native';

import { useReducedMotion } from '../motion/useMotion';

/** Until the list has drawn some more of its rows. */
const DRAWING_MS = 50;

/**
 * Scrolls a long list to a row, however far away it is. Give `list` to the screen as its `scrollRef`, and
 * `onScrollToIndexFailed` to the list. `viewPosition` says where the row comes to stand: 0 at the top, 0.5 in
 * the middle, 1 at the bottom.
 */
export function useScrollToRow<Item>(viewPosition = 1) {
  const reduced = useReducedMotion();
  const list = useRef<FlatList<Item>>(null);
  const isTooFar = useRef(false);
  const nextStep = useRef<ReturnType<typeof setTimeout>>(undefined);

  /** A list can only scroll as far as it has drawn, so it gets to a far row in steps. */
  const comeCloser = (index: number, whenThere = () => {}, stepsTaken = 0) => {
    clearTimeout(nextStep.current);
    // Rows may have gone since the last step, and a list fails when it is asked for one that isn't there.
    const count = list.current?.props.data?.length ?? 0;
    if (index >= count) return;
    isTooFar.current = false;
    list.current?.scrollToIndex({ index, viewPosition, animated: !reduced });
    if (!isTooFar.current) {
      whenThere();
    } else if (stepsTaken < count) {
      list.current?.scrollToEnd({ animated: false });
      nextStep.current = setTimeout(() => comeCloser(index, whenThere, stepsTaken + 1), DRAWING_MS);
    }
  };

  return {
    list,
    /** The place of a row that isn't drawn yet is only a guess, so it is looked up once more. */
    scrollToRow: (index: number, whenThere?: () => void) =>
      comeCloser(index, () => {
        nextStep.current = setTimeout(() => comeCloser(index, whenThere), DRAWING_MS);
      }),
    scrollToEnd: () => list.current?.scrollToEnd({ animated: !reduced }),
    onScrollToIndexFailed: () => {
      isTooFar.current = true;
    },
  };
}
