import type { CustomerMedicines } from '@/features/customers/account/customerAccount';
import { todayIst } from '@/format/dates';

import { medicinesOn, rememberedBills } from './boughtMedicines';
import { statementOf } from '../ledger/statement';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';
import { permissionsAt } from '../staff/rights';

/** What a customer owes and why, and what they buy. */
export function customerAccountRoutes({ get }: Api, { state, now }: Service): void {
  const customers = byId(state.customers, 'customer.not_found');

  get('/customers/:id/statement', 'customers.view', customers, ({ id }) =>
    statementOf(state.customerLedger, id, todayIst(now())),
  );

  get('/customers/:id/medicines', 'customers.view', customers, ({ id }, { user }): CustomerMedicines => {
    const invoices = rememberedBills(state, id, todayIst(now()));
    // Only a bill that the user may look at can be repeated.
    const last = invoices.find(({ branchId }) => permissionsAt(state, user, branchId).includes('sales.view'));
    return { lastInvoiceId: last?.id ?? null, medicines: medicinesOn(invoices) };
  });
}
