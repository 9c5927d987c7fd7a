import type { LayoutChangeEvent } from 'react-native';

import { useLayoutWidth } from '@/components/layout/useMeasured';
import { useResponsive } from '@/components/layout/useResponsive';
import { useContainerPadding } from '@/components/layout/useSurface';

import { useChartCard } from '../card/useChartCard';

/** The width that a chart has, a close guess at first, and the `onLayout` of its outermost view that measures it. */
export function useChartWidth(): [number, (event: LayoutChangeEvent) => void] {
  const card = useChartCard();
  const { contentWidth } = useResponsive();
  const inset = useContainerPadding();
  return useLayoutWidth(card?.width ?? Math.max(0, contentWidth - 2 * inset));
}
