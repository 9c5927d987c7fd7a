import { createContext, use } from 'react';
import { useWindowDimensions } from 'react-native';
import { SafeAreaInsetsContext, type EdgeInsets } from 'react-native-safe-area-context';

import { layout } from '@/theme/tokens';

/** False until the session is open: only then a navigation rail can stand beside the screen. */
export const RailContext = createContext(true);

interface Responsive {
  width: number;
  height: number;
  isTablet: boolean;
  /** A phone on its side, which has no height to give away. */
  isLow: boolean;
  /** Side padding to use here. */
  gutter: number;
  sizeClass: 'compact' | 'medium' | 'expanded';
  /** Usable width between the gutters. */
  contentWidth: number;
  fontScale: number;
}

/** How much room there is: the window's kind, and the width of the pane or page that this stands in. */
export function useResponsive(): Responsive {
  const { width, height, fontScale = 1 } = useWindowDimensions();
  const pane = use(PaneContext);
  const hasRail = use(RailContext);

  const isTablet = Math.min(width, height) >= layout.tabletSmallestWidth;
  const gutter = pane?.gutter ?? (isTablet ? layout.gutterTablet : layout.gutterPhone);
  const pageWidth = width - (isTablet && hasRail ? layout.railWidth : 0);
  const contentWidth = Math.max(0, Math.min(layout.maxContentWidth, (pane?.width ?? pageWidth) - 2 * gutter));
  const tabletClass = contentWidth >= layout.expandedContentWidth ? 'expanded' : 'medium';

  return {
    width,
    height,
    isTablet,
    isLow: !isTablet && width > height,
    gutter,
    sizeClass: isTablet ? tabletClass : 'compact',
    contentWidth,
    fontScale,
  };
}

/** One side of a two-pane layout. */
export interface Pane {
  name: 'list' | 'detail';
  width: number;
  gutter: number;
}

export const PaneContext = createContext<Pane | null>(null);

/** Which pane of a two-pane layout this stands in, if any. */
export function usePane(): Pane['name'] | undefined {
  return use(PaneContext)?.name;
}

/**
 * The greatest width of a column of rows, in dp. In a detail pane, beside the list of its records, the rows
 * may fill the pane.
 */
export function useListWidth(): number {
  return usePane() === 'detail' ? layout.maxContentWidth : layout.listMaxWidth;
}

const NO_INSETS: Readonly<EdgeInsets> = Object.freeze({ top: 0, right: 0, bottom: 0, left: 0 });

/** What the device's own bars and notches take from the window's edges. */
export function useSafeInsets(): Readonly<EdgeInsets> {
  return use(SafeAreaInsetsContext) ?? NO_INSETS;
}
