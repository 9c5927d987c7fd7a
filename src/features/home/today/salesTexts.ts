import { assignSeries, type ChartSegment } from '@/charts/shares/series';
import { spokenShare } from '@/charts/shares/shareText';
import { PAYMENT_KIND_META } from '@/components/display/icons';
import { formatBusinessDate, istHour } from '@/format/dates';
import { formatInr } from '@/format/money';
import { localizeWord } from '@/i18n/serverWords';
import { t } from '@/i18n/translate';

import type { DashboardSummary, TodaysSales } from '../dashboard/dashboardSummary';

interface Greeted {
  displayName: string;
  username: string;
}

/** "Good morning, Asha", by the clock in India. */
export function greetingLine(user: Greeted | null, now: Date): string {
  const hour = istHour(now.toISOString()) ?? 0;
  const partOfDay = hour >= 4 && hour < 12 ? 'morning' : hour >= 12 && hour < 17 ? 'afternoon' : 'evening';
  const greeting = t(`home.greeting.${partOfDay}`);
  const [firstName] = (user?.displayName ?? '').trim().split(/\s+/);
  const name = firstName || user?.username.trim();
  return name ? t('home.greeting.withName', { greeting, name }) : greeting;
}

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
  const ways = payments.map(({ method, kind, amount }) => ({
    key: `${method}-${kind}`,
    label: localizeWord('method', method),
    value: amount,
    kind,
  }));
  return assignSeries(ways).map((segment) => ({
    ...segment,
    icon: (PAYMENT_KIND_META[segment.kind ?? ''] ?? PAYMENT_KIND_META.Other).icon,
  }));
}

export function paymentsSummary(segments: ReturnType<typeof paymentSegments>): string {
  const total = segments.reduce((sum, { value }) => sum + value, 0);
  if (total <= 0) return t('home.payments.none');
  const list = segments.map(({ label, value }) =>
    t('home.payments.item', { method: label, amount: formatInr(value), share: spokenShare(value / total) }),
  );
  return t('home.payments.summary', { list: list.join('; ') });
}

/** The branch's day in a few lines, to be sent to anyone. */
export function daySummaryText(summary: DashboardSummary, branchName = ''): string {
  const { date, sales, stock, lowStock, pendingApprovals } = summary;
  const { netSales, invoices, payments, refunds, collections } = sales;
  const paid = payments
    .map(({ method, amount }) => `${localizeWord('method', method)} ${formatInr(amount)}`)
    .join(', ');
  const { expiredAtMrp = 0, nearExpiryAtMrp = 0 } = stock ?? {};
  const expiry = { expired: formatInr(expiredAtMrp), near: formatInr(nearExpiryAtMrp) };
  return [
    t('home.daySummary.heading', { branch: branchName, date: formatBusinessDate(date) }),
    t('home.daySummary.sales', { count: invoices, amount: formatInr(netSales) }),
    paid && t('home.daySummary.payments', { list: paid }),
    refunds > 0 && t('home.daySummary.refunds', { amount: formatInr(refunds) }),
    collections > 0 && t('home.daySummary.collections', { amount: formatInr(collections) }),
    (expiredAtMrp > 0 || nearExpiryAtMrp > 0) && t('home.daySummary.expiry', expiry),
    (lowStock ?? 0) > 0 && t('home.daySummary.lowStock', { count: lowStock }),
    pendingApprovals > 0 && t('home.daySummary.approvals', { count: pendingApprovals }),
  ]
    .filter(Boolean)
    .join('\n');
}
