import type { Payable } from '@/features/purchasing/payables/payable';
import { todayIst } from '@/format/dates';

import { accountOf, duesOf } from '../money/ledger';
import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

export function payableRoutes({ get }: Api, { state, now }: Service): void {
  get('/purchasing/payables', 'purchases.view', ({ user }): Payable[] =>
    ownRecords(state.suppliers, user).map(({ id, name }) => ({
      supplierId: id,
      supplierName: name,
      ...duesOf(accountOf(state.supplierLedger, id), todayIst(now())),
    })),
  );
}
