import { todayIst } from '@/format/dates';

import type { Api } from '../api';
import type { Address } from '../customers/customer';
import { accountOf, duesOf } from '../ledger';
import { ownRecords } from '../ownRecords';
import type { Service } from '../service';

export interface Supplier {
  id: string;
  organizationId: string;
  version: number;
  name: string;
  gstin: string | null;
  phone: string | null;
  address: Address | null;
  /** How long after a purchase it has to be paid. */
  creditDays: number;
}

export function payableRoutes({ get }: Api, { state, now }: Service): void {
  get('/purchasing/payables', 'purchases.view', ({ user }) =>
    ownRecords(state.suppliers, user).map(({ id, name }) => ({
      supplierId: id,
      supplierName: name,
      ...duesOf(accountOf(state.supplierLedger, id), todayIst(now())),
    })),
  );
}
