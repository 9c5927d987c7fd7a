import { toFigure, type Figure } from '../drawing/figures';
import type { Point } from '../drawing/paths';
import { niceMax, niceTicks } from '../drawing/scale';

export interface LinePoint {
  /** A number, a date or an instant, ascending. */
  x: number | string;
  y: Figure;
  /** The likely range around a forecast value. */
  low?: Figure | null;
  high?: Figure | null;
  label?: string;
}

interface PlotOptions {
  width: number;
  height: number;
  /** Whether the likely range is drawn, and so has to fit. */
  band: boolean;
}

export interface LineLayout {
  line: Point[];
  /** The outline of the likely range; one point alone has none. */
  band: Point[];
  gridLevels: number[];
  zeroLevel: number;
  /** The figure written at the scale. */
  scaleEnd: number;
}

/** The fields of a point that change the drawing of its line. */
export const DRAWN_FIELDS = ['x', 'y', 'low', 'high'] as const;

/** Room for the ring around the last point. */
const INSET = { top: 8, bottom: 6, left: 2, right: 6 };
const SPARK_INSET = 4;

/** The places of all that a line chart draws. Its scale always holds zero. */
export function lineLayout(points: readonly LinePoint[], { width, height, band }: PlotOptions): LineLayout {
  const values = points.map(({ y }) => toFigure(y));
  const ranges = points.map((point) => (band ? rangeOf(point) : null));
  const bounds = [0, ...values, ...ranges.flatMap((range) => range ?? [])];
  const highest = Math.max(...bounds);
  const lowest = Math.min(...bounds);
  const top = highest > 0 ? niceMax(highest) : 0;
  const bottom = lowest < 0 ? -niceMax(-lowest) : 0;
  const places = placesOf(points);

  const across = projection([Math.min(...places), Math.max(...places)], [INSET.left, width - INSET.right]);
  const level = projection([top, bottom], [INSET.top, height - INSET.bottom]);
  const line = values.map((value, index): Point => [across(places[index] ?? 0), level(value)]);
  const edge = (end: 0 | 1) =>
    line.flatMap(([x], index): Point[] => {
      const range = ranges[index];
      return range ? [[x, level(range[end])]] : [];
    });

  return {
    line,
    band: ranges.filter(Boolean).length > 1 ? [...edge(1), ...edge(0).reverse()] : [],
    gridLevels: [...(top > 0 ? niceTicks(highest) : [0]), ...(bottom < 0 ? [bottom] : [])].map(level),
    zeroLevel: level(0),
    scaleEnd: top || bottom,
  };
}

/** The line of a small trend without a scale, and the level of zero. */
export function sparkLayout(values: readonly number[], { width, height }: Omit<PlotOptions, 'band'>) {
  const across = projection([0, values.length - 1], [SPARK_INSET, width - SPARK_INSET]);
  const level = projection(
    [Math.max(0, ...values), Math.min(0, ...values)],
    [SPARK_INSET, height - SPARK_INSET],
  );
  return { line: values.map((value, index): Point => [across(index), level(value)]), zeroLevel: level(0) };
}

/** Carries figures from one range over into another. */
function projection([first, last]: [number, number], [start, end]: [number, number]) {
  const length = Math.max(0, end - start);
  return (figure: number) => start + ((figure - first) / (last - first || 1)) * length;
}

/** Moments as they are given; evenly spaced when two are the same or one can't be read. */
function placesOf(points: readonly LinePoint[]): number[] {
  const places = points.map(({ x }) => (typeof x === 'number' ? x : Date.parse(x)));
  const areDistinct = places.every(Number.isFinite) && new Set(places).size === places.length;
  return areDistinct ? places : points.map((_, index) => index);
}

function rangeOf({ low, high }: LinePoint): [number, number] | null {
  const range: [number, number] = [Number(low ?? NaN), Number(high ?? NaN)];
  return range.every(Number.isFinite) ? range : null;
}

/** Splits a line into its solid and its dashed part, which begins where the solid one ends. */
export function splitLine(line: readonly Point[], dashedFrom = NaN) {
  const isSplit = Number.isInteger(dashedFrom) && dashedFrom >= 0 && dashedFrom < line.length;
  if (!isSplit) return { solid: line, dashed: [] };
  return { solid: line.slice(0, dashedFrom), dashed: line.slice(Math.max(0, dashedFrom - 1)) };
}
