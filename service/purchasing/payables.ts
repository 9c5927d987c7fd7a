import type { Payable } from '@/features/purchasing/payables/payable';
import { todayIst } from '@/format/dates';

import { duesOf } from '../money/dues';
import { accountOf } from '../money/ledger';
import { ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import type { Service } from '../server/service';
import type { User } from '../staff/user';

export function payableRoutes({ get }: Api, { state, now }: Service): void {
  get('/purchasing/payables', 'purchases.view', ({ user }) => payablesOf(state, user, todayIst(now())));
}

/** What the business owes each of its suppliers. */
export function payablesOf(state: State, user: User, today: string): Payable[] {
  return ownRecords(state.suppliers, user).map(({ id, name }) => ({
    supplierId: id,
    supplierName: name,
    ...duesOf(accountOf(state.supplierLedger, id), today),
  }));
}
