import type { CustomerMedicines } from '@/features/customers/account/customerAccount';
import { isReceivable, type Receivable } from '@/features/customers/receivables/receivable';
import { todayIst } from '@/format/dates';

import { medicinesOn, rememberedBills } from './boughtMedicines';
import { accountOf, duesOf } from '../ledger/dues';
import { statementOf } from '../ledger/statement';
import { ownRecords } from '../records/records';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';
import { permissionsAt } from '../staff/rights';

/** What customers owe and why, and what they buy. */
export function customerAccountRoutes({ get }: Api, { state, now }: Service): void {
  const customers = byId(state.customers, 'customer.not_found');

  get('/customers/receivables', 'customers.view', ({ user }): Receivable[] =>
    ownRecords(state.customers, user)
      .map(({ id, name, mobile }) => ({
        customerId: id,
        customerName: name,
        mobile,
        ...duesOf(accountOf(state.customerLedger, id), todayIst(now())),
      }))
      .filter(isReceivable),
  );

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
