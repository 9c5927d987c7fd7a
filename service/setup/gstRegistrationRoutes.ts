/*
 * Connects the GST registration rules to their routes. Any signed-in user can list the
 * registrations, while changes need the right to manage settings everywhere. Each handler passes
 * the request to one function of the rules and answers with the registration as the list shows it.
 */
import type { GstState } from '@/components/fields/address';

import {
  addRegistration,
  cancelRegistration,
  listedRegistration,
  renameRegistration,
  restoreRegistration,
  type GstRegistration,
} from './gstRegistration';
import { GST_STATES } from './gstStates';
import { ownRecords } from '../records/records';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';

export function gstRegistrationRoutes({ get, post, put }: Api, { state }: Service): void {
  // Finds the registration that the path's id names, for the three routes that change one; an
  // unknown id is refused with this code.
  const registrations = byId(state.gstRegistrations, 'gst_registration.not_found');

  const listed = (registration: GstRegistration) => listedRegistration(state, registration);

  // Open without signing in; it includes the codes out of use, marked by isCurrent.
  get('/reference/gst-states', 'anyone', (): GstState[] => GST_STATES);

  get('/gst-registrations', 'signedIn', ({ user }) => ownRecords(state.gstRegistrations, user).map(listed));

  // The cast checks nothing at run time. addRegistration does that, and takes the organization
  // from the user, not from the body.
  post('/gst-registrations', everywhere('settings.manage'), ({ user, body }) =>
    listed(addRegistration(state, user.organizationId, body as GstRegistration)),
  );

  put('/gst-registrations/:id', everywhere('settings.manage'), registrations, (registration, { body }) =>
    listed(renameRegistration(state, registration, body as GstRegistration)),
  );

  post(
    '/gst-registrations/:id/cancel',
    everywhere('settings.manage'),
    registrations,
    (registration, { body }) => listed(cancelRegistration(state, registration, body as GstRegistration)),
  );

  // Of the body just the version is used; the cancellation day is cleared whatever is sent.
  post(
    '/gst-registrations/:id/restore',
    everywhere('settings.manage'),
    registrations,
    (registration, { body }) => listed(restoreRegistration(state, registration, body as GstRegistration)),
  );
}
