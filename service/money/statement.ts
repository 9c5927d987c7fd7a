/*
 * Turns ledger entries into a statement: sorted by date, each line carries the balance so far,
 * while the closing balance and the dues come from duesOf.
 */
import type { Statement } from '@/features/ledger/statement';

import { toPaise, toRupees } from './amounts';
import { duesOf, type LedgerEntry } from './ledger';

/** An account from its beginning, with the balance after each entry. */
export function statementOf(entries: LedgerEntry[], today: string): Statement {
  let balance = 0;
  const lines = entries
    .toSorted((a, b) => a.date.localeCompare(b.date))
    .map(({ type, date, dueDate, amount, reference, sourceId }) => {
      // Relies on the sort before it; entries of one date keep their given order.
      balance += toPaise(amount);
      return { type, date, dueDate, amount, balance: toRupees(balance), reference, sourceId };
    });
  const { balance: closingBalance, ...dues } = duesOf(entries, today);
  return { closingBalance, lines, dues };
}
