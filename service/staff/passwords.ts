import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

import { translate } from '@/i18n/translate';
import { passwordFault } from '@/session/password/passwordRules';

import type { PasswordHash } from './user';
import { refuse } from '../server/refuse';

const KEY_BYTES = 32;

const derive = promisify<string, Buffer, number, Buffer>(scrypt);

export async function hashPassword(password: string): Promise<PasswordHash> {
  const salt = randomBytes(16);
  const key = await derive(password, salt, KEY_BYTES);
  return { salt: salt.toString('hex'), key: key.toString('hex') };
}

export async function isPassword(typed: string, { salt, key }: PasswordHash): Promise<boolean> {
  return timingSafeEqual(await derive(typed, Buffer.from(salt, 'hex'), KEY_BYTES), Buffer.from(key, 'hex'));
}

/** Refuses a password that is too easy to guess, naming the field in which it was typed. */
export function checkNewPassword(password: string, username: string, field: string): void {
  const fault = passwordFault(password, username);
  if (fault) refuse('auth.password_policy', { detail: translate('en', fault.key, fault.params), field });
}
