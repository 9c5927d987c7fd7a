import type { Access } from '@/session/access';

import { isSuperAdmin, type Role } from './role';

/** A role that somebody has in one branch, or without a branch in all of them. */
export interface RoleGrant {
  roleId: string;
  branchId: string | null;
}

export interface RoleAssignment extends RoleGrant {
  roleName: string;
  branchCode: string | null;
}

/** The choice "all branches" for a role. */
export const ALL_BRANCHES = 'all';

/** One row of the editor for somebody's roles. */
export interface AssignmentRow {
  /** Tells the rows apart on screen. */
  key: number;
  roleId: string | null;
  /** A branch or `ALL_BRANCHES`. */
  branchId: string;
}

let lastKey = 0;

export function newRow(roleId: string | null = null, branchId = ALL_BRANCHES): AssignmentRow {
  lastKey += 1;
  return { key: lastKey, roleId, branchId };
}

/** The branch with which a new row begins: "all" for users who manage all branches, else their own. */
export function usualPlace({ branch, canOrgWide }: Pick<Access, 'branch' | 'canOrgWide'>): string {
  return canOrgWide('users.manage') ? ALL_BRANCHES : (branch?.branchId ?? ALL_BRANCHES);
}

export function fromAssignments(assignments: readonly RoleGrant[]): AssignmentRow[] {
  return assignments.map(({ roleId, branchId }) => newRow(roleId, branchId ?? ALL_BRANCHES));
}

/**
 * The roles that the user can give. Nobody can give the Super Admin's; who manages a branch alone can't give
 * roles for all. The chosen one stays in the list.
 */
export function offeredRoles(roles: readonly Role[], chosenId: string | null, managesAll: boolean): Role[] {
  return roles.filter(
    (role) => role.id === chosenId || (!isSuperAdmin(role) && (managesAll || !role.orgWideOnly)),
  );
}

/** Puts a role on a row. One that exists only for the whole business gets all branches. */
export function withRole(row: AssignmentRow, { id, orgWideOnly }: Role): AssignmentRow {
  return { ...row, roleId: id, branchId: orgWideOnly ? ALL_BRANCHES : row.branchId };
}

/** Grants by a key of their own, so that the changes of two people can be merged. */
export function grantsByPlace(grants: readonly RoleGrant[]): Record<string, RoleGrant> {
  return Object.fromEntries(
    grants.map(({ roleId, branchId }) => [`${roleId} ${branchId}`, { roleId, branchId }]),
  );
}

/** The chosen roles as the server takes them; rows without a role are left out. */
export function toRequest(rows: readonly AssignmentRow[]): RoleGrant[] {
  return rows.flatMap(({ roleId, branchId }) =>
    roleId ? [{ roleId, branchId: branchId === ALL_BRANCHES ? null : branchId }] : [],
  );
}
