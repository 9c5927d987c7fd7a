import type { ApiClient } from '@/api/createApiClient';
import { withoutNulls } from '@/api/withoutNulls';
import type { Rupees } from '@/format/money';

import type { Expense, SpendingCategory } from './expense';
import type { ReportPeriod } from '../periods/reportPeriod';

/** What a branch earned in a period, before GST. */
export interface ProfitReport {
  sales: Rupees;
  returns: number;
  netSales: Rupees;
  /** What the sold goods had cost, together with what was damaged, has expired or was lost. */
  costOfGoodsSold: number;
  grossProfit: Rupees;
  expensesByCategory?: { category: SpendingCategory; amount: number }[];
  netProfit?: Rupees;
  /** Gone from stock of which nobody knows the purchase cost. */
  uncostedUnits: number;
  purchases: Rupees;
}

export interface CashBookReport {
  /** Null while the drawer had never been counted. */
  opening: Rupees | null;
  /** The day of the first count, with which the book begins, when the period has begun before it. */
  countedSince?: string | null;
  days: CashBookDay[];
}

export interface CashBookDay {
  date: string;
  cashIn: Rupees;
  cashOut: Rupees;
  counted: Rupees | null;
  /** Negative when cash was missing; null when the count has opened the book. */
  difference: Rupees | null;
  /** What was in the drawer at the end of the day; null before the first count. */
  balance: Rupees | null;
}

export interface DayBookReport {
  entries: DayBookEntry[];
}

export interface DayBookEntry {
  kind: DayBookKind;
  /** The number of the document; for an expense its category. */
  number: string;
  date: string;
  party: string | null;
  cancelled: boolean;
  amount: Rupees;
}

/** Sorts a day book as it is written and printed. */
export function oldestFirst(entries: readonly DayBookEntry[]): DayBookEntry[] {
  return [...entries].sort((a, b) => a.date.localeCompare(b.date));
}

/** Sorts a day book as it is read on the screen. */
export function latestFirst(entries: readonly DayBookEntry[]): DayBookEntry[] {
  return oldestFirst(entries).reverse();
}

type DayBookKind =
  | 'Sale'
  | 'CreditNote'
  | 'Collection'
  | 'CollectionCancelled'
  | 'Purchase'
  | 'DebitNote'
  | 'SupplierPayment'
  | 'SupplierPaymentCancelled'
  | 'Expense';

/** What the accounts of a branch can show, with the record that each answers. */
interface AccountViews {
  profit: ProfitReport;
  'cash-book': CashBookReport;
  'day-book': DayBookReport;
  expenses: Expense[];
}

export type AccountView = keyof AccountViews;

/** One of the books with its report. */
export type AccountBook = { [View in AccountView]: { view: View; report: AccountViews[View] } }[AccountView];

const PATHS: Readonly<Record<AccountView, string>> = {
  profit: '/api/v1/reports/profit',
  'cash-book': '/api/v1/reports/cash-book',
  'day-book': '/api/v1/reports/day-book',
  expenses: '/api/v1/accounts/expenses',
};

export const ACCOUNT_VIEWS = Object.keys(PATHS) as AccountView[];

/** The period with which the books open: today, since the drawer is counted every evening. */
export const USUAL_PERIOD: ReportPeriod = 'today';

export interface CashCountRequest {
  branchId: string;
  /** Always the server's today. */
  date: null;
  counted: Rupees;
  note: string | null;
}

/** How a count of the drawer compares with the cash book. */
export interface CashCountResult {
  counted: Rupees;
  expected: Rupees;
  /** Negative when cash is missing; null when this count has opened the book. */
  difference: Rupees | null;
}

/** The empty fields of a cash count. */
export const BLANK_COUNT = { counted: '', note: '' };

/** Loads one of the books; `query` names the branch and the days. */
export async function fetchAccountBook(
  api: ApiClient,
  view: AccountView,
  query: string,
): Promise<AccountBook> {
  return { view, report: withoutNulls(await api.get(`${PATHS[view]}?${query}`)) } as AccountBook;
}

/**
 * Compares the counted drawer with the cash book, which goes on from the count: without its key, a repeated one would
 * find no difference.
 */
export function recordCashCount(
  api: ApiClient,
  count: CashCountRequest,
  idempotencyKey: string,
): Promise<CashCountResult> {
  return api.post('/api/v1/accounts/cash-counts', count, { idempotencyKey });
}
