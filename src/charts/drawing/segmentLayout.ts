import { toFigure, type Figure } from './figures';

/** The place of a segment along the length that is divided. */
export interface SegmentSpan {
  start: number;
  size: number;
}

interface SegmentOptions {
  length: number;
  gap?: number;
  /** Even the smallest segment must be seen. */
  minSize?: number;
  /** The last segment meets the first. */
  ring?: boolean;
}

/** Divides a length among the values in proportion; what isn't above zero gets no place. */
export function segmentLayout(
  values: readonly Figure[],
  { length, gap = 0, minSize = 0, ring = false }: SegmentOptions,
): (SegmentSpan | null)[] {
  const amounts = values.map((value) => Math.max(0, toFigure(value)));
  const segments = amounts.filter((amount) => amount > 0);
  if (segments.length === 0 || !(length > 0)) return amounts.map(() => null);

  const gapCount = segments.length === 1 ? 0 : segments.length - (ring ? 0 : 1);
  const room = Math.max(0, length - gapCount * gap);
  const least = Math.min(minSize, room / segments.length);
  const scale = scaleAbove(least, segments, room);

  let start = 0;
  return amounts.map((amount) => {
    if (amount === 0) return null;
    const span = { start, size: Math.max(least, amount * scale) };
    start += span.size + gap;
    return span;
  });
}

/** The size of one unit when those that would fall below the least size get that, and the others share the rest. */
function scaleAbove(least: number, amounts: number[], room: number): number {
  if (amounts.length === 0) return 0;
  const scale = room / amounts.reduce((sum, amount) => sum + amount, 0);
  const large = amounts.filter((amount) => amount * scale >= least);
  if (large.length === amounts.length) return scale;
  return scaleAbove(least, large, room - (amounts.length - large.length) * least);
}
