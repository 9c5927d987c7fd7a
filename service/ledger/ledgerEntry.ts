import type { Rupees } from '@/format/money';

import type { Records } from '../records/records';

type CustomerEntryType =
  'OpeningBalance' | 'CreditSale' | 'SaleCancelled' | 'Collection' | 'CollectionCancelled' | 'CreditNote';
type SupplierEntryType = 'OpeningBalance' | 'Purchase' | 'Payment' | 'PaymentCancelled' | 'PurchaseReturn';

/** One line of the account that a customer has with the pharmacy, or the pharmacy with a supplier. */
export interface LedgerEntry {
  id: string;
  organizationId: string;
  /** The branch where it was written; null where no branch was involved. */
  branchId: string | null;
  /** The customer or the supplier. */
  partyId: string;
  type: CustomerEntryType | SupplierEntryType;
  date: string;
  /** When what is owed has to be paid; null for a payment. */
  dueDate: string | null;
  /** Positive when more is owed after it, negative for a payment. */
  amount: Rupees;
  /** The number of the document that it comes from. */
  reference: string | null;
  /** The document that it is about: what takes all or some of an entry back names the same one. */
  sourceId: string;
  /** How money was paid. */
  paymentMethodId: string | null;
  /** When a payment was written down, which can be days after it; entries of an older data file don't say it. */
  writtenOn?: string;
}

/**
 * The first entry of an account: what was owed before the account was kept here; negative when it
 * was paid in advance.
 */
export function openingBalance(
  { id: partyId, organizationId }: { id: string; organizationId: string },
  date: string,
  amount: Rupees,
  dueDate = date,
): LedgerEntry {
  const id = `${partyId}-opening`;
  return {
    id,
    organizationId,
    branchId: null,
    partyId,
    type: 'OpeningBalance',
    date,
    dueDate: amount > 0 ? dueDate : null,
    amount,
    reference: null,
    sourceId: id,
    paymentMethodId: null,
  };
}

/** The entry that cancels another one: together they leave the balance as it was before both. */
export function undoing(entry: LedgerEntry, type: LedgerEntry['type'], date: string): LedgerEntry {
  return { ...entry, id: undoneId(entry.id), type, date, dueDate: null, amount: -entry.amount };
}

const undoneId = (id: string) => `${id}-undone`;

/** The day on which a payment was taken back; null for one that counts. */
export function takenBackOn(ledger: Records<LedgerEntry>, payment: { id: string }): string | null {
  return ledger.get(undoneId(payment.id))?.date ?? null;
}
