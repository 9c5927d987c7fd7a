/*
 * Serves lists that are filtered from the state and change nothing in it. Those for customers and
 * purchasing cover the whole organization of the user, deliveries a single branch.
 */
import type { Api } from './api';
import { refuse } from './refuse';
import type { Service } from './service';
import type { Refill, User } from './state';

/** What the pharmacy should follow up: refills, dues and deliveries. */
export function followUpRoutes({ get }: Api, { state }: Service): void {
  const ownRows = <Row extends { organizationId: string }>(rows: Row[], user: User) =>
    rows.filter(({ organizationId }) => organizationId === user.organizationId);
  const ownRefills = (user: User, kind: Refill['kind']) =>
    ownRows(state.refills, user).filter((refill) => refill.kind === kind);

  get('/customers/refills-due', 'customers.view', ({ user }) => ownRefills(user, 'Refill'));
  get('/customers/stopped-buying', 'customers.view', ({ user }) => ownRefills(user, 'Stopped'));
  get('/customers/receivables', 'customers.view', ({ user }) => ownRows(state.receivables, user));
  get('/purchasing/payables', 'purchases.view', ({ user }) => ownRows(state.payables, user));

  // The default is worked out only when the call has no branch, and `refuse` then ends it before a
  // delivery is looked at. Deliveries with another status than these two are left out.
  get('/sales/deliveries', 'sales.view', ({ branch = refuse('branch.required') }) =>
    state.deliveries.filter(
      ({ branchId, status }) => branchId === branch.id && ['Pending', 'OutForDelivery'].includes(status),
    ),
  );
}
