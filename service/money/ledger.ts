import { sumInPaise, toPaise, toRupees } from './amounts';
import type { Records } from '../records/records';

type CustomerEntryType =
  'OpeningBalance' | 'CreditSale' | 'SaleCancelled' | 'Collection' | 'CollectionCancelled' | 'CreditNote';
type SupplierEntryType = 'OpeningBalance' | 'Purchase' | 'Payment' | 'PaymentCancelled' | 'PurchaseReturn';

/** One line of the account that a customer has with the pharmacy, or the pharmacy with a supplier. */
export interface LedgerEntry {
  id: string;
  organizationId: string;
  /** Where it was written; null for what no branch did. */
  branchId: string | null;
  /** The customer or the supplier. */
  partyId: string;
  type: CustomerEntryType | SupplierEntryType;
  date: string;
  /** When what is owed has to be paid; null for a payment. */
  dueDate: string | null;
  /** Positive when more is owed after it, negative for a payment. */
  amount: number;
  /** The number of the document that it comes from. */
  reference: string | null;
  /** The document that it is about: what takes all or some of an entry back names the same one. */
  sourceId: string;
  /** How money was paid. */
  paymentMethodId: string | null;
  /** When a payment was written down, which can be days after it; entries of an older data file don't say it. */
  writtenOn?: string;
}

/** What was owed, or paid in advance, before the account was kept here. */
export function openingBalance(
  { id: partyId, organizationId }: { id: string; organizationId: string },
  date: string,
  amount: number,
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

/** What takes an entry back: the two leave the account as if neither had been. */
export function undoing(entry: LedgerEntry, type: LedgerEntry['type'], date: string): LedgerEntry {
  return { ...entry, id: undoneId(entry.id), type, date, dueDate: null, amount: -entry.amount };
}

const undoneId = (id: string) => `${id}-undone`;

/** The day on which a payment was taken back; null for one that counts. */
export function takenBackOn(ledger: Records<LedgerEntry>, payment: { id: string }): string | null {
  return ledger.get(undoneId(payment.id))?.date ?? null;
}

/** What an account comes to, in paise. */
export interface Account {
  /** Negative when more was paid than was owed. */
  balance: number;
  /** What is still owed, the oldest first: payments settle the oldest debt first. */
  unpaid: { dueDate: string; paise: number }[];
}

/** However long the account is, it is added up only after something was written in it. */
export function accountOf(ledger: Records<LedgerEntry>, partyId: string): Account {
  return ledger.digest({ partyId }, addUp);
}

export function addUp(entries: LedgerEntry[]): Account {
  const amounts = byDocument(entries);
  const debts = amounts.filter(({ paise }) => paise > 0).sort((a, b) => a.dueDate.localeCompare(b.dueDate));
  let paid = -amounts.reduce((sum, { paise }) => sum + Math.min(0, paise), 0);
  const unpaid = debts.flatMap(({ dueDate, paise }) => {
    const settled = Math.min(paise, paid);
    paid -= settled;
    return settled < paise ? [{ dueDate, paise: paise - settled }] : [];
  });
  return { balance: sumInPaise(entries.map(({ amount }) => amount)), unpaid };
}

export function balanceOf({ balance }: Account): number {
  return toRupees(balance);
}

/**
 * What each document has put on the account or taken off it. A bounced cheque is so no new debt: what it had paid
 * is owed again since its old day. And a cancelled sale settles no other one.
 */
function byDocument(entries: LedgerEntry[]): { dueDate: string; paise: number }[] {
  const documents = new Map<string, { dueDate: string; paise: number }>();
  for (const { id, sourceId, dueDate, date, amount } of entries) {
    // Entries of an older data file name no document.
    const document = sourceId || id;
    const before = documents.get(document) ?? { dueDate: dueDate ?? date, paise: 0 };
    documents.set(document, { ...before, paise: before.paise + toPaise(amount) });
  }
  return [...documents.values()];
}
