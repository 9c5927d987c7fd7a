import { useEffect, useEffectEvent, useRef, type RefObject } from 'react';
import type { FlatList } from 'react-native';

import { useReducedMotion } from '@/components';
import { REVEAL_DELAY_MS } from '@/components/layout/useReveal';

interface UnknownPlace {
  index: number;
  averageItemLength: number;
}

/** Scrolls the bill to the line that was added last. Answers the list's `onScrollToIndexFailed`. */
export function useShowNewLine(list: RefObject<FlatList<string> | null>, lineKeys: readonly string[]) {
  const reduced = useReducedMotion();
  const known = useRef(lineKeys);

  const scrollTo = (index: number) =>
    list.current?.scrollToIndex({ index, viewPosition: 1, animated: !reduced });
  const show = useEffectEvent(scrollTo);

  useEffect(() => {
    const added = lineKeys.filter((key) => !known.current.includes(key)).at(-1);
    known.current = lineKeys;
    if (!added) return;
    const timer = setTimeout(() => show(lineKeys.indexOf(added)), REVEAL_DELAY_MS);
    return () => clearTimeout(timer);
  }, [lineKeys]);

  /** The list knows the place of a line only once it has drawn what is around it. */
  return ({ index, averageItemLength }: UnknownPlace) => {
    list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
    setTimeout(() => scrollTo(index), REVEAL_DELAY_MS);
  };
}
