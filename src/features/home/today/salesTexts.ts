/*
 * Puts the day's sales and payments into words and segments for the cards. The shown and the
 * spoken summary come from the same parts and differ in separator and in the wording of returns.
 * Payments go through `paymentSegments` first, and `paymentsSummary` then reads out its result, so
 * merged ways to pay are spoken as one.
 */
import { assignSeries, type ChartSegment } from '@/charts/shares/series';
import { spokenShare } from '@/charts/shares/shareText';
import { PAYMENT_ICONS } from '@/components/display/icons';
import { formatInr } from '@/format/money';
import { localizeWord } from '@/i18n/serverWords';
import { t } from '@/i18n/translate';

import type { TodaysSales } from '../dashboard/dashboardSummary';

/** The day's bills, cancellations and returns, as shown and as read out. */
export function salesSummary(sales: TodaysSales): string {
  return summaryParts(sales, 'returns').join(' · ');
}

export function spokenSalesSummary(sales: TodaysSales): string {
  return summaryParts(sales, 'returnsOf').join(', ');
}

function summaryParts(
  { invoices, cancelled, returns, refunds }: TodaysSales,
  returned: 'returns' | 'returnsOf',
) {
  // The bills have no condition, so a day without any still gives a text. Cancellations and
  // returns of 0 drop out.
  return [
    t('home.summary.invoices', { count: invoices }),
    cancelled !== 0 && t('home.summary.cancelled', { count: cancelled }),
    returns !== 0 && t(`home.summary.${returned}`, { count: returns, amount: formatInr(refunds) }),
  ].filter(Boolean);
}

/** How customers paid today: the main ways in colours, the rest as one. */
export function paymentSegments(
  payments: TodaysSales['payments'] = [],
): (ChartSegment & { value: number })[] {
  // The key joins method and kind, so two methods of the same kind stay apart.
  const ways = payments.map(({ method, kind, amount }) => ({
    key: `${method}-${kind}`,
    label: localizeWord('method', method),
    value: amount,
    kind,
  }));
  // A segment without a kind, or with one that has no icon, gets the icon of 'Other'.
  return assignSeries(ways).map((segment) => ({
    ...segment,
    icon: PAYMENT_ICONS[segment.kind ?? ''] ?? PAYMENT_ICONS.Other,
  }));
}

export function paymentsSummary(segments: ReturnType<typeof paymentSegments>): string {
  const total = segments.reduce((sum, { value }) => sum + value, 0);
  // Also keeps the shares below from being divided by zero. With 10,000 of 18,400 in cash, the
  // share passed on is about 0.54.
  if (total <= 0) return t('home.payments.none');
  const list = segments.map(({ label, value }) =>
    t('home.payments.item', { method: label, amount: formatInr(value), share: spokenShare(value / total) }),
  );
  return t('home.payments.summary', { list: list.join('; ') });
}
