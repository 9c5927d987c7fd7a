import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

import { MAX_PASSWORD_LENGTH, MIN_PASSWORD_LENGTH, passwordFault } from '@/session/password/newPassword';
import type { TokenPair } from '@/session/tokens';

import { endSessionsOf, nextTokens } from './sessions';
import type { PasswordHash, User } from './user';
import type { Call } from '../server/api';
import { requiredTexts } from '../server/checkName';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

const KEY_BYTES = 32;
const MAX_FAILED_SIGN_INS = 5;
const LOCKED_MS = 15 * 60_000;

const derive = promisify<string, Buffer, number, Buffer>(scrypt);

export async function hashPassword(password: string): Promise<PasswordHash> {
  const salt = randomBytes(16);
  const key = await derive(password, salt, KEY_BYTES);
  return { salt: salt.toString('hex'), key: key.toString('hex') };
}

export async function isPassword(typed: string, { salt, key }: PasswordHash): Promise<boolean> {
  return timingSafeEqual(await derive(typed, Buffer.from(salt, 'hex'), KEY_BYTES), Buffer.from(key, 'hex'));
}

const FAULTS = {
  tooShort: 'passwordMustBeAtLeastCharacters',
  tooLong: 'passwordMustBeAtMostCharacters',
  holdsUsername: 'passwordMustNotContainTheUsername',
  tooRepetitive: 'passwordIsTooRepetitive',
} as const;

/** Refuses a password that is too easy to guess, naming the field in which it was typed. */
export function checkNewPassword(password: string, username: string, field: string): void {
  const fault = passwordFault(password, username);
  if (!fault) return;
  const limits = { minLength: MIN_PASSWORD_LENGTH, maxLength: MAX_PASSWORD_LENGTH };
  refuse('auth.password_policy', { detail: fieldMessage(FAULTS[fault], limits), field });
}

/** Counts the attempt before the password is compared, so that many at once don't slip through. */
export async function checkSignIn({ state, now }: Service, user: User, password: string): Promise<void> {
  if (user.lockedUntil > now()) refuse('auth.account_locked');
  const failedSignIns = user.failedSignIns + 1;
  const isLastTry = failedSignIns >= MAX_FAILED_SIGN_INS;
  const failed = isLastTry ? { failedSignIns: 0, lockedUntil: now() + LOCKED_MS } : { failedSignIns };
  state.users.change(user.id, failed);
  if (!(await isPassword(password, user.password))) refuse('auth.invalid_credentials');
  // The account may have been taken away, or given another password, while this one was compared.
  const current = state.users.get(user.id);
  if (!current?.isActive || current.password !== user.password) refuse('auth.invalid_credentials');
  state.users.change(user.id, { failedSignIns: 0, lockedUntil: 0 });
}

/** Changes one's own password, and signs one out on all other devices. */
export async function changePassword(
  service: Service,
  { body, user, session }: Pick<Call, 'body' | 'user' | 'session'>,
): Promise<TokenPair> {
  const { state } = service;
  const { currentPassword, newPassword } = requiredTexts(body, 'currentPassword', 'newPassword');
  if (!(await isPassword(currentPassword, user.password))) refuse('auth.current_password_incorrect');
  checkNewPassword(newPassword, user.username, 'newPassword');
  if (newPassword === currentPassword) {
    refuse('validation_failed', {
      errors: { newPassword: [fieldMessage('newPasswordMustBeDifferentFrom')] },
    });
  }
  const password = await hashPassword(newPassword);
  // A manager may have reset the password meanwhile.
  if (!state.sessions.get(session.id)) refuse('auth.unauthenticated');
  state.users.change(user.id, { password, mustChangePassword: false });
  endSessionsOf(service, user.id, session);
  return nextTokens(service, session);
}
