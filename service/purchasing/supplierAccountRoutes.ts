import type { OpeningBalance, SupplierStatement } from '@/features/purchasing/supplierAccount/supplierLedger';
import { todayIst } from '@/format/dates';

import { enterOpeningBalance, payablesOf } from './supplierAccount';
import { statementOf } from '../ledger/statement';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';
import type { Supplier } from '../suppliers/supplier';

/** What is owed to the suppliers and why, over all branches. */
export function supplierAccountRoutes({ get, put }: Api, { state, now }: Service): void {
  const suppliers = byId(state.suppliers, 'supplier.not_found');

  function answer({ id, name, paymentTermsDays }: Supplier): SupplierStatement {
    const statement = statementOf(state.supplierLedger, id, todayIst(now()));
    return { supplierName: name, paymentTermsDays, ...statement };
  }

  get('/purchasing/payables', 'purchases.view', ({ user }) => payablesOf(state, user, todayIst(now())));

  get('/suppliers/:id/statement', 'purchases.view', suppliers, answer);

  put('/suppliers/:id/opening-balance', 'purchases.payments', suppliers, (supplier, { body }) => {
    enterOpeningBalance(state, supplier, body as OpeningBalance, todayIst(now()));
    return answer(supplier);
  });
}
