import { addDays } from '@/format/dates';
import type { Paise } from '@/format/money';

import type { Invoice } from './salesInvoice';
import { creditLimitOf, type Customer } from '../customers/customer';
import type { LedgerEntry } from '../ledger/ledgerEntry';
import { paiseText, toPaise } from '../money/amounts';
import { refuse } from '../server/refuse';
import type { Settings } from '../setup/settings';

const CREDIT_DAYS = 30;

export interface CreditTerms {
  settings: Settings;
  customer: (Customer & { balance: number }) | undefined;
  mayExceedCredit: boolean;
}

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

/**
 * The entry that a return or a cancelled bill makes on the customer's account. It lowers the debt of this
 * bill, not of an older one.
 */
export function creditTakenBack(
  organizationId: string,
  invoice: Invoice,
  entry: Pick<LedgerEntry, 'id' | 'type' | 'date' | 'amount' | 'reference'>,
): LedgerEntry {
  return { ...creditEntry(organizationId, invoice), dueDate: null, ...entry };
}

/** Refuses to put so much on the account when the customer may not owe that much. */
export function checkCredit(credit: Paise, { customer, settings, mayExceedCredit }: CreditTerms): void {
  if (!settings.creditSalesEnabled) refuse('sales.credit_disabled');
  if (!customer) return refuse('sales.credit_needs_customer');
  const limit = toPaise(creditLimitOf(customer, settings));
  const owing = toPaise(customer.balance);
  const available = Math.max(0, limit - owing);
  if (credit > available && !mayExceedCredit) {
    const { name } = customer;
    const values = {
      name,
      available: paiseText(available),
      limit: paiseText(limit),
      owing: paiseText(Math.max(0, owing)),
    };
    refuse('sales.credit_limit_exceeded', { values });
  }
}
