import type { RoleGrant } from './user';

/** A new account as it is typed, without its roles. */
export interface UserFields {
  username: string;
  displayName: string;
  temporaryPassword: string;
}

export const BLANK_USER: UserFields = { username: '', displayName: '', temporaryPassword: '' };

export const MAX_DISPLAY_NAME = 100;
export const USERNAME_LENGTHS = { usernameMinLength: 3, usernameMaxLength: 32 };

const USERNAME = /^[a-z0-9._-]{3,32}$/;

export function isUsername(username: string): boolean {
  return USERNAME.test(username);
}

/** As it is kept: nobody remembers its capitals. */
export function usernameOf(typed: string): string {
  return typed.trim().toLowerCase();
}

/** What a new account still needs before it can be added. */
export function blockerOf({ username, temporaryPassword }: UserFields, roles: readonly RoleGrant[]) {
  if (!usernameOf(username)) return 'users.form.needUsername';
  if (!temporaryPassword) return 'users.form.needPassword';
  return roles.length === 0 ? 'users.form.needRole' : null;
}
