import { createContext, createRef, use, useState, type RefObject } from 'react';
import type { ScrollView } from 'react-native';

export interface ScreenLayout {
  /** The width of the content column, its gutters included. */
  maxWidth?: number;
  /** The floating button gives way to the list, which rests scrolled. */
  fabCollapsed: boolean;
  /** The height of the footer that the floating button stands above; 0 without either. */
  footerHeight: number;
  /** What scrolls to bring a field into view; null for what doesn't scroll. */
  scrollRef: RefObject<ScrollView | null> | null;
}

const OUTSIDE: ScreenLayout = { fabCollapsed: false, footerHeight: 0, scrollRef: null };

export const ScreenLayoutContext = createContext(OUTSIDE);

/** How the enclosing screen is laid out. */
export function useScreenLayout(): ScreenLayout {
  return use(ScreenLayoutContext);
}

/**
 * For a dialog or sheet with a scroll view of its own: the reference for that scroll view, and the value for
 * `ScreenLayoutContext` around it, so that fields inside are revealed by it.
 */
export function useScrollLayout(): readonly [RefObject<ScrollView | null>, ScreenLayout] {
  const [scrollLayout] = useState(() => {
    const scrollRef = createRef<ScrollView>();
    return [scrollRef, { ...OUTSIDE, scrollRef }] as const;
  });
  return scrollLayout;
}
