import type { LayoutChangeEvent } from 'react-native';

import { useMeasured } from './useMeasured';
import { useResponsive } from './useResponsive';

/** The measured width of a view, and the `onLayout` that measures it; before that the best guess. */
export function useLayoutWidth(fallback?: number): [number, (event: LayoutChangeEvent) => void] {
  const { contentWidth } = useResponsive();
  const [measured, measure] = useMeasured('width');
  const guess = fallback !== undefined && Number.isFinite(fallback) ? fallback : contentWidth;
  return [measured ?? guess, measure];
}
