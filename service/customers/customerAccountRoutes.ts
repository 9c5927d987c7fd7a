import type { CustomerMedicine, CustomerMedicines } from '@/features/customers/account/customerAccount';
import { todayIst } from '@/format/dates';
import { addDays } from '@/format/days';

import { statementOf } from '../money/statement';
import { isKept, type Invoice } from '../sales/invoice';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';
import { permissionsAt } from '../staff/rights';

const REMEMBERED_DAYS = 365;

/** What a customer owes and why, and what they buy. */
export function customerAccountRoutes({ get }: Api, { state, now }: Service): void {
  const customers = byId(state.customers, 'customer.not_found');

  get('/customers/:id/statement', 'customers.view', customers, ({ id }) =>
    statementOf(state.customerLedger, id, todayIst(now())),
  );

  get('/customers/:id/medicines', 'customers.view', customers, ({ id }, { user }): CustomerMedicines => {
    const since = addDays(todayIst(now()), -REMEMBERED_DAYS);
    const invoices = state.invoices
      .where({ customerId: id })
      .filter(({ status, invoiceDate }) => status === 'Posted' && invoiceDate >= since)
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt));
    // Only a bill that the user may look at can be repeated.
    const last = invoices.find(({ branchId }) => permissionsAt(state, user, branchId).includes('sales.view'));
    return { lastInvoiceId: last?.id ?? null, medicines: medicinesOn(invoices) };
  });
}

/** The latest first. */
function medicinesOn(latestFirst: Invoice[]): CustomerMedicine[] {
  const medicines = new Map<string, CustomerMedicine>();
  for (const { invoiceDate: lastBought, lines } of latestFirst) {
    const products = new Map(
      lines.filter(isKept).map(({ productId, productName }) => [productId, productName]),
    );
    for (const [productId, productName] of products) {
      const known = medicines.get(productId) ?? { productId, productName, bills: 0, lastBought };
      medicines.set(productId, { ...known, bills: known.bills + 1 });
    }
  }
  return [...medicines.values()];
}
