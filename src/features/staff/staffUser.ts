import type { ApiClient } from '@/api/createApiClient';
import { statusTable } from '@/components/display/statusTexts';
import type { PagedResult } from '@/components/lists/pagePaths';
import { fetchBranches } from '@/features/setup/branches/branch';
import { message, type Message } from '@/i18n/message';

import { fetchRoles } from './roles/role';
import type { RoleAssignment, RoleGrant } from './roles/roleAssignments';

/** The account with which somebody signs in. */
export interface StaffUser {
  id: string;
  username: string;
  displayName: string;
  /** False once the person has left. */
  isActive: boolean;
  /** After too many wrong passwords; a new one unlocks the account. */
  isLockedOut: boolean;
  /** The password is still the temporary one. */
  mustChangePassword: boolean;
  lastLoginAt: string | null;
  roles: readonly RoleAssignment[];
  /** Goes back to the server with a new name. */
  version: number;
}

type AccountStatus = 'deactivated' | 'lockedOut' | 'mustSetPassword';

export const ACCOUNT_STATUS = statusTable<AccountStatus>({
  deactivated: {
    label: 'users.list.status.deactivated',
    tone: 'neutral',
    icon: 'account-off-outline',
    variant: 'outline',
  },
  lockedOut: {
    label: 'users.list.status.lockedOut',
    tone: 'error',
    icon: 'account-lock-outline',
    variant: 'solid',
  },
  mustSetPassword: { label: 'users.list.status.mustSetPassword', tone: 'warning', icon: 'lock-reset' },
});

/** What needs to be said about an account; null when its owner can simply sign in. */
export function userStatus(user: StaffUser): AccountStatus | null {
  if (!user.isActive) return 'deactivated';
  if (user.isLockedOut) return 'lockedOut';
  return user.mustChangePassword ? 'mustSetPassword' : null;
}

/** The colour of the ring around a person's avatar; undefined for none. */
export function statusRing(user: StaffUser): string | undefined {
  const status = userStatus(user);
  if (!status) return undefined;
  return status === 'deactivated' ? 'neutral' : 'warning';
}

function needsAttention(user: StaffUser): boolean {
  return user.isActive && (user.isLockedOut || user.mustChangePassword);
}

/** Whether the user may change the roles of an account or close it: not those of their own. */
export function mayChangeAccess({ id }: Pick<StaffUser, 'id'>, userId: string | undefined): boolean {
  return id !== userId;
}

/** By name, as a phone book in the device's language. */
function byName(a: StaffUser, b: StaffUser): number {
  return a.displayName.localeCompare(b.displayName);
}

export interface TeamCounts {
  /** Accounts that need no attention. */
  active: number;
  attention: number;
  deactivated: number;
  total: number;
}

export function teamCounts(users: readonly StaffUser[]): TeamCounts {
  const attention = users.filter(needsAttention).length;
  const deactivated = users.filter(({ isActive }) => !isActive).length;
  const total = users.length;
  return { active: total - attention - deactivated, attention, deactivated, total };
}

export const USER_FILTERS = ['all', 'active', 'attention', 'deactivated'] as const;

export type UserFilter = (typeof USER_FILTERS)[number];

/** The accounts that match a search, grouped by their state. */
export function findStaff(users: readonly StaffUser[], typed: string) {
  const query = typed.trim().toLowerCase();
  const matches = users
    .filter(({ displayName, username }) =>
      [displayName, username].some((text) => text.toLowerCase().includes(query)),
    )
    .sort(byName);
  const attention = matches.filter(needsAttention);
  const active = matches.filter((user) => user.isActive && !needsAttention(user));
  const deactivated = matches.filter(({ isActive }) => !isActive);
  return {
    isSearch: query !== '',
    counts: teamCounts(matches),
    /** What the list shows; those who left have a place of their own under "all". */
    all: [...attention, ...active],
    attention,
    active,
    deactivated,
  };
}

export type FoundStaff = ReturnType<typeof findStaff>;

/** A new account as it is typed, without its roles. */
export interface UserFields {
  username: string;
  displayName: string;
  temporaryPassword: string;
}

interface NewUser extends UserFields {
  roles: readonly RoleGrant[];
}

export const BLANK_USER: UserFields = { username: '', displayName: '', temporaryPassword: '' };

export const MAX_DISPLAY_NAME = 100;
export const USERNAME_LENGTHS = { usernameMinLength: 3, usernameMaxLength: 32 };

const USERNAME = /^[a-z0-9._-]{3,32}$/;

export function isUsername(username: string): boolean {
  return USERNAME.test(username);
}

/** A typed username as it is kept: without capitals, which nobody remembers. */
export function usernameOf(typed: string): string {
  return typed.trim().toLowerCase();
}

/** The first thing that is missing before a new user can be added. */
export function missingIn({ username, temporaryPassword }: UserFields, roles: readonly RoleGrant[]): Message {
  if (!usernameOf(username)) return message('users.form.needUsername');
  if (!temporaryPassword) return message('users.form.needPassword');
  return roles.length === 0 ? message('users.form.needRole') : null;
}

export function fetchStaff(api: ApiClient): Promise<PagedResult<StaffUser>> {
  return api.get('/api/v1/users?includeInactive=true&pageSize=100');
}

export function fetchUser(api: ApiClient, id: string): Promise<StaffUser> {
  return api.get(`/api/v1/users/${id}`);
}

/** Loads the roles that somebody can be given, and the branches in which they can hold. */
export async function loadChoices(api: ApiClient) {
  const [roles, branches] = await Promise.all([fetchRoles(api), fetchBranches(api)]);
  return { roles, branches: branches.filter(({ isActive }) => isActive) };
}

export function addUser(api: ApiClient, user: NewUser, idempotencyKey: string): Promise<StaffUser> {
  return api.post('/api/v1/users', user, { idempotencyKey });
}

export function renameUser(api: ApiClient, { id, version }: StaffUser, displayName: string): Promise<true> {
  return api.send('PUT', `/api/v1/users/${id}`, { displayName, version });
}

export function saveUserRoles(api: ApiClient, { id }: StaffUser, roles: readonly RoleGrant[]): Promise<true> {
  return api.send('PUT', `/api/v1/users/${id}/roles`, { roles });
}

/** Gives somebody a new temporary password. This unlocks the account, and signs the person out everywhere. */
export function resetPassword(api: ApiClient, { id }: StaffUser, temporaryPassword: string): Promise<true> {
  return api.send('POST', `/api/v1/users/${id}/reset-password`, { temporaryPassword });
}

export function setUserActive(
  api: ApiClient,
  { id }: StaffUser,
  isActive: boolean,
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', `/api/v1/users/${id}/${isActive ? 'activate' : 'deactivate'}`, undefined, {
    idempotencyKey,
  });
}
