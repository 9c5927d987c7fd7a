/*
 * Turns an account from the ledger into what is owed, overdue and due soon, and adds this up over
 * many parties. Sums run in paise and become rupees at the end.
 */
import type { Balance } from '@/features/home/dashboard/dashboardSummary';
import { addDays } from '@/format/days';

import { sumInPaise, toRupees } from './amounts';
import { accountOf, balanceOf, type Account, type LedgerEntry } from './ledger';
import type { Records } from '../records/records';

export interface Dues {
  /** Negative when more was paid than was owed. */
  balance: number;
  overdue: number;
  /** Without what is overdue already. */
  dueWithin7Days: number;
  oldestUnpaidDueDate: string | null;
}

export function duesOf(account: Account, today: string): Dues {
  // On 10 March this is 17 March, which still counts as within the week; a debt due on 10 March
  // itself isn't overdue yet.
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

/** What is owed on all accounts together; advances aren't taken off. */
export function balancesOf(parties: { id: string }[], ledger: Records<LedgerEntry>, today: string): Balance {
  const dues = parties.map(({ id }) => duesOf(accountOf(ledger, id), today));
  // Balances of 300 and -100 give 300: one party's advance pays no other's debt.
  return {
    outstanding: toRupees(sumInPaise(dues.map(({ balance }) => Math.max(0, balance)))),
    overdue: toRupees(sumInPaise(dues.map(({ overdue }) => overdue))),
  };
}
