import type { ApiClient } from '@/api/createApiClient';
import { fewAtATime } from '@/api/fewAtATime';
import { appendPage } from '@/components/lists/appendPage';
import type { PagedResult } from '@/components/lists/pagePaths';
import { addDays } from '@/format/dates';
import { sumOfRupees, type Rupees } from '@/format/money';
import type { TextKey } from '@/i18n/translate';

import type { InvoiceSummary } from '../invoices/salesInvoice';

/** The day whose bills are wanted. Today and yesterday move on at midnight, a date stays. */
export type DayChoice = 'today' | 'yesterday' | { date: string };

export const USUAL_DAY: DayChoice = 'today';

export function dateOf(choice: DayChoice, today: string): string {
  if (choice === 'today') return today;
  return choice === 'yesterday' ? addDays(today, -1) : choice.date;
}

/** Tells whether a date is today, yesterday or another day. */
export function kindOfDay(date: string, today: string): 'today' | 'yesterday' | 'other' {
  if (date === today) return 'today';
  return date === addDays(today, -1) ? 'yesterday' : 'other';
}

export function choiceOf(date: string, today: string): DayChoice {
  const kind = kindOfDay(date, today);
  return kind === 'other' ? { date } : kind;
}

/** The bills of one day. */
export interface DayInvoices extends PagedResult<InvoiceSummary> {
  /** YYYY-MM-DD */
  date: string;
}

const PAGE_SIZE = 100;
/** A day with more bills shows its latest ones. */
const MOST_BILLS = 2000;

export async function fetchDay(api: ApiClient, branchId: string, date: string): Promise<DayInvoices> {
  const path = `/api/v1/sales/invoices?branchId=${branchId}&date=${date}&pageSize=${PAGE_SIZE}`;
  const first = await api.get<PagedResult<InvoiceSummary>>(path);
  // A server may give fewer at a time than it was asked for.
  const pageCount = Math.ceil(Math.min(MOST_BILLS, first.totalCount || 0) / (first.items.length || Infinity));
  const laterPages = Array.from({ length: Math.max(0, pageCount - 1) }, (_, index) => index + 2);
  const later = await fewAtATime(laterPages, (page) =>
    api.get<PagedResult<InvoiceSummary>>(`${path}&page=${page}`),
  );
  return { ...later.reduce(appendPage, first), date };
}

type Billed = Pick<InvoiceSummary, 'createdAt' | 'number'>;

/** Compares two bills of a day, to sort the latest first. */
export function latestFirst(one: Billed, other: Billed): number {
  return other.createdAt.localeCompare(one.createdAt) || other.number.localeCompare(one.number);
}

export interface DayFigures {
  /** Bills that stand. */
  posted: InvoiceSummary[];
  /** Without what was cancelled. */
  total: Rupees;
  /** Without what was put on customers' accounts. */
  paid: Rupees;
  /** Null on a day without bills that stand. */
  average: Rupees | null;
  cancelled: number;
}

export function figuresOf(invoices: readonly InvoiceSummary[]): DayFigures {
  const posted = invoices.filter(({ status }) => status === 'Posted');
  const total = sumOfRupees(posted.map(({ payable }) => payable));
  return {
    posted,
    total,
    paid: sumOfRupees(posted.flatMap(({ payable, creditAmount = 0 }) => [payable, -creditAmount])),
    average: posted.length > 0 ? total / posted.length : null,
    cancelled: invoices.length - posted.length,
  };
}

type InvoiceFilter = 'all' | 'paid' | 'cancelled';

export const INVOICE_FILTERS = [
  { value: 'all', label: 'invoices.list.filterAll' },
  { value: 'paid', label: 'invoices.list.filterPaid' },
  { value: 'cancelled', label: 'invoices.list.filterCancelled' },
] as const satisfies { value: InvoiceFilter; label: TextKey }[];

export const USUAL_FILTER: InvoiceFilter = 'all';

const IS_SHOWN: Record<InvoiceFilter, (invoice: InvoiceSummary) => boolean> = {
  all: () => true,
  paid: ({ status, creditAmount = 0 }) => status === 'Posted' && creditAmount === 0,
  cancelled: ({ status }) => status === 'Cancelled',
};

/** The bills that a filter keeps and whose number or customer holds a search. */
export function matching(
  invoices: readonly InvoiceSummary[],
  filter: InvoiceFilter,
  search: string,
): InvoiceSummary[] {
  const text = search.trim().toLowerCase();
  return invoices.filter(
    (invoice) =>
      IS_SHOWN[filter](invoice) &&
      (invoice.number.toLowerCase().includes(text) ||
        Boolean(invoice.customerName?.toLowerCase().includes(text))),
  );
}
