/*
 * Exposes the customer's account over HTTP: dues, statement, medicines bought, and taking or
 * cancelling a payment. Each route names the permission it needs and leaves the main work to
 * imported functions, passing today's date in India where the answer depends on it. Routes with an
 * id in the path get their record through a lookup made at the top; listing and taking payments
 * look up the customer themselves.
 */
import { latestFirst } from '@/features/customers/account/customerAccount';
import { todayIst } from '@/format/dates';

import { boughtMedicines } from './boughtMedicines';
import { cancelCollection, collect, receivablesOf, type CollectionRequest } from './customerAccount';
import { statementOf } from '../ledger/statement';
import { cancelReason } from '../money/cancelReason';
import { ownRecord } from '../records/records';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { permissionsAt } from '../staff/rights';

/** What customers owe and why, what they have paid, and what they buy. */
export function customerAccountRoutes({ get, post }: Api, service: Service): void {
  const { state, now } = service;
  const customers = byId(state.customers, 'customer.not_found');
  const collections = byId(state.collections, 'collection.not_found');

  get('/customers/receivables', 'customers.view', ({ user }) => receivablesOf(state, user, todayIst(now())));

  get('/customers/:id/statement', 'customers.view', customers, ({ id }) =>
    statementOf(state.customerLedger, id, todayIst(now())),
  );

  get('/customers/:id/medicines', 'customers.view', customers, ({ id }, { user }) => {
    // Rights are asked for each branch, as a user may see bills in one branch and not in another.
    const maySeeBillsOf = (branchId: string) => permissionsAt(state, user, branchId).includes('sales.view');
    return boughtMedicines(state, id, todayIst(now()), maySeeBillsOf);
  });

  get('/customers/collections', 'customers.view', ({ user, query }) => {
    const customer = ownRecord(state.customers, user, query.customerId ?? '');
    // A customer that is not found gives an empty page, not a refusal.
    const found = customer ? state.collections.where({ customerId: customer.id }) : [];
    // Sorting is stable, so reversing first lets the later found of two receipts that compare
    // equal come first.
    return pageOf(found.reverse().sort(latestFirst), query);
  });

  post('/customers/collections', 'sales.create', ({ user, branch, body }) => {
    const request = body as CollectionRequest;
    const customer = ownRecord(state.customers, user, request.customerId) ?? refuse('customer.not_found');
    return collect(service, user, branch, customer, request);
  });

  // The reason is read before cancelCollection runs, so a refused reason leaves the payment as it
  // was.
  post('/customers/collections/:id/cancel', 'sales.cancel', collections, (collection, { body }) =>
    cancelCollection(service, collection, cancelReason('collection', body)),
  );
}
