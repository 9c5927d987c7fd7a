import { estimateTextWidth } from '@/format/fitText';
import { maxFontScale } from '@/theme/tokens';

interface AxisOptions {
  /** The width that each bar has for itself. */
  slot: number;
  fontScale: number;
  /** The least step from one labelled bar to the next. */
  every?: number;
}

interface AxisLabel {
  key: number;
  text: string;
  left: number;
  width: number;
  align: 'left' | 'center' | 'right';
}

const AXIS_FONT_SIZE = 12;
const SPACE_BETWEEN = 8;

/** Chooses the bars that have room for a name: the last one, and every so many before it. */
export function axisLabels(
  labels: readonly string[],
  { slot, fontScale, every = usualStep(labels.length) }: AxisOptions,
): AxisLabel[] {
  const axisWidth = slot * labels.length;
  const widest = Math.max(...labels.map((text) => axisTextWidth(text, fontScale)));
  const width = Math.min(axisWidth, Math.max(widest, slot));
  const step = Math.max(
    every,
    slot > 0 ? Math.min(labels.length, Math.ceil(distance(widest, slot) / slot)) : 1,
  );

  return labels.flatMap((text, index) => {
    if (!text || (labels.length - 1 - index) % step !== 0) return [];
    const centred = (index + 0.5) * slot - width / 2;
    const left = Math.max(0, Math.min(axisWidth - width, centred));
    // Rounded: the sum of many widths may miss the whole width by a hair.
    const pushed = Math.round(left - centred);
    const align = pushed > 0 ? 'left' : pushed < 0 ? 'right' : 'center';
    return [{ key: index, text, left, width, align }];
  });
}

/** The estimated width of a name under a bar. */
export function axisTextWidth(text: string, fontScale: number): number {
  const width = estimateTextWidth({
    text,
    fontSize: AXIS_FONT_SIZE,
    fontScale,
    maxFontSizeMultiplier: maxFontScale.chart,
  });
  return width + SPACE_BETWEEN;
}

function usualStep(count: number): number {
  if (count <= 7) return 1;
  return count <= 13 ? 4 : 7;
}

/** How far labelled bars stand apart. A label at the end of the axis is pushed inwards, towards its neighbour. */
function distance(widest: number, slot: number): number {
  const pushed = (widest - SPACE_BETWEEN - slot) / 2;
  return widest + Math.max(0, pushed);
}
