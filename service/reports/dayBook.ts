import type { DayBookEntry } from '@/features/reports/accounts/accountBook';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { boughtIn } from './bought';
import { daysOf } from './span';
import { expensesIn } from '../money/expense';
import type { State } from '../records/state';

/** Every document that a branch wrote in a span, day by day; cancelled ones too. */
export function dayBook(state: State, branchId: string, span: ReportRange): DayBookEntry[] {
  const { customers, suppliers, invoices } = state;
  const days = daysOf(span);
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
    ...days
      .flatMap((date) => state.collections.where({ branchId, receivedOn: date }))
      .map((collection) => ({
        kind: 'Collection' as const,
        number: collection.number,
        date: collection.receivedOn,
        party: customers.get(collection.customerId)?.name ?? null,
        cancelled: isCancelled(collection),
        amount: collection.amount,
      })),
    ...boughtIn(state, branchId, span).map(({ kind, number, date, receipt, total }) => ({
      kind,
      number,
      date,
      party: suppliers.get(receipt.supplierId)?.name ?? null,
      cancelled: false,
      amount: total,
    })),
    ...days
      .flatMap((date) => state.supplierPayments.where({ branchId, paidOn: date }))
      .map((payment) => ({
        kind: 'SupplierPayment' as const,
        number: payment.number,
        date: payment.paidOn,
        party: suppliers.get(payment.supplierId)?.name ?? null,
        cancelled: isCancelled(payment),
        amount: payment.amount,
      })),
    ...expensesIn(state, branchId, span).map(({ category, date, cancelled, amount }) => ({
      kind: 'Expense' as const,
      number: category,
      date,
      party: null,
      cancelled,
      amount,
    })),
  ];
  return entries.sort((a, b) => a.date.localeCompare(b.date));
}
