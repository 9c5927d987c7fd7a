/*
 * Turns customer insights into what the user reads: names, labels, estimates and chart bars. The
 * functions keep no state and tolerate gaps, so a missing name, probability or list has a defined
 * result. `isSegment` is the base for the labels, and through them for the bars: it separates
 * segments that have a translation from those shown as they came.
 */
import { toFigure } from '@/charts/drawing/figures';
import { statusTable } from '@/components/display/statusTexts';
import { formatInr } from '@/format/money';
import { t } from '@/i18n/translate';
import type { ToneName } from '@/theme/tones';

import type {
  CustomerChurn,
  CustomerInsight,
  CustomerInsightsSummary,
  CustomerSegmentSummary,
} from './customerInsight';

/** The groups of customers, the best first. */
export const SEGMENTS = {
  Champions: 'green',
  Loyal: 'teal',
  New: 'blue',
  Promising: 'indigo',
  NeedsAttention: 'plum',
  AtRisk: 'rose',
  Hibernating: 'slate',
  Lost: 'slate',
} as const satisfies Record<string, ToneName>;

type Segment = keyof typeof SEGMENTS;

export function isSegment(segment: string | null | undefined): segment is Segment {
  // Looks at own keys alone, so a word such as "toString" doesn't pass for a segment, as it would
  // with `in`.
  return Object.hasOwn(SEGMENTS, segment ?? '');
}

/** One that we don't know yet is shown as it came. */
export function segmentLabel(segment: string): string {
  return isSegment(segment) ? t(`insights.data.segments.${segment}.label`) : segment;
}

/**
 * The keys have to match the values of `risk`, with the same capitals.
 */
export const CHURN_RISKS = statusTable({
  High: { label: 'insights.data.churn.High', tone: 'error' },
  Medium: { label: 'insights.data.churn.Medium', tone: 'warning' },
  Low: { label: 'insights.data.churn.Low', tone: 'success' },
});

/** Who may not see customers sees the beginning of their number. */
export function customerName({ name, customerId }: Pick<CustomerInsight, 'name' | 'customerId'>): string {
  // `||` also replaces an empty name. The number "abcdefgh" is cut to "abcdef".
  return name || t('insights.data.customer', { id: (customerId ?? '').slice(0, 6) });
}

export function churnEstimate(churn: CustomerChurn | null | undefined): string | null {
  // `== null` catches null and undefined but lets 0 through, which is an estimate of 0%. A
  // probability of 0.734 becomes 73.4 and is rounded to 73.
  if (churn?.status !== 'Scored' || churn.overdueProbability == null) return null;
  return t('insights.data.churnEstimate', {
    percent: Math.round(toFigure(churn.overdueProbability) * 100),
  });
}

/** Why there are no segments. */
export function insufficientCustomersText({
  requiredCustomers: required = 20,
  customers = 0,
}: Partial<CustomerInsightsSummary>): string {
  // The defaults step in for undefined: `{ customers: 8 }` gives 20 required and 8 present.
  return t('insights.data.insufficientCustomers', { required, customers });
}

export function segmentBars(segments: readonly CustomerSegmentSummary[] | undefined) {
  // Keeps the order of the segments; without a list there are no bars.
  return (segments ?? []).map(({ segment, customers, value }) => ({
    key: segment,
    label: segmentLabel(segment),
    title: segmentLabel(segment),
    value: toFigure(customers),
    caption: formatInr(value),
  }));
}
