import type { ChartSegment } from './series';
import { toFraction } from '../drawing/figures';
import type { ChartColor } from '../drawing/resolveColor';
import { segmentLayout } from '../drawing/segmentLayout';

/** A coloured piece of a ring, in degrees clockwise from the top. */
export interface RingArc {
  key: string;
  color: ChartColor;
  start: number;
  end: number;
  hasRoundEnds?: boolean;
}

/** A part of a progress ring that is filled. */
export interface RingShare {
  key: string;
  /** The part of the whole ring, from 0 to 1. */
  value: number;
  tone?: ChartColor;
}

const FULL_TURN = 360;
const LEAST_ARC = 2;
const EMPTY_RING: RingArc = { key: 'track', color: 'chartTrack', start: 0, end: FULL_TURN };

/** The parts of a whole around a ring; the empty track when there are none. */
export function donutArcs(segments: readonly ChartSegment[], gap: number): RingArc[] {
  const spans = segmentLayout(
    segments.map(({ value }) => value),
    { length: FULL_TURN, gap, minSize: LEAST_ARC, ring: true },
  );
  const count = spans.filter(Boolean).length;
  if (count === 0) return [EMPTY_RING];

  const inset = count === 1 ? 0 : gap / 2;
  return segments.flatMap(({ key, color = 'chart1' }, index) => {
    const span = spans[index];
    return span ? [{ key, color, start: span.start + inset, end: span.start + inset + span.size }] : [];
  });
}

/** Shares one after another from the top, over the track of what is still open. */
export function progressArcs(shares: readonly RingShare[], tone: ChartColor): RingArc[] {
  const filled = shares
    .map((share) => ({ ...share, value: toFraction(share.value) }))
    .filter(({ value }) => value > 0);
  const hasRoundEnds = filled.length === 1;
  const inset = hasRoundEnds ? 0 : LEAST_ARC / 2;
  let cursor = 0;
  const arcs = filled.flatMap(({ key, value, tone: color = tone }) => {
    const start = cursor;
    const sweep = Math.min(value * FULL_TURN, FULL_TURN - start);
    cursor += sweep;
    return sweep > LEAST_ARC ? [{ key, color, start: start + inset, end: cursor - inset, hasRoundEnds }] : [];
  });
  if (cursor === 0) return [EMPTY_RING];
  if (cursor >= FULL_TURN - LEAST_ARC) return arcs;
  return [{ ...EMPTY_RING, start: cursor + 1, end: FULL_TURN - 1 }, ...arcs];
}
