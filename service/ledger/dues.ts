import type { Balance } from '@/features/home/dashboardSummary';
import { addDays } from '@/format/dates';
import type { Rupees, Paise } from '@/format/money';

import type { LedgerEntry } from './ledgerEntry';
import { sumInPaise, toPaise, toRupees } from '../money/amounts';
import type { Records } from '../records/records';

/** What an account comes to. */
interface Account {
  /** Negative when more was paid than was owed. */
  balance: Paise;
  /** What is still owed, the oldest first: payments settle the oldest debt first. */
  unpaid: Debt[];
}

interface Debt {
  dueDate: string;
  owed: Paise;
}

/** The balance and the open bills of an account. Worked out anew only when something was written in it. */
export function accountOf(ledger: Records<LedgerEntry>, partyId: string): Account {
  return ledger.digest({ partyId }, addUp);
}

export function addUp(entries: LedgerEntry[]): Account {
  const amounts = byDocument(entries);
  const debts = amounts.filter(({ owed }) => owed > 0).sort((a, b) => a.dueDate.localeCompare(b.dueDate));
  let paid = -amounts.reduce((sum, { owed }) => sum + Math.min(0, owed), 0);
  const unpaid = debts.flatMap(({ dueDate, owed }) => {
    const settled = Math.min(owed, paid);
    paid -= settled;
    return settled < owed ? [{ dueDate, owed: owed - settled }] : [];
  });
  return { balance: sumInPaise(entries.map(({ amount }) => amount)), unpaid };
}

export function balanceOf({ balance }: Account): Rupees {
  return toRupees(balance);
}

/**
 * What each document has put on the account or taken off it. So a bounced cheque is no new debt: what it had paid is
 * owed again since its old day. And a cancelled sale settles no other one.
 */
function byDocument(entries: LedgerEntry[]): Debt[] {
  const documents = new Map<string, Debt>();
  for (const { id, sourceId, dueDate, date, amount } of entries) {
    // Entries of an older data file name no document.
    const document = sourceId || id;
    const before = documents.get(document) ?? { dueDate: dueDate ?? date, owed: 0 };
    documents.set(document, { ...before, owed: before.owed + toPaise(amount) });
  }
  return [...documents.values()];
}

export interface Dues {
  /** Negative when more was paid than was owed. */
  balance: Rupees;
  overdue: Rupees;
  /** Without what is overdue already. */
  dueWithin7Days: Rupees;
  oldestUnpaidDueDate: string | null;
}

export function duesOf(account: Account, today: string): Dues {
  const weekEnd = addDays(today, 7);
  const sumOf = (isWanted: (dueDate: string) => boolean) =>
    toRupees(account.unpaid.reduce((sum, { dueDate, owed }) => sum + (isWanted(dueDate) ? owed : 0), 0));
  return {
    balance: balanceOf(account),
    overdue: sumOf((dueDate) => dueDate < today),
    dueWithin7Days: sumOf((dueDate) => dueDate >= today && dueDate <= weekEnd),
    oldestUnpaidDueDate: account.unpaid[0]?.dueDate ?? null,
  };
}

/** What is owed on several accounts together; advances aren't taken off. */
export function balancesOf(parties: { id: string }[], ledger: Records<LedgerEntry>, today: string): Balance {
  const dues = parties.map(({ id }) => duesOf(accountOf(ledger, id), today));
  return {
    outstanding: toRupees(sumInPaise(dues.map(({ balance }) => Math.max(0, balance)))),
    overdue: toRupees(sumInPaise(dues.map(({ overdue }) => overdue))),
  };
}
