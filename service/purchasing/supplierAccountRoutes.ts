import type { OpeningBalance, SupplierStatement } from '@/features/purchasing/supplierAccount/supplierLedger';
import { isIsoDate, todayIst } from '@/format/dates';

import { payablesOf } from './payables';
import { isAmount } from '../money/amounts';
import { statementOf } from '../money/statement';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { refuse } from '../server/refuse';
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
    const { amount, asOf, dueDate } = body as OpeningBalance;
    const { id: partyId, organizationId, name: supplierName } = supplier;
    if (!isAmount(amount) || amount === 0) refuse('supplier_ledger.amount_invalid', { field: 'amount' });
    if (!isIsoDate(asOf) || asOf > todayIst(now())) refuse('supplier_ledger.opening_date_future');
    const [existing] = state.supplierLedger.where({ partyId, type: 'OpeningBalance' });
    if (existing) refuse('supplier_ledger.opening_exists', { values: { supplierName } });
    const id = `${partyId}-opening`;
    state.supplierLedger.put({
      id,
      organizationId,
      partyId,
      type: 'OpeningBalance',
      date: asOf,
      dueDate: amount > 0 ? (dueDate ?? asOf) : null,
      amount,
      reference: null,
      sourceId: id,
      branchId: null,
      paymentMethodId: null,
    });
    return answer(supplier);
  });
}
