import { createContext, use } from 'react';
import type { LayoutChangeEvent } from 'react-native';

import { useLayoutWidth } from '@/components/layout/useMeasured';
import { useResponsive } from '@/components/layout/useResponsive';
import { useContainerPadding } from '@/components/layout/useSurface';
import { maxFontScale } from '@/theme/tokens';

/** What a chart card tells the chart in it. */
interface ChartCardValue {
  width: number;
  /** After how many milliseconds the card itself appears. */
  entranceDelay: number;
  accessibilitySummary?: string;
}

export const ChartCardContext = createContext<ChartCardValue | null>(null);

export function useChartCard(): ChartCardValue | null {
  return use(ChartCardContext);
}

/**
 * The width of a chart, a close guess at first, and the `onLayout` of its outermost view that measures it.
 */
export function useChartWidth(): [number, (event: LayoutChangeEvent) => void] {
  const card = useChartCard();
  const { contentWidth } = useResponsive();
  const inset = useContainerPadding();
  return useLayoutWidth(card?.width ?? Math.max(0, contentWidth - 2 * inset));
}

/** How much larger than designed the texts of charts are drawn. */
export function useChartFontScale(): number {
  return Math.min(useResponsive().fontScale, maxFontScale.chart);
}
