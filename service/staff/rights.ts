import type { MeRecord } from '@/session/access';

import { PERMISSIONS, type Permission } from './permissions';
import type { Role } from './role';
import type { User } from './user';
import type { State } from '../records/state';
import type { Branch } from '../setup/branch';

/** The user's roles that hold everywhere, and with a branch also those that hold only there. */
function rolesAt(state: State, user: User, branchId?: string): Role[] {
  if (!user.isActive) return [];
  const held = user.roles.filter((grant) => grant.branchId === null || grant.branchId === branchId);
  return state.roles.filter((role) => held.some((grant) => grant.roleId === role.id));
}

/** What the user may do in a branch; without one, what the user may do in the whole business. */
export function permissionsAt(state: State, user: User, branchId?: string): Permission[] {
  return [...new Set(rolesAt(state, user, branchId).flatMap((role) => role.permissions))];
}

/** What the user may let others do there: an owner everything, also what the owner's role has just lost. */
export function permissionsToGive(state: State, user: User, branchId?: string): Permission[] {
  return isOwner(state, user)
    ? (Object.keys(PERMISSIONS) as Permission[])
    : permissionsAt(state, user, branchId);
}

export function isOwner(state: State, user: User): boolean {
  return rolesAt(state, user).some(({ systemKey }) => systemKey === 'pharmacy_owner');
}

/** Whether somebody may do what the user may not, or may where the user may not. */
export function holdsMoreThan(state: State, other: User, user: User): boolean {
  return other.roles.some(({ branchId }) => holdsMoreAt(state, other, user, branchId ?? undefined));
}

/** The same in one branch; those who left as if they were back. */
export function holdsMoreAt(state: State, other: User, user: User, branchId?: string): boolean {
  const own = permissionsToGive(state, user, branchId);
  return permissionsAt(state, { ...other, isActive: true }, branchId).some(
    (permission) => !own.includes(permission),
  );
}

/** The largest discount that the user may give in a branch; without one, in the whole business. */
export function discountLimitAt(state: State, user: User, branchId?: string): number {
  return Math.max(0, ...rolesAt(state, user, branchId).map((role) => role.maxDiscountPercent));
}

/** Who the user is, and what they may do where, as the app asks for it. */
export function rightsOf(state: State, user: User): MeRecord {
  return {
    id: user.id,
    username: user.username,
    displayName: user.displayName,
    mustChangePassword: user.mustChangePassword,
    orgWidePermissions: permissionsAt(state, user),
    branches: branchesOf(state, user).map(({ id, name, code }) => ({
      branchId: id,
      name,
      code,
      permissions: permissionsAt(state, user, id),
      maxDiscountPercent: discountLimitAt(state, user, id),
    })),
  };
}

/** The branches in which the user has anything to do; in a closed one nobody has. */
export function branchesOf(state: State, user: User): Branch[] {
  return state.branches.filter(
    (branch) =>
      branch.isActive &&
      branch.organizationId === user.organizationId &&
      rolesAt(state, user, branch.id).length > 0,
  );
}
