import { randomUUID } from 'node:crypto';

import { isSuperAdmin } from '@/features/staff/roles/role';
import type { RoleGrant } from '@/features/staff/staffUser';
import { optional } from '@/format/typed';

import { holdsMoreAt, holdsMoreThan, isOwner, permissionsAt, permissionsToGive } from './rights';
import { ownRecord, ownRecords } from '../records/ownRecords';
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

/**
 * One manages oneself, and those who work only where one manages accounts. Whoever could reset the password of
 * somebody with more rights would have those rights.
 */
export function checkMayManage(
  state: State,
  { user, branchId }: { user: User; branchId: string | undefined },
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

/** Without a branch, in the whole business. */
function managesAccounts(state: State, user: User, branchId: string | null): boolean {
  return permissionsAt(state, user, branchId ?? undefined).includes('users.manage');
}

/** The roles that a request gives somebody: nobody gives what they don't have there. */
export function checkGrants(state: State, user: User, body: unknown): RoleGrant[] {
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

/** A pharmacy always keeps an owner. */
export function changeUser(state: State, person: User, changes: Partial<User>): User {
  const changed = state.users.put({ ...person, ...changes, version: person.version + 1 });
  const isLastOwner =
    isOwner(state, person) && !ownRecords(state.users, person).some((other) => isOwner(state, other));
  return isLastOwner ? refuse('user.last_owner') : changed;
}
