import type { Access } from '@/session/access';

import { isSuperAdmin, type Role } from './role';

/** A role that somebody is given, in one branch or, without one, in all of them. */
export interface RoleGrant {
  roleId: string;
  branchId: string | null;
}

export interface RoleAssignment extends RoleGrant {
  roleName: string;
  branchCode: string | null;
}

/** In place of a branch: the role holds everywhere. */
export const ALL_BRANCHES = 'all';

/** One role of an account, while it is chosen. */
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

/** Where whoever manages a branch alone gives roles, and whoever manages all of them. */
export function usualPlace({ branch, canOrgWide }: Pick<Access, 'branch' | 'canOrgWide'>): string {
  return canOrgWide('users.manage') ? ALL_BRANCHES : (branch?.branchId ?? ALL_BRANCHES);
}

export function fromAssignments(assignments: readonly RoleGrant[]): AssignmentRow[] {
  return assignments.map(({ roleId, branchId }) => newRow(roleId, branchId ?? ALL_BRANCHES));
}

/** Nobody makes a super admin, and whoever manages a branch alone gives no role for all. What is chosen stays. */
export function offeredRoles(roles: readonly Role[], chosenId: string | null, managesAll: boolean): Role[] {
  return roles.filter(
    (role) => role.id === chosenId || (!isSuperAdmin(role) && (managesAll || !role.orgWideOnly)),
  );
}

/** A role that only exists for the whole business holds everywhere. */
export function withRole(row: AssignmentRow, { id, orgWideOnly }: Role): AssignmentRow {
  return { ...row, roleId: id, branchId: orgWideOnly ? ALL_BRANCHES : row.branchId };
}

/** Each grant under a name of its own, so that what two people change about an account is put together. */
export function grantsByPlace(grants: readonly RoleGrant[]): Record<string, RoleGrant> {
  return Object.fromEntries(
    grants.map(({ roleId, branchId }) => [`${roleId} ${branchId}`, { roleId, branchId }]),
  );
}

/** What the server is told; a row without a role says nothing. */
export function toRequest(rows: readonly AssignmentRow[]): RoleGrant[] {
  return rows.flatMap(({ roleId, branchId }) =>
    roleId ? [{ roleId, branchId: branchId === ALL_BRANCHES ? null : branchId }] : [],
  );
}
