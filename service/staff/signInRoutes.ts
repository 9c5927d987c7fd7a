import type { MeRecord } from '@/session/access';

import { changePassword, checkSignIn } from './passwords';
import { rightsOf } from './rights';
import { endSession, openSession, renewSession } from './sessions';
import { findUser } from './user';
import { checkNotBlocked } from '../platform/pharmacy';
import type { Api } from '../server/api';
import { requiredTexts } from '../server/checkName';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** Signing in and out, and what is one's own. */
export function signInRoutes({ get, post }: Api, service: Service): void {
  const { state } = service;

  post('/auth/login', 'anyone', async ({ body }) => {
    const { username, password, deviceName } = requiredTexts(body, 'username', 'password', 'deviceName');
    const user = findUser(state, username);
    if (!user?.isActive) return refuse('auth.invalid_credentials');
    await checkSignIn(service, user, password);
    checkNotBlocked(state, user.organizationId);
    return openSession(service, user, deviceName);
  });

  post('/auth/refresh', 'anyone', ({ body }) =>
    renewSession(service, requiredTexts(body, 'refreshToken').refreshToken),
  );

  post('/auth/logout', 'anyone', ({ body }) =>
    endSession(state, requiredTexts(body, 'refreshToken').refreshToken),
  );

  post('/auth/change-password', 'ownAccount', (call) => changePassword(service, call));

  get('/auth/me', 'ownAccount', ({ user }): MeRecord => rightsOf(state, user));
}
