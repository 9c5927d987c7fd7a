import { toFigure } from '@/charts/drawing/figures';
import { formatInr } from '@/format/money';
import { t } from '@/i18n/translate';

import {
  isSegment,
  type CustomerChurn,
  type CustomerInsight,
  type CustomerInsightsSummary,
  type CustomerSegmentSummary,
} from './customerInsight';

/** The name of a segment; one that we don't know yet is shown as it came. */
export function segmentLabel(segment: string): string {
  return isSegment(segment) ? t(`insights.data.segments.${segment}.label`) : segment;
}

/** The name of a customer, or the beginning of the customer's number for users who may not see customers. */
export function customerName({ name, customerId }: Pick<CustomerInsight, 'name' | 'customerId'>): string {
  return name || t('insights.data.customer', { id: (customerId ?? '').slice(0, 6) });
}

export function churnEstimate(churn: CustomerChurn | null | undefined): string | null {
  if (churn?.status !== 'Scored' || churn.overdueProbability == null) return null;
  return t('insights.data.churnEstimate', {
    percent: Math.round(toFigure(churn.overdueProbability) * 100),
  });
}

/** What is said to be needed where the server doesn't tell. */
const USUALLY_REQUIRED = 20;

/** Why there are no segments yet. */
export function insufficientCustomersText({
  requiredCustomers: required = USUALLY_REQUIRED,
  customers = 0,
}: Partial<CustomerInsightsSummary>): string {
  return t('insights.data.insufficientCustomers', { required, customers });
}

export function segmentBars(segments: readonly CustomerSegmentSummary[] | undefined) {
  return (segments ?? []).map(({ segment, customers, value }) => ({
    key: segment,
    label: segmentLabel(segment),
    title: segmentLabel(segment),
    value: toFigure(customers),
    caption: formatInr(value),
  }));
}
