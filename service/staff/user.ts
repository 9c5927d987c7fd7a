import { randomUUID } from 'node:crypto';

import { optional } from '@/format/typed';

import { isOwner } from './rights';
import { ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import { fieldMessage, refuse } from '../server/refuse';

export interface User {
  id: string;
  organizationId: string;
  version: number;
  /** Lower case, unique among all pharmacies. */
  username: string;
  displayName: string;
  email: string | null;
  password: PasswordHash;
  mustChangePassword: boolean;
  /** Without a branch the role holds in all of them. */
  roles: { roleId: string; branchId: string | null }[];
  failedSignIns: number;
  lockedUntil: number;
  /** False once the person has left: the account can't be used, its past work stays. */
  isActive: boolean;
  lastLoginAt: string | null;
}

export interface PasswordHash {
  salt: string;
  key: string;
}

type NewUser = Pick<User, 'organizationId' | 'username' | 'displayName' | 'password' | 'roles'>;

const MAX_NAME_LENGTH = 100;
const USERNAME = /^[a-z0-9._-]{3,32}$/;

export function newUser(given: NewUser & Partial<User>): User {
  return {
    id: randomUUID(),
    version: 1,
    email: null,
    mustChangePassword: false,
    failedSignIns: 0,
    lockedUntil: 0,
    isActive: true,
    lastLoginAt: null,
    ...given,
  };
}

export function findUser(state: State, username: string): User | undefined {
  return state.users.where({ username: username.trim().toLowerCase() })[0];
}

/** A new username: well formed, and nobody's in any pharmacy. */
export function checkUsername(state: State, username: string, field = 'username'): void {
  if (!USERNAME.test(username)) {
    const values = { usernameMinLength: 3, usernameMaxLength: 32 };
    refuse('user.username_invalid', { field, values });
  }
  if (findUser(state, username)) refuse('duplicate', { field, detail: fieldMessage('theUsernameIsTaken') });
}

/** What colleagues call somebody. */
export function checkDisplayName(typed: string | undefined, field = 'displayName'): string {
  const name = optional(typed) ?? refuse('user.display_name_required', { field });
  if (name.length > MAX_NAME_LENGTH) {
    refuse('user.display_name_too_long', { field, values: { maxLength: MAX_NAME_LENGTH } });
  }
  return name;
}

/** A pharmacy always keeps an owner. */
export function changeUser(state: State, person: User, changes: Partial<User>): User {
  const changed = state.users.put({ ...person, ...changes, version: person.version + 1 });
  const isLastOwner =
    isOwner(state, person) && !ownRecords(state.users, person).some((other) => isOwner(state, other));
  return isLastOwner ? refuse('user.last_owner') : changed;
}
