import { randomBytes, randomUUID, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

import { isSuperAdmin } from '@/features/staff/roles/role';
import type { RoleGrant } from '@/features/staff/roles/roleAssignments';
import {
  isUsername,
  MAX_DISPLAY_NAME,
  mayChangeAccess,
  USERNAME_LENGTHS,
  usernameOf,
} from '@/features/staff/staffUser';
import { optional } from '@/format/typed';
import { MAX_PASSWORD_LENGTH, MIN_PASSWORD_LENGTH, passwordFault } from '@/session/password/newPassword';

import { holdsMoreAt, holdsMoreThan, isOwner, permissionsAt, permissionsToGive } from './rights';
import { endSessionsOf } from './sessions';
import { ownRecord, ownRecords } from '../records/records';
import type { State } from '../records/state';
import type { Call } from '../server/api';
import { requiredTexts } from '../server/checkTexts';
import { nextVersion } from '../server/nextVersion';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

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
  return state.users.where({ username: usernameOf(username) })[0];
}

/** Refuses a username that isn't well formed or that somebody has in any pharmacy. */
export function checkUsername(state: State, username: string, field = 'username'): void {
  if (!isUsername(username)) refuse('user.username_invalid', { field, values: USERNAME_LENGTHS });
  if (findUser(state, username)) refuse('duplicate', { field, detail: fieldMessage('theUsernameIsTaken') });
}

/**
 * The name by which colleagues know somebody, as a request gives it; refused when it is missing or too long.
 */
export function checkDisplayName(typed: string | undefined, field = 'displayName'): string {
  const name = optional(typed) ?? refuse('user.display_name_required', { field });
  if (name.length > MAX_DISPLAY_NAME) {
    refuse('user.display_name_too_long', { field, values: { maxLength: MAX_DISPLAY_NAME } });
  }
  return name;
}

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

/** A colleague who manages accounts, with what they ask for. */
type Manager = Pick<Call, 'user' | 'branchId' | 'body'>;

/** Gives somebody an account, with a password that they change at once. */
export async function addUser(state: State, by: User, body: unknown): Promise<User> {
  const given = requiredTexts(body, 'username', 'temporaryPassword');
  const password = await hashPassword(given.temporaryPassword);
  const username = usernameOf(given.username);
  checkUsername(state, username);
  const displayName = checkDisplayName((body as { displayName?: string }).displayName);
  checkNewPassword(given.temporaryPassword, username, 'temporaryPassword');
  const roles = checkGrants(state, by, body);
  const { organizationId } = by;
  return state.users.put(
    newUser({ organizationId, username, displayName, password, roles, mustChangePassword: true }),
  );
}

/** Gives somebody another temporary password, which also unlocks the account; they are signed out everywhere. */
export async function resetPassword(service: Service, call: Manager, { id, username }: User): Promise<User> {
  const { state } = service;
  const { temporaryPassword } = requiredTexts(call.body, 'temporaryPassword');
  checkNewPassword(temporaryPassword, username, 'temporaryPassword');
  const password = await hashPassword(temporaryPassword);
  const person = state.users.get(id) ?? refuse('not_found');
  checkMayManage(state, call, person);
  const changed = changeUser(state, person, {
    password,
    mustChangePassword: true,
    failedSignIns: 0,
    lockedUntil: 0,
  });
  endSessionsOf(service, id);
  return changed;
}

export function renameUser(state: State, call: Manager, person: User): User {
  checkMayManage(state, call, person);
  const version = nextVersion(person, call.body);
  const displayName = checkDisplayName((call.body as { displayName?: string }).displayName);
  return state.users.put({ ...person, displayName, version });
}

export function changeRoles(state: State, call: Manager, person: User): User {
  checkMayChangeAccess(state, call, person);
  return changeUser(state, person, { roles: checkGrants(state, call.user, call.body) });
}

export function activateUser(state: State, call: Manager, person: User): User {
  checkMayManage(state, call, person);
  return changeUser(state, person, { isActive: true });
}

/** Locks somebody's account; they are signed out at once on every device. */
export function deactivateUser(service: Service, call: Manager, person: User): User {
  checkMayChangeAccess(service.state, call, person);
  const changed = changeUser(service.state, person, { isActive: false });
  endSessionsOf(service, person.id);
  return changed;
}

/** A pharmacy always keeps an owner. */
function changeUser(state: State, person: User, changes: Partial<User>): User {
  const changed = state.users.put({ ...person, ...changes, version: person.version + 1 });
  const isLastOwner =
    isOwner(state, person) && !ownRecords(state.users, person).some((other) => isOwner(state, other));
  return isLastOwner ? refuse('user.last_owner') : changed;
}

/**
 * One manages oneself, and those who work only where one manages accounts. Whoever could reset the password of
 * somebody with more rights would have those rights.
 */
function checkMayManage(
  state: State,
  { user, branchId }: Pick<Call, 'user' | 'branchId'>,
  person: User,
): void {
  const isTheirs =
    person.id === user.id || person.roles.every((grant) => managesAccounts(state, user, grant.branchId));
  if (isTheirs ? holdsMoreThan(state, person, user) : holdsMoreAt(state, person, user, branchId)) {
    const detail = fieldMessage('hasRightsThatYouDonT', { name: person.displayName });
    refuse('user.outside_scope', { detail });
  }
  if (!isTheirs) refuse('user.outside_scope');
}

/**
 * Refuses to change the roles of an account or to close it when the caller may not manage it, or when it is their
 * own.
 */
function checkMayChangeAccess(state: State, call: Pick<Call, 'user' | 'branchId'>, person: User): void {
  if (!mayChangeAccess(person, call.user.id)) refuse('user.cannot_modify_self');
  checkMayManage(state, call, person);
}

/** Whether the user manages accounts in a branch or, without one, in the whole business. */
function managesAccounts(state: State, user: User, branchId: string | null): boolean {
  return permissionsAt(state, user, branchId ?? undefined).includes('users.manage');
}

/** The roles that a request gives somebody: nobody gives what they don't have there. */
function checkGrants(state: State, user: User, body: unknown): RoleGrant[] {
  const { roles = [] } = body as { roles?: RoleGrant[] };
  const grants = new Map(roles.map((grant) => [`${grant.roleId} ${grant.branchId}`, grant]));
  return [...grants.values()].map((grant) => checkGrant(state, user, grant));
}

function checkGrant(state: State, user: User, { roleId, branchId }: RoleGrant): RoleGrant {
  const role = ownRecord(state.roles, user, roleId) ?? refuse('user.role_not_found');
  const { name: roleName, orgWideOnly, permissions } = role;
  if (isSuperAdmin(role)) refuse('user.role_reserved');
  if (branchId !== null) {
    if (!ownRecord(state.branches, user, branchId)) refuse('user.branch_not_found');
    if (orgWideOnly) refuse('role.org_wide_only', { values: { roleName } });
  }
  if (!managesAccounts(state, user, branchId)) {
    const detail = branchId
      ? "You don't manage users at that branch."
      : 'Only organization-wide administrators can grant access to all branches.';
    refuse('user.assignment_outside_scope', { detail });
  }
  const own = permissionsToGive(state, user, branchId ?? undefined);
  if (permissions.some((permission) => !own.includes(permission))) {
    refuse('user.privilege_escalation', { values: { roleName } });
  }
  return { roleId, branchId };
}
