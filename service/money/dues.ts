import { addDays } from '@/format/days';

import { toRupees } from './amounts';
import { balanceOf, type Account } from './ledger';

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
