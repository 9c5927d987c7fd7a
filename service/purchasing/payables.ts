/*
 * Lists the suppliers of the user's business with what each is owed, worked out from their ledger
 * accounts as of the given day.
 */
import type { Payable } from '@/features/purchasing/payables/payable';

import { duesOf } from '../money/dues';
import { accountOf } from '../money/ledger';
import { ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import type { User } from '../staff/user';

/** What the business owes each of its suppliers. */
export function payablesOf(state: State, user: User, today: string): Payable[] {
  // A supplier isn't left out here for being owed nothing.
  return ownRecords(state.suppliers, user).map(({ id, name }) => ({
    supplierId: id,
    supplierName: name,
    ...duesOf(accountOf(state.supplierLedger, id), today),
  }));
}
