import { isSuperAdmin } from '@/features/staff/roles/role';
import type { RoleGrant } from '@/features/staff/staffUser';

import { holdsMoreAt, holdsMoreThan, permissionsAt, permissionsToGive } from './rights';
import type { User } from './user';
import { ownRecord } from '../records/ownRecords';
import type { State } from '../records/state';
import { fieldMessage, refuse } from '../server/refuse';

/**
 * One manages oneself, and those who work only where one manages accounts. Whoever could reset the password of
 * somebody with more rights would have those rights. One's own access stays as it is: `mayChangeAccess`.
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
