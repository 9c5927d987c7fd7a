import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

import { isLongEnough, MIN_PASSWORD_LENGTH } from '@/session/password/passwordLength';

import type { PasswordHash } from './user';
import { fieldMessage, refuse } from '../server/refuse';

const MAX_LENGTH = 128;
const MIN_DIFFERENT_CHARACTERS = 4;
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
  if (fault) refuse('auth.password_policy', { detail: fault, field });
}

function passwordFault(password: string, username: string): string | undefined {
  if (!isLongEnough(password)) {
    return fieldMessage('passwordMustBeAtLeastCharacters', { minLength: MIN_PASSWORD_LENGTH });
  }
  if (password.length > MAX_LENGTH) {
    return fieldMessage('passwordMustBeAtMostCharacters', { maxLength: MAX_LENGTH });
  }
  if (password.toLowerCase().includes(username)) return fieldMessage('passwordMustNotContainTheUsername');
  if (new Set(password).size < MIN_DIFFERENT_CHARACTERS) return fieldMessage('passwordIsTooRepetitive');
  return undefined;
}
