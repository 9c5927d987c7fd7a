import { useEffect, useEffectEvent, useRef, type RefObject } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent, ScrollView } from 'react-native';

import { spacing } from '@/theme/tokens';

import { useReducedMotion } from '../motion/useMotion';

/** Keeps the chosen chip of a scrolling strip in view; it must hear of the strip's and the chips' layout. */
export function useChosenChipInView(
  strip: RefObject<ScrollView | null>,
  chosen: string | undefined,
  inset: number,
) {
  const reduced = useReducedMotion();
  const view = useRef({ offset: 0, width: 0 });
  const places = useRef(new Map<string, { start: number; width: number }>());

  const reveal = () => {
    const place = chosen === undefined ? undefined : places.current.get(chosen);
    if (!place || !view.current.width) return;
    const offset = chipOffset(place, view.current, inset + spacing.sm);
    if (Math.abs(offset - view.current.offset) < 1) return;
    strip.current?.scrollTo({ x: offset, animated: !reduced });
    view.current.offset = offset;
  };
  const revealChosen = useEffectEvent(reveal);
  useEffect(() => revealChosen(), [chosen]);

  const onLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    view.current.width = nativeEvent.layout.width;
    reveal();
  };
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    view.current.offset = nativeEvent.contentOffset.x;
  };
  const onChipLayout = (chip: string, { nativeEvent }: LayoutChangeEvent) => {
    const { x, width } = nativeEvent.layout;
    places.current.set(chip, { start: x, width });
    if (chip === chosen) reveal();
  };

  return { onLayout, onScroll, onChipLayout };
}

interface ChipPlace {
  /** Where the chip is in the strip. */
  start: number;
  width: number;
}

interface StripView {
  /** How far the strip is scrolled. */
  offset: number;
  width: number;
}

/** Where to scroll a strip so that a chip shows with room around it; the offset itself when it does already. */
export function chipOffset(chip: ChipPlace, strip: StripView, margin: number): number {
  const start = chip.start - margin;
  const end = chip.start + chip.width + margin;
  if (start < strip.offset) return Math.max(0, start);
  return Math.max(strip.offset, end - strip.width);
}
