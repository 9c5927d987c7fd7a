import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import type { SalesSummaryDay } from '@/features/reports/sales/salesDay';
import type { InvoicePayment } from '@/features/sales/invoices/salesInvoice';
import type { Rupees, Paise } from '@/format/money';

import { daysOf } from './reportPeriod';
import { takenBackOn } from '../ledger/ledgerEntry';
import { sumInPaise, toPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';
import type { Invoice } from '../sales/salesInvoice';
import type { SalesReturn } from '../sales/salesReturn';

/** What a branch sold on one day. Amounts contain GST. */
export interface DaySales {
  date: string;
  /** Bills that stand: a cancelled one counts in `cancelled` alone. */
  invoices: number;
  cancelled: number;
  sales: Paise;
  /** The part of the sales that was put on customers' accounts. */
  creditSales: Paise;
  /** What customers paid on their accounts, also when it was taken back on a later day. */
  collections: Paise;
  /** Credit notes, also for bills of earlier days; not those for bills that were cancelled later. */
  returns: number;
  /** What was given back for them, and the part of it that went to customers' accounts. */
  refunds: Paise;
  creditedRefunds: Paise;
  /** How the bills were paid, without what was put on account. */
  payments: MethodSum[];
  /** How money went back. */
  refundPayments: MethodSum[];
}

/**
 * The stored sums of one day of a branch. They only save time: they can always be worked out again from its
 * bills.
 */
export interface SalesSummary extends DaySales {
  id: string;
  branchId: string;
}

interface MethodSum {
  method: string;
  kind: string;
  amount: Paise;
}

/**
 * The sales of a branch for each day of a period, the first one first, also for days on which it sold nothing.
 * Every figure of what was sold comes from here, so that all screens and reports agree to the paisa.
 */
export function salesByDay(state: State, branchId: string, from: string, to: string): DaySales[] {
  return daysOf({ from, to }).map((day) => salesOn(state, branchId, day));
}

/** The sales of a branch for each day of a period, as the app draws its charts. */
export function salesDays(state: State, branchId: string, { from, to }: ReportRange): SalesSummaryDay[] {
  return salesByDay(state, branchId, from, to).map((day) => ({ date: day.date, ...inRupees(day) }));
}

export function inRupees({ invoices, sales, refunds }: DaySales): Omit<SalesSummaryDay, 'date'> {
  return {
    invoices,
    sales: toRupees(sales),
    refunds: toRupees(refunds),
    netSales: toRupees(sales - refunds),
  };
}

/** The bills of a day that stand, those that were cancelled, and what came back of bills that stand. */
export function billsAndReturns(state: State, branchId: string, date: string) {
  const bills = state.invoices.where({ branchId, invoiceDate: date });
  return {
    posted: bills.filter(({ status }) => status === 'Posted'),
    cancelled: bills.filter(({ status }) => status === 'Cancelled'),
    returns: returnsOn(state, branchId, date),
  };
}

export function returnsOn({ invoices, salesReturns }: State, branchId: string, date: string): SalesReturn[] {
  return salesReturns
    .where({ branchId, returnDate: date })
    .filter(({ invoiceId }) => invoices.get(invoiceId)?.status === 'Posted');
}

/** What a bill has brought in: without what was given back for returned goods. */
export function keptFor({ salesReturns }: State, { id: invoiceId, payable }: Invoice): Rupees {
  return toRupees(
    toPaise(payable) - sumInPaise(salesReturns.where({ invoiceId }).map(({ refund }) => refund)),
  );
}

function salesOn(state: State, branchId: string, date: string): DaySales {
  const returns = returnsOn(state, branchId, date);
  const collected = state.collections
    .where({ branchId, receivedOn: date })
    .filter((collection) => takenBackOn(state.customerLedger, collection) !== date);
  return {
    date,
    ...state.invoices.digest({ branchId, invoiceDate: date }, billed),
    collections: sumInPaise(collected.map(({ amount }) => amount)),
    returns: returns.length,
    refunds: sumInPaise(returns.map(({ refund }) => refund)),
    creditedRefunds: sumInPaise(returns.map(({ creditedToAccount }) => creditedToAccount)),
    refundPayments: byMethod(returns.flatMap(({ refunds }) => refunds)),
  };
}

/** What the bills of a day come to. */
function billed(bills: Invoice[]) {
  const posted = bills.filter(({ status }) => status === 'Posted');
  return {
    invoices: posted.length,
    cancelled: bills.length - posted.length,
    sales: sumInPaise(posted.map(({ payable }) => payable)),
    creditSales: sumInPaise(posted.map(({ creditAmount }) => creditAmount)),
    payments: byMethod(posted.flatMap(({ payments }) => payments)),
  };
}

function byMethod(payments: Pick<InvoicePayment, 'methodName' | 'kind' | 'amount'>[]): MethodSum[] {
  const sums = new Map<string, MethodSum>();
  for (const { methodName: method, kind, amount } of payments) {
    sums.set(method, { method, kind, amount: (sums.get(method)?.amount ?? 0) + toPaise(amount) });
  }
  return [...sums.values()];
}
