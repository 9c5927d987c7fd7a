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
