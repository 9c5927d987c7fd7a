/*
 * Serves the lists of customers due for a refill and of those who stopped buying, and stores the
 * reminders that staff send. Both lists are parts of one result of refillsOf, which sumToday is
 * asked for per organization under the name 'refills'.
 */
import type { ReminderRequest } from '@/features/customers/refills/refill';

import { recordReminder, refillsOf } from './refill';
import type { Api, Call } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';
import { sumToday } from '../server/sumToday';

/** Which customers the pharmacy should speak to about their medicines, and who was reminded. */
export function refillRoutes({ get, post }: Api, service: Service): void {
  const { state } = service;
  const customers = byId(state.customers, 'customer.not_found');
  const refills = ({ user }: Call) =>
    sumToday(service, { id: user.organizationId }, 'refills', (today) => refillsOf(state, user, today));

  get('/customers/refills-due', 'customers.view', (call) => refills(call).due);

  get('/customers/stopped-buying', 'customers.view', (call) => refills(call).stopped);

  // The branch comes from the call and the customer from the path, so the body needs to carry no
  // more than the kind and the products.
  post('/customers/:id/reminders', 'customers.view', customers, ({ id }, { branch, body }) =>
    recordReminder(service, branch.id, id, body as ReminderRequest),
  );
}
