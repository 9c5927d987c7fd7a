/*
 * Registers the routes to list, read, add, change and import customers. Adding and changing are
 * left to functions of the customer module, which also get the call itself. A single customer
 * passes through one shared conversion before it is sent, while the list sends short summaries.
 * The import adds its rows with the same function as the single route, so both keep the same
 * rules.
 */
import {
  searchedCustomers,
  type CustomerInput,
  type CustomerSummary,
  type Customer as ShownCustomer,
} from '@/features/customers/customer';

import {
  addCustomer,
  changeCustomer,
  highestLimit,
  shownCustomer,
  type Customer,
  type CustomerChange,
} from './customer';
import { importParties } from '../imports/partyImport';
import { ownRecords } from '../records/records';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';

export function customerRoutes({ get, post, put }: Api, service: Service): void {
  const { state } = service;
  const customers = byId(state.customers, 'customer.not_found');
  const answer = (customer: Customer): ShownCustomer => shownCustomer(state, customer);

  get('/customers', 'customers.view', ({ user, query }) =>
    pageOf(searchedCustomers(ownRecords(state.customers, user), query.search ?? ''), query, summary),
  );

  get('/customers/:id', 'customers.view', customers, answer);

  post('/customers', 'customers.manage', (call) =>
    answer(addCustomer(state, call.body as CustomerInput, call)),
  );

  put('/customers/:id', 'customers.manage', customers, (customer, call) =>
    answer(changeCustomer(state, customer, call.body as CustomerChange, call)),
  );

  // The highest limit and the known customers are worked out once, when the import begins, and not
  // again for each row.
  post('/customers/imports', 'customers.manage', (call) =>
    importParties(service, call, {
      kind: 'customers',
      ledger: state.customerLedger,
      balancesNeed: 'sales.credit.override',
      highestLimit: highestLimit(state, call),
      known: ownRecords(state.customers, call.user).map((known) => ({ ...known, phone: known.mobile })),
      // The import speaks of a phone where a customer has a mobile, so the field is renamed here
      // and, the other way round, for the known customers.
      add: ({ phone: mobile, ...party }) => addCustomer(state, { ...party, mobile }, call),
    }),
  );
}

function summary({ id, name, mobile, gstin }: Customer): CustomerSummary {
  return { id, name, mobile, gstin };
}
