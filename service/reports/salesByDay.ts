import { dayNumber, dayText } from '@/format/days';

import { sumInPaise, toPaise } from '../money/amounts';
import type { State } from '../records/state';
import type { Invoice, InvoicePayment } from '../sales/invoice';

/** What a branch sold on one day. Amounts are in paise, with GST. */
export interface DaySales {
  date: string;
  /** Bills that stand: a cancelled one counts in `cancelled` alone. */
  invoices: number;
  cancelled: number;
  sales: number;
  /** The part of the sales that was put on customers' accounts. */
  creditSales: number;
  /** What customers paid on their accounts. */
  collections: number;
  /** How the bills were paid, without what was put on account. */
  payments: { method: string; kind: InvoicePayment['kind']; amount: number }[];
}

/**
 * The sales of a branch for each day of a span, the first one first, also for days on which it sold nothing.
 * Every figure of what was sold comes from here, so that all screens and reports agree to the paisa.
 */
export function salesByDay(state: State, branchId: string, from: string, to: string): DaySales[] {
  const first = dayNumber(from) ?? 0;
  const days = (dayNumber(to) ?? 0) - first + 1;
  return Array.from({ length: Math.max(0, days) }, (_, day) =>
    salesOn(state, branchId, dayText(first + day)),
  );
}

function salesOn({ invoices, collections }: State, branchId: string, date: string): DaySales {
  const bills = invoices.where({ branchId, invoiceDate: date });
  const posted = bills.filter(({ status }) => status === 'Posted');
  const collected = collections.where({ branchId, receivedOn: date, status: 'Posted' });
  return {
    date,
    invoices: posted.length,
    cancelled: bills.length - posted.length,
    sales: sumInPaise(posted.map(({ payable }) => payable)),
    creditSales: sumInPaise(posted.map(({ creditAmount }) => creditAmount)),
    collections: sumInPaise(collected.map(({ amount }) => amount)),
    payments: paymentsOf(posted),
  };
}

function paymentsOf(invoices: Invoice[]): DaySales['payments'] {
  const sums = new Map<string, DaySales['payments'][number]>();
  for (const { methodName: method, kind, amount } of invoices.flatMap(({ payments }) => payments)) {
    sums.set(method, { method, kind, amount: (sums.get(method)?.amount ?? 0) + toPaise(amount) });
  }
  return [...sums.values()];
}
