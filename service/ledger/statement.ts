/*
 * Lists the entries of one account by date with a running balance, and adds what is due as of
 * today.
 */
import type { Statement } from '@/features/ledger/statement';

import { accountOf, duesOf } from './dues';
import type { LedgerEntry } from './ledgerEntry';
import { toPaise, toRupees } from '../money/amounts';
import type { Records } from '../records/records';

/** An account from its beginning, with the balance after each entry. */
export function statementOf(ledger: Records<LedgerEntry>, partyId: string, today: string): Statement {
  // Kept in paise and turned into rupees only for each line. The entries must be sorted before map
  // runs, as each line builds on the one before.
  let balance = 0;
  const lines = ledger
    .where({ partyId })
    .sort((a, b) => a.date.localeCompare(b.date))
    .map(({ type, date, dueDate, amount, reference, sourceId }) => {
      balance += toPaise(amount);
      return { type, date, dueDate, amount, balance: toRupees(balance), reference, sourceId };
    });
  const { balance: closingBalance, ...dues } = duesOf(accountOf(ledger, partyId), today);
  return { closingBalance, lines, dues };
}
