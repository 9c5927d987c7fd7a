import { randomUUID } from 'node:crypto';

import type { Customer as CustomerAnswer, CustomerSummary } from '@/features/customers/customer';

import { checkCustomer, type CustomerRequest } from './checkCustomer';
import { creditLimitOf, searchCustomers, type Customer } from './customer';
import { importParties } from '../imports/partyImport';
import { accountOf, balanceOf } from '../ledger/dues';
import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { pageOf } from '../server/pageOf';
import { checkPart } from '../server/refuse';
import type { Service } from '../server/service';
import { settingsOf } from '../setup/settings';
import type { User } from '../staff/user';

export function customerRoutes({ get, post, put }: Api, service: Service): void {
  const { state } = service;
  const customers = byId(state.customers, 'customer.not_found');

  /** The customer with the figures that follow from the account and the settings. */
  function answer(customer: Customer): CustomerAnswer {
    return {
      ...customer,
      balance: balanceOf(accountOf(state.customerLedger, customer.id)),
      effectiveCreditLimit: creditLimitOf(customer, settingsOf(state, customer.organizationId)),
    };
  }

  get('/customers', 'customers.view', ({ user, query }) => {
    const found = searchCustomers(ownRecords(state.customers, user), query.search ?? '');
    return pageOf(found, query, summary);
  });

  get('/customers/:id', 'customers.view', customers, answer);

  const add = (given: CustomerRequest, user: User) =>
    state.customers.put({
      id: randomUUID(),
      organizationId: user.organizationId,
      version: 1,
      loyaltyPoints: 0,
      ...checkCustomer(state, given, user),
    });

  post('/customers', 'customers.manage', ({ user, body }) => answer(add(body as CustomerRequest, user)));

  post('/customers/imports', 'customers.manage', (call) =>
    importParties(service, call, {
      kind: 'customers',
      ledger: state.customerLedger,
      known: ownRecords(state.customers, call.user).map((known) => ({ ...known, phone: known.mobile })),
      add: ({ phone: mobile, ...party }) => add({ ...party, mobile }, call.user),
    }),
  );

  put('/customers/:id', 'customers.manage', customers, (customer, { user, body }) => {
    const { customer: given } = body as { customer: CustomerRequest };
    const version = nextVersion(customer, body);
    const checked = checkPart('customer', () => checkCustomer(state, given, user, customer));
    return answer(state.customers.put({ ...customer, ...checked, version }));
  });
}

function summary({ id, name, mobile, gstin }: Customer): CustomerSummary {
  return { id, name, mobile, gstin };
}
