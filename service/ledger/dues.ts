import type { Balance } from '@/features/home/dashboardSummary';
import { addDays } from '@/format/dates';

import type { LedgerEntry } from './ledgerEntry';
import { sumInPaise, toPaise, toRupees } from '../money/amounts';
import type { Records } from '../records/records';

/** What an account comes to, in paise. */
interface Account {
  /** Negative when more was paid than was owed. */
  balance: number;
  /** What is still owed, the oldest first: payments settle the oldest debt first. */
  unpaid: { dueDate: string; paise: number }[];
}

/**
 * The balance and the open bills of an account, in paise. Worked out anew only when something was written in
 * it.
 */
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
 * What each document has put on the account or taken off it. So a bounced cheque is no new debt: what it had paid is
 * owed again since its old day. And a cancelled sale settles no other one.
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

export interface Dues {
  /** Negative when more was paid than was owed. */
  balance: number;
  overdue: number;
  /** Without what is overdue already. */
  dueWithin7Days: number;
  oldestUnpaidDueDate: string | null;
}

export function duesOf(account: Account, today: string): Dues {
  const weekEnd = addDays(today, 7);
  const sumOf = (isWanted: (dueDate: string) => boolean) =>
    toRupees(account.unpaid.reduce((sum, { dueDate, paise }) => sum + (isWanted(dueDate) ? paise : 0), 0));
  return {
    balance: balanceOf(account),
    overdue: sumOf((dueDate) => dueDate < today),
    dueWithin7Days: sumOf((dueDate) => dueDate >= today && dueDate <= weekEnd),
    oldestUnpaidDueDate: account.unpaid[0]?.dueDate ?? null,
  };
}

/** What is owed on several accounts together, in rupees; advances aren't taken off. */
export function balancesOf(parties: { id: string }[], ledger: Records<LedgerEntry>, today: string): Balance {
  const dues = parties.map(({ id }) => duesOf(accountOf(ledger, id), today));
  return {
    outstanding: toRupees(sumInPaise(dues.map(({ balance }) => Math.max(0, balance)))),
    overdue: toRupees(sumInPaise(dues.map(({ overdue }) => overdue))),
  };
}
