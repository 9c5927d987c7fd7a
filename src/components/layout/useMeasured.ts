import { useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

import { useResponsive } from './useResponsive';

/** Fractions of a pixel come and go while a page lays itself out. */
const JITTER = 0.5;

/** A new measurement, or the known one when the two hardly differ. */
export function settled<Known extends number | undefined>(known: Known, measured: number): Known | number {
  const isNews = Number.isFinite(measured) && (known === undefined || Math.abs(measured - known) >= JITTER);
  return isNews ? measured : known;
}

/** The width or height of a view once it is laid out, and the `onLayout` that measures it. */
export function useMeasured(
  side: 'width' | 'height',
): [number | undefined, (event: LayoutChangeEvent) => void] {
  const [length, setLength] = useState<number>();
  const measure = (event: LayoutChangeEvent) => {
    const measured = event.nativeEvent.layout[side];
    setLength((known) => settled(known, measured));
  };
  return [length, measure];
}

/** The measured width of a view, and the `onLayout` that measures it; before that the best guess. */
export function useLayoutWidth(fallback?: number): [number, (event: LayoutChangeEvent) => void] {
  const { contentWidth } = useResponsive();
  const [measured, measure] = useMeasured('width');
  const guess = fallback !== undefined && Number.isFinite(fallback) ? fallback : contentWidth;
  return [measured ?? guess, measure];
}
