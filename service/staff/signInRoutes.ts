/*
 * Connects the requests for signing in and out, renewing tokens and changing a password to the
 * functions that do the work. Login, refresh and logout are open to anyone, since the body carries
 * the password or token that they check.
 */
import type { MeRecord } from '@/session/access';

import { changePassword } from './changePassword';
import { rightsOf } from './rights';
import { endSession, renewSession } from './sessions';
import { signIn } from './signIn';
import type { Api } from '../server/api';
import { requiredTexts } from '../server/checkTexts';
import type { Service } from '../server/service';

/** Signing in and out, and what is one's own. */
export function signInRoutes({ get, post }: Api, service: Service): void {
  const { state } = service;

  post('/auth/login', 'anyone', ({ body }) => signIn(service, body));

  post('/auth/refresh', 'anyone', ({ body }) =>
    renewSession(service, requiredTexts(body, 'refreshToken').refreshToken),
  );

  // Needs only the refresh token, so a device can sign out after its access token has run out.
  post('/auth/logout', 'anyone', ({ body }) =>
    endSession(state, requiredTexts(body, 'refreshToken').refreshToken),
  );

  // Somebody with a temporary password gets through here, though other work is closed to them
  // until they have changed it.
  post('/auth/change-password', 'ownAccount', (call) => changePassword(service, call));

  get('/auth/me', 'ownAccount', ({ user }): MeRecord => rightsOf(state, user));
}
