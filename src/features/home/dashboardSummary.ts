import type { ApiClient } from '@/api/createApiClient';
import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import { localizeWord } from '@/i18n/serverWords';
import type { Translate } from '@/i18n/translate';

/** The day's sales of a branch so far, in rupees with GST. */
export interface TodaysSales {
  /** Bills that stand; a cancelled one counts in `cancelled` alone. */
  invoices: number;
  cancelled: number;
  returns: number;
  refunds: number;
  /** Before returns. */
  sales: number;
  netSales: number;
  /** Put on customers' accounts. */
  creditSales: number;
  /** Paid by customers on their accounts. */
  collections: number;
  payments: { method: string; kind: string; amount: number }[];
}

/** After returns; null before the first bill. */
export function averageBill({ invoices, netSales }: TodaysSales): number | null {
  return invoices > 0 ? netSales / invoices : null;
}

export interface StockValue {
  atCost: number;
  atMrp: number;
  nearExpiryAtMrp: number;
  expiredAtMrp: number;
  /** Batches that `atCost` leaves out, since nobody knows what they cost. */
  uncostedBatches: number;
}

export interface Balance {
  outstanding: number;
  overdue: number;
}

/** How a branch is doing today. What the user may not see is left out. */
export interface DashboardSummary {
  date: string;
  sales: TodaysSales;
  stock?: StockValue;
  lowStock: number | null;
  pendingApprovals: number;
  /** Of all branches, like `receivables`. */
  payables?: Balance;
  receivables?: Balance;
}

export function fetchDashboard(api: ApiClient, branchId: string): Promise<DashboardSummary> {
  return api.get(`/api/v1/reports/dashboard?branchId=${branchId}`);
}

/** The branch's day in a few lines, to be sent to anyone. */
export function daySummaryText(t: Translate, summary: DashboardSummary, branchName = ''): string {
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
