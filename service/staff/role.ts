/*
 * Makes and changes the roles of an organization under the rules for names, permissions and
 * discounts. Nothing is stored here: each exported function returns a complete Role, and the
 * caller puts it into the state. Making and editing a role share one check of name, description
 * and permissions, while the discount limit has a path of its own. Broken rules end in refuse,
 * which doesn't return, so a Role comes back only if all its checks passed.
 */
import { randomUUID } from 'node:crypto';

import {
  fixedPermissions,
  isSuperAdmin,
  MAX_DISCOUNT_PERCENT,
  MAX_ROLE_NAME,
  type Role as RoleAnswer,
} from '@/features/staff/roles/role';
import { optional } from '@/format/typed';

import {
  discountLimitAt,
  isOwner,
  PERMISSIONS,
  permissionsToGive,
  PLATFORM_PERMISSIONS,
  SYSTEM_ADMIN,
  type Permission,
} from './rights';
import type { User } from './user';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { nextVersion } from '../server/nextVersion';
import { refuse } from '../server/refuse';

export interface Role {
  id: string;
  organizationId: string;
  /**
   * Starts at 1; each change takes the next one from nextVersion, which also gets to see the
   * request's body.
   */
  version: number;
  /** Null for a role that the pharmacy made itself. */
  systemKey: string | null;
  name: string;
  description: string | null;
  permissions: Permission[];
  /**
   * From 0 to MAX_DISCOUNT_PERCENT, with at most two decimals. Only withDiscountLimit changes it.
   */
  maxDiscountPercent: number;
  orgWideOnly: boolean;
}

/** Makes a role. It allows no discount until a limit is set. */
export function newRole(state: State, user: User, body: unknown): Role {
  return {
    id: randomUUID(),
    organizationId: user.organizationId,
    version: 1,
    systemKey: null,
    maxDiscountPercent: 0,
    orgWideOnly: false,
    ...checkRole(state, user, body as RoleAnswer),
  };
}

/**
 * The order of the spreads matters: the checked name, description and permissions replace the
 * stored ones, and the version comes last. Everything else, such as the organization and the
 * discount limit, is kept from the stored role, whatever the body says.
 */
export function changedRole(state: State, user: User, role: Role, body: unknown): Role {
  return { ...role, ...checkRole(state, user, body as RoleAnswer, role), version: nextVersion(role, body) };
}

export function withDiscountLimit(state: State, user: User, role: Role, body: unknown): Role {
  const { maxDiscountPercent: percent } = body as { maxDiscountPercent: unknown };
  const maxDiscountPercent = checkDiscountLimit(state, user, percent, role);
  return { ...role, maxDiscountPercent, version: nextVersion(role, body) };
}

/** What is said about a role, as it is kept. */
function checkRole(state: State, user: User, given: RoleAnswer, role?: Role) {
  if (role) checkEditable(role);
  const name = checkName(given.name, 'role', MAX_ROLE_NAME);
  // An edit sends the name along even if only permissions change, so a system role accepts its own
  // name and refuses a different one.
  if (role?.systemKey && name !== role.name) refuse('role.system_role_readonly', { field: 'name' });
  // Case doesn't count: "Cashier" and "cashier" are the same name. An edited role skips itself, so
  // it can keep its name or change only its case.
  const isTaken = ownRecords(state.roles, user).some(
    (other) => other.id !== role?.id && other.name.toLowerCase() === name.toLowerCase(),
  );
  if (isTaken) refuse('role.name_taken', { field: 'name' });
  return {
    name,
    description: role?.systemKey ? role.description : optional(given.description),
    permissions: checkPermissions(state, user, given.permissions, role),
  };
}

/** Nobody gives a role, or takes from it, what they may not do themselves. */
function checkPermissions(state: State, user: User, given: readonly string[], role?: Role): Permission[] {
  const permissions = [...new Set(given)].map(knownPermission);
  const before = role?.permissions ?? [];
  // What was added, then what was removed. From [a, b] to [b, c] this is [c, a]; b stays as it
  // was, so the user needn't hold it.
  const changed = [
    ...permissions.filter((permission) => !before.includes(permission)),
    ...before.filter((permission) => !permissions.includes(permission)),
  ];
  const own = permissionsToGive(state, user);
  const missing = changed.find((permission) => !own.includes(permission));
  if (missing) {
    const detail = `You can't grant or remove '${missing}' because you don't hold it for all branches.`;
    refuse('role.privilege_escalation', { detail });
  }
  // The fixed permissions join after the check, so the role keeps them even if the request left
  // them out.
  return [...new Set([...permissions, ...fixedPermissions(role ?? null)])];
}

/** Nobody allows a role a larger discount than they may give themselves. */
function checkDiscountLimit(state: State, user: User, percent: unknown, role: Role): number {
  checkEditable(role);
  const field = 'maxDiscountPercent';
  // Tests the number as it is written, which avoids rounding: 12.5 passes, while 12.345, -1, NaN
  // and the text "12" don't.
  const isPercent = typeof percent === 'number' && /^\d+(\.\d{1,2})?$/.test(`${percent}`);
  if (!isPercent || percent > MAX_DISCOUNT_PERCENT) return refuse('role.discount_limit_invalid', { field });
  // An owner can also give back what the owner's role has just lost.
  const own = isOwner(state, user) ? MAX_DISCOUNT_PERCENT : discountLimitAt(state, user);
  if (percent > own) {
    const detail = `You can only set discount limits up to your own (${own}%).`;
    refuse('role.privilege_escalation', { field, detail });
  }
  return percent;
}

function checkEditable(role: Role): void {
  if (isSuperAdmin(role)) refuse('role.super_admin_readonly');
}

function knownPermission(code: string): Permission {
  // Looks at own keys only, so an inherited name such as "toString" counts as unknown.
  if (Object.hasOwn(PERMISSIONS, code)) return code as Permission;
  if (code === SYSTEM_ADMIN) return refuse('role.system_admin_reserved');
  if (Object.hasOwn(PLATFORM_PERMISSIONS, code)) return refuse('role.platform_permission_reserved');
  return refuse('role.permission_unknown', { values: { unknown: code } });
}
