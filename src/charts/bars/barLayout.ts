import { toFigure, type Figure } from '../drawing/figures';
import type { Box } from '../drawing/paths';
import { niceMax } from '../drawing/scale';

interface PlotSize {
  width: number;
  height: number;
}

interface BarSizes {
  barMaxWidth: number;
  zeroStub: number;
}

/** Space above the highest bar, so that its grid line stays inside the chart. */
export const TOP_INSET = 8;
/** The rest of a slot is the space between the bars. */
const BAR_SHARE = 0.6;
const LYING_THICKNESS = 12;
const LYING_STUB = 2;

/** The places of upright bars. `scaleEnd` is the figure at the top of the scale. */
export function barBoxes(
  values: readonly number[],
  scaleEnd: number,
  { width, height }: PlotSize,
  { barMaxWidth, zeroStub }: BarSizes,
): Box[] {
  const slot = width / values.length;
  const barWidth = Math.min(barMaxWidth, slot * BAR_SHARE);
  return values.map((value, index) => {
    const barHeight = Math.max(zeroStub, height - levelOf(value, scaleEnd, height));
    return {
      x: index * slot + (slot - barWidth) / 2,
      y: height - barHeight,
      width: barWidth,
      height: barHeight,
    };
  });
}

/** The places of lying bars, each in the middle of its row. */
export function lyingBarBoxes(
  values: readonly number[],
  scaleEnd: number,
  { width, height }: PlotSize,
): Box[] {
  const rowHeight = height / values.length;
  return values.map((value, index) => ({
    x: 0,
    y: index * rowHeight + (rowHeight - LYING_THICKNESS) / 2,
    width: Math.max(LYING_STUB, (value / scaleEnd) * width),
    height: LYING_THICKNESS,
  }));
}

/** The part of a chart of lying bars that their names take. */
export function nameColumnWidth(chartWidth: number, isCrowded = false): number {
  if (chartWidth < 400) return Math.round(chartWidth * (isCrowded ? 0.4 : 0.36));
  return Math.round(Math.min(chartWidth * 0.3, 220));
}

/** How far below the top of the plot a figure stands. */
export function levelOf(value: number, scaleEnd: number, height: number): number {
  return height - (value / scaleEnd) * (height - TOP_INSET);
}

/** The tidy figure at which the scale of the bars ends. */
export function scaleEndOf(data: readonly { value: Figure }[], average = 0): number {
  return niceMax(Math.max(0, average, ...data.map(({ value }) => toFigure(value))));
}

/** The bar under a touch; beyond the ends it is the first or the last. */
export function nearestIndex(x: number, slot: number, count = Infinity): number {
  const index = Math.floor(x / slot);
  return Number.isNaN(index) || slot <= 0 ? 0 : Math.max(0, Math.min(count - 1, index));
}
