import { addDays } from '@/format/days';

import type { Invoice } from './invoice';
import type { LedgerEntry } from '../money/ledger';

const CREDIT_DAYS = 30;

/** What a bill puts on its customer's account. */
export function creditEntry(organizationId: string, invoice: Invoice): LedgerEntry {
  const { id, branchId, invoiceDate, creditAmount, customerId, number } = invoice;
  return {
    id,
    organizationId,
    branchId,
    partyId: customerId ?? '',
    type: 'CreditSale',
    date: invoiceDate,
    dueDate: addDays(invoiceDate, CREDIT_DAYS),
    amount: creditAmount,
    reference: number,
    sourceId: id,
    paymentMethodId: null,
  };
}

/** What a return or the bill's cancellation takes off the account. It lowers this bill's debt, not an older one. */
export function creditTakenBack(
  organizationId: string,
  invoice: Invoice,
  entry: Pick<LedgerEntry, 'id' | 'type' | 'date' | 'amount' | 'reference'>,
): LedgerEntry {
  return { ...creditEntry(organizationId, invoice), dueDate: null, ...entry };
}
