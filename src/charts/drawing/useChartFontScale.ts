import { useResponsive } from '@/components/layout/useResponsive';
import { maxFontScale } from '@/theme/tokens';

/** How much larger than designed the texts of charts are drawn. */
export function useChartFontScale(): number {
  return Math.min(useResponsive().fontScale, maxFontScale.chart);
}
