import type { TokenPair } from '@/session/tokens';

import { openSession } from './sessions';
import { findUser, isPassword, type User } from './user';
import { checkNotBlocked } from '../platform/pharmacy';
import { requiredTexts } from '../server/checkTexts';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

const MAX_FAILED_SIGN_INS = 5;
const LOCKED_MS = 15 * 60_000;

/** Signs somebody in on a device. */
export async function signIn(service: Service, body: unknown): Promise<TokenPair> {
  const { username, password, deviceName } = requiredTexts(body, 'username', 'password', 'deviceName');
  const user = findUser(service.state, username);
  if (!user?.isActive) return refuse('auth.invalid_credentials');
  if (!(await tryPassword(service, user, password))) refuse('auth.invalid_credentials');
  checkNotBlocked(service.state, user.organizationId);
  return openSession(service, user, deviceName);
}

/**
 * Whether this is somebody's password. Too many wrong ones lock the account for a while, in which none is compared. An
 * attempt is counted before it is compared, so that many at once don't slip through.
 */
export async function tryPassword({ state, now }: Service, user: User, password: string): Promise<boolean> {
  if (user.lockedUntil > now()) refuse('auth.account_locked');
  const failedSignIns = user.failedSignIns + 1;
  const isLastTry = failedSignIns >= MAX_FAILED_SIGN_INS;
  const failed = isLastTry ? { failedSignIns: 0, lockedUntil: now() + LOCKED_MS } : { failedSignIns };
  state.users.change(user.id, failed);
  if (!(await isPassword(password, user.password))) return false;
  // The account may have been taken away, or given another password, while this one was compared.
  const current = state.users.get(user.id);
  if (!current?.isActive || current.password !== user.password) return false;
  state.users.change(user.id, { failedSignIns: 0, lockedUntil: 0 });
  return true;
}
