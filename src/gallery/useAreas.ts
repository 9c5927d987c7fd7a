/*
 * Links the scroll position of a page to its active area, in both directions. Layout events fill a
 * map of area tops, scroll events look up the current area in it, and jumpTo scrolls to a stored
 * top. The map, the offset and the running jump are refs, so updating them causes no render.
 */
import { useRef, useState } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent, ScrollView } from 'react-native';

import { useResponsive } from '@/components/layout/useResponsive';
import { useReducedMotion } from '@/components/motion/useMotion';

import { areaAt, type AreaId } from './areaAt';

/** While a jump scrolls past other areas, for at most this long, they don't count as being read. */
const JUMP_MS = 1000;

/** Follows which area of a long page is being read, and scrolls to another. */
export function useAreas(first: AreaId) {
  const { gutter } = useResponsive();
  const reduced = useReducedMotion();
  const [active, setActive] = useState(first);
  const scrollRef = useRef<ScrollView>(null);
  const tops = useRef(new Map<AreaId, number>());
  const offset = useRef(0);
  const jump = useRef<{ id: AreaId; at: number } | null>(null);

  const measure = (id: AreaId, { nativeEvent }: LayoutChangeEvent) => {
    if (Number.isFinite(nativeEvent.layout.y)) tops.current.set(id, nativeEvent.layout.y);
  };

  const jumpTo = (id: AreaId) => {
    setActive(id);
    const top = tops.current.get(id);
    // An area not yet measured becomes active but can't be scrolled to.
    if (top === undefined) return;
    const target = Math.max(0, top - gutter);
    // A move of less than one pixel may cause no scroll event, so no jump is recorded that would
    // wait for one.
    if (Math.abs(target - offset.current) >= 1) jump.current = { id, at: Date.now() };
    scrollRef.current?.scrollTo({ y: target, animated: !reduced });
  };

  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, layoutMeasurement, contentSize } = nativeEvent;
    offset.current = contentOffset.y;
    // A jump stops at top minus gutter, so adding a threshold of gutter + 1 lands one pixel past
    // the top: with a top of 500 and a gutter of 16, 484 + 17 = 501.
    const current = areaAt(tops.current, {
      offset: contentOffset.y,
      threshold: gutter + 1,
      atBottom: contentOffset.y + layoutMeasurement.height >= contentSize.height - 1,
    });
    const isJumping = jump.current && Date.now() - jump.current.at < JUMP_MS;
    // Areas passed on the way are ignored until the target is reached or the time is up; then
    // scrolling decides again.
    if (isJumping && current !== jump.current?.id) return;
    jump.current = null;
    if (current) setActive(current);
  };

  return { active, jumpTo, measure, scrollRef, onScroll };
}
