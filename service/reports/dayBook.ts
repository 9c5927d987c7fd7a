/*
 * Builds a branch's day book by turning sales, credit notes, customer payments, purchases,
 * supplier payments and expenses into entries of one shape. dayBook gathers them from the state,
 * drops those dated outside the period and sorts them oldest first; dayBookReport turns the order
 * round for the app. Payments go through paymentEntries, since one that was taken back later makes
 * two entries with different dates.
 */
import {
  latestFirst,
  oldestFirst,
  type DayBookEntry,
  type DayBookReport,
} from '@/features/reports/accounts/accountBook';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { purchasesIn } from './purchases';
import { daysOf } from './reportPeriod';
import { takenBackOn } from '../ledger/ledgerEntry';
import { expensesIn } from '../money/expense';
import type { State } from '../records/state';

/**
 * Every document that a branch wrote in a period, day by day; cancelled ones too. A payment that was taken back on a
 * later day stays in the book of its own: that year may be closed.
 */
export function dayBook(state: State, branchId: string, period: ReportRange): DayBookEntry[] {
  const { customers, suppliers, invoices } = state;
  const days = daysOf(period);
  // Accepts undefined because a credit note's bill may not be found; the note then counts as not
  // cancelled. A credit note has no check of its own here: it is cancelled when its bill is.
  const isCancelled = (document: { status: string } | undefined) => document?.status === 'Cancelled';
  const entries: DayBookEntry[] = [
    ...days
      .flatMap((date) => invoices.where({ branchId, invoiceDate: date }))
      .map((bill) => ({
        kind: 'Sale' as const,
        number: bill.number,
        date: bill.invoiceDate,
        party: bill.customerName,
        cancelled: isCancelled(bill),
        amount: bill.payable,
      })),
    ...days
      .flatMap((date) => state.salesReturns.where({ branchId, returnDate: date }))
      .map((note) => ({
        kind: 'CreditNote' as const,
        number: note.number,
        date: note.returnDate,
        party: invoices.get(note.invoiceId)?.customerName ?? null,
        cancelled: isCancelled(invoices.get(note.invoiceId)),
        amount: note.refund,
      })),
    ...state.collections.where({ branchId }).flatMap((collection) =>
      paymentEntries('Collection', {
        ...collection,
        date: collection.receivedOn,
        party: customers.get(collection.customerId)?.name ?? null,
        takenBack: takenBackOn(state.customerLedger, collection),
      }),
    ),
    ...purchasesIn(state, branchId, period).map(({ kind, number, date, receipt, total }) => ({
      kind,
      number,
      date,
      party: suppliers.get(receipt.supplierId)?.name ?? null,
      cancelled: false,
      amount: total,
    })),
    ...state.supplierPayments.where({ branchId }).flatMap((payment) =>
      paymentEntries('SupplierPayment', {
        ...payment,
        date: payment.paidOn,
        party: suppliers.get(payment.supplierId)?.name ?? null,
        takenBack: takenBackOn(state.supplierLedger, payment),
      }),
    ),
    ...expensesIn(state, branchId, period).map(({ category, date, cancelled, amount }) => ({
      kind: 'Expense' as const,
      number: category,
      date,
      party: null,
      cancelled,
      amount,
    })),
  ];
  // Payments were collected whatever their date, so the period is applied here to each entry by
  // itself. For a payment of 28 March taken back on 2 April, April's book keeps only the second
  // entry. Dates are compared as text, which works for year-month-day, and both ends are included.
  return oldestFirst(entries.filter(({ date }) => date >= period.from && date <= period.to));
}

/** The day book of a branch as the app shows it. */
export function dayBookReport(state: State, branchId: string, period: ReportRange): DayBookReport {
  return { entries: latestFirst(dayBook(state, branchId, period)) };
}

/**
 * takenBack is the day on which the payment was undone, or null if it stands.
 */
type Payment = Pick<DayBookEntry, 'number' | 'date' | 'party' | 'amount'> & { takenBack: string | null };

/**
 * A payment that stands gives one entry, and one taken back on its own day gives one marked as
 * cancelled. One taken back later gives two: the payment, not marked, and a second of kind
 * CollectionCancelled or SupplierPaymentCancelled on the later day. The second keeps the amount's
 * sign, so only its kind tells that the money went the other way.
 */
function paymentEntries(
  kind: 'Collection' | 'SupplierPayment',
  { number, date, party, amount, takenBack }: Payment,
): DayBookEntry[] {
  const paid = { kind, number, date, party, amount, cancelled: takenBack === date };
  if (!takenBack || paid.cancelled) return [paid];
  return [paid, { ...paid, kind: `${kind}Cancelled`, date: takenBack }];
}
