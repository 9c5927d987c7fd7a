import { addDays } from '@/format/days';

import { sumInPaise, toPaise, toRupees } from './amounts';
import type { Records } from '../records/records';

/** One line of the account that a customer has with the pharmacy, or the pharmacy with a supplier. */
export interface LedgerEntry {
  id: string;
  organizationId: string;
  /** Where it was written; null for what no branch did. */
  branchId: string | null;
  /** The customer or the supplier. */
  partyId: string;
  type: 'OpeningBalance' | 'CreditSale' | 'Collection' | 'Purchase' | 'SupplierPayment';
  date: string;
  /** When what is owed has to be paid; null for a payment. */
  dueDate: string | null;
  /** Positive when more is owed after it, negative for a payment. */
  amount: number;
  /** The document that it comes from. */
  reference: string | null;
}

export function accountOf(ledger: Records<LedgerEntry>, partyId: string): LedgerEntry[] {
  return ledger.where({ partyId });
}

export interface Dues {
  /** Negative when more was paid than was owed. */
  balance: number;
  overdue: number;
  /** Without what is overdue already. */
  dueWithin7Days: number;
  oldestUnpaidDueDate: string | null;
}

/** What is still owed: payments settle the oldest debt first. */
export function duesOf(entries: LedgerEntry[], today: string): Dues {
  const debts = entries
    .filter(({ amount }) => amount > 0)
    .map(({ amount, dueDate, date }) => ({ dueDate: dueDate ?? date, paise: toPaise(amount) }))
    .sort((a, b) => a.dueDate.localeCompare(b.dueDate));
  const total = debts.reduce((sum, { paise }) => sum + paise, 0);
  let paid = -entries.reduce((sum, { amount }) => sum + Math.min(0, toPaise(amount)), 0);
  const balance = total - paid;

  const unpaid = debts.flatMap(({ dueDate, paise }) => {
    const settled = Math.min(paise, paid);
    paid -= settled;
    return settled < paise ? [{ dueDate, paise: paise - settled }] : [];
  });
  const weekEnd = addDays(today, 7);
  const sumOf = (isWanted: (dueDate: string) => boolean) =>
    toRupees(unpaid.reduce((sum, { dueDate, paise }) => sum + (isWanted(dueDate) ? paise : 0), 0));
  return {
    balance: toRupees(balance),
    overdue: sumOf((dueDate) => dueDate < today),
    dueWithin7Days: sumOf((dueDate) => dueDate >= today && dueDate <= weekEnd),
    oldestUnpaidDueDate: unpaid[0]?.dueDate ?? null,
  };
}

export function balanceOf(entries: LedgerEntry[]): number {
  return toRupees(sumInPaise(entries.map(({ amount }) => amount)));
}
