import { t } from '@/i18n/translate';
import { PAYMENT_COLORS, SERIES } from '@/theme/chart';

import { toFigure, type Figure } from '../drawing/figures';
import type { ChartColor } from '../drawing/resolveColor';

/** One part of a whole. */
export interface ChartSegment {
  key: string;
  label: string;
  /** Only parts above zero are drawn. */
  value: Figure;
  color?: ChartColor;
  icon?: string;
  /** A fraction from 0 to 1, or its text; worked out from the values unless given. */
  share?: number | string;
  /** The kind of a payment method, which has its own colour in all charts: `PAYMENT_COLORS`. */
  kind?: string | null;
  /** The colour of `SERIES` that the part should have if it is free. */
  series?: string | null;
  /** What was folded into this part, the largest first. */
  items?: ChartSegment[];
}

interface ColoredSegment extends ChartSegment {
  value: number;
  color: ChartColor;
}

/** The fields of a part that change its drawing. */
export const DRAWN_FIELDS = ['key', 'value', 'color'] as const;

/** The key of the part that stands for all the small ones. */
export const OTHER_KEY = '__other';

/**
 * Gives the largest parts their colours, and puts the rest together as "Other". `other` is the key of a part
 * that means the same: it goes into that one.
 */
export function assignSeries(
  segments: readonly ChartSegment[] | null | undefined,
  { other }: { other?: string } = {},
): ColoredSegment[] {
  const bySize = (segments ?? [])
    .filter(({ value }) => toFigure(value) > 0)
    .sort((a, b) => toFigure(b.value) - toFigure(a.value));
  const isFolding = bySize.length > SERIES.length;
  const shown = bySize.filter(({ key }) => !isFolding || key !== other).slice(0, SERIES.length);
  const folded = bySize.filter((segment) => !shown.includes(segment));

  const free = new Set<string>(SERIES);
  const wanted = shown.map(({ series, kind }) => {
    const color = series ?? PAYMENT_COLORS[kind ?? ''];
    return color && free.delete(color) ? color : undefined;
  });
  const leftOver = free.values();
  const colored = shown.map((segment, index) => ({
    ...segment,
    value: toFigure(segment.value),
    color: wanted[index] ?? leftOver.next().value ?? 'chartOther',
  }));

  return folded.length === 0 ? colored : [...colored, otherSegment(folded)];
}

function otherSegment(items: ChartSegment[]): ColoredSegment {
  return {
    key: OTHER_KEY,
    label: t('common.charts.other'),
    value: items.reduce((sum, { value }) => sum + toFigure(value), 0),
    color: 'chartOther',
    items,
  };
}
