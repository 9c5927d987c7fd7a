/*
 * Turns a dashboard summary into plain text, one fact to a line. The heading and the sales are
 * written even on a day without bills; the other lines appear only when they have something to
 * tell.
 */
import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import { localizeWord } from '@/i18n/serverWords';
import type { Translate } from '@/i18n/translate';

import type { DashboardSummary } from './dashboardSummary';

/** The branch's day in a few lines, to be sent to anyone. */
export function daySummaryText(t: Translate, summary: DashboardSummary, branchName = ''): string {
  const { date, sales, stock, lowStock, pendingApprovals } = summary;
  const { netSales, invoices, payments, refunds, collections } = sales;
  // Without payments this is an empty string, which drops the whole line further down.
  const paid = payments
    .map(({ method, amount }) => `${localizeWord('method', method)} ${formatInr(amount)}`)
    .join(', ');
  // A summary without `stock` counts as zero for both amounts, so the expiry line is left out.
  const { expiredAtMrp = 0, nearExpiryAtMrp = 0 } = stock ?? {};
  const expiry = { expired: formatInr(expiredAtMrp), near: formatInr(nearExpiryAtMrp) };
  // A condition that fails leaves false or an empty string in its place, and the filter removes
  // these before joining, so no blank lines appear. A `lowStock` of null counts as 0.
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
