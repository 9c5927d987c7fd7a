import type { ReminderRequest } from '@/features/customers/refills/refill';
import { todayIst } from '@/format/dates';

import { recordReminder, refillsOf } from './refill';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';

/** Which customers the pharmacy should speak to about their medicines, and who was reminded. */
export function refillRoutes({ get, post }: Api, service: Service): void {
  const { state, now } = service;
  const customers = byId(state.customers, 'customer.not_found');

  get('/customers/refills-due', 'customers.view', ({ user }) => refillsOf(state, user, todayIst(now())).due);

  get(
    '/customers/stopped-buying',
    'customers.view',
    ({ user }) => refillsOf(state, user, todayIst(now())).stopped,
  );

  post('/customers/:id/reminders', 'customers.view', customers, ({ id }, { branch, body }) =>
    recordReminder(service, branch.id, id, body as ReminderRequest),
  );
}
