import type { RoleGrant, StaffUser } from '@/features/staff/staffUser';

import { checkNewPassword, hashPassword } from './passwords';
import { holdsMoreAt, holdsMoreThan, isOwner, permissionsToGive } from './rights';
import { endSessionsOf } from './sessions';
import { checkDisplayName, checkUsername, newUser, type User } from './user';
import { ownRecord, ownRecords } from '../records/ownRecords';
import { isAllowed } from '../server/access';
import type { Api, Call } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { pageOf } from '../server/pageOf';
import { fieldMessage, refuse } from '../server/refuse';
import { requiredTexts } from '../server/requiredTexts';
import type { Service } from '../server/service';

/** The accounts of all who work in the pharmacy, and what each of them may do where. */
export function userRoutes({ get, post, put }: Api, service: Service): void {
  const { state, now } = service;
  const users = byId(state.users, 'not_found');

  get('/users', 'users.view', ({ user, query }) => {
    const staff = ownRecords(state.users, user);
    const shown = query.includeInactive === 'true' ? staff : staff.filter(({ isActive }) => isActive);
    return pageOf(shown, query, answer);
  });

  get('/users/:id', 'users.view', users, answer);

  post('/users', 'users.manage', async ({ user, body }) => {
    const given = requiredTexts(body, 'username', 'temporaryPassword');
    const password = await hashPassword(given.temporaryPassword);
    const username = given.username.trim().toLowerCase();
    checkUsername(state, username);
    const displayName = checkDisplayName((body as { displayName?: string }).displayName);
    checkNewPassword(given.temporaryPassword, username, 'temporaryPassword');
    const roles = checkGrants(user, body);
    const { organizationId } = user;
    return answer(
      state.users.put(
        newUser({ organizationId, username, displayName, password, roles, mustChangePassword: true }),
      ),
    );
  });

  put('/users/:id', 'users.manage', users, (person, call) => {
    checkScope(call, person);
    const { body } = call;
    const version = nextVersion(person, body);
    return answer(
      state.users.put({
        ...person,
        displayName: checkDisplayName((body as { displayName?: string }).displayName),
        version,
      }),
    );
  });

  put('/users/:id/roles', 'users.manage', users, (person, call) => {
    const { user, body } = call;
    if (person.id === user.id) refuse('user.cannot_modify_self');
    checkScope(call, person);
    return save(person, { roles: checkGrants(user, body) });
  });

  post('/users/:id/reset-password', 'users.manage', users, async ({ id, username }, call) => {
    const { temporaryPassword } = requiredTexts(call.body, 'temporaryPassword');
    checkNewPassword(temporaryPassword, username, 'temporaryPassword');
    const password = await hashPassword(temporaryPassword);
    const person = state.users.get(id) ?? refuse('not_found');
    checkScope(call, person);
    const changed = save(person, { password, mustChangePassword: true, failedSignIns: 0, lockedUntil: 0 });
    endSessionsOf(service, id);
    return changed;
  });

  post('/users/:id/activate', 'users.manage', users, (person, call) => {
    checkScope(call, person);
    return save(person, { isActive: true });
  });

  post('/users/:id/deactivate', 'users.manage', users, (person, call) => {
    if (person.id === call.user.id) refuse('user.cannot_modify_self');
    checkScope(call, person);
    const changed = save(person, { isActive: false });
    endSessionsOf(service, person.id);
    return changed;
  });

  function save(person: User, changes: Partial<User>): StaffUser {
    const changed = state.users.put({ ...person, ...changes, version: person.version + 1 });
    const isLastOwner =
      isOwner(state, person) && !ownRecords(state.users, person).some((other) => isOwner(state, other));
    if (isLastOwner) refuse('user.last_owner');
    return answer(changed);
  }

  /**
   * One manages oneself, and those who work only where one manages accounts. Whoever could reset the password of
   * somebody with more rights would have those rights.
   */
  function checkScope({ user, branchId }: Pick<Call, 'user' | 'branchId'>, person: User): void {
    const manages = (grant: User['roles'][number]) =>
      isAllowed(service, user, 'users.manage', grant.branchId ?? undefined);
    const isTheirs = person.id === user.id || person.roles.every(manages);
    if (isTheirs ? holdsMoreThan(state, person, user) : holdsMoreAt(state, person, user, branchId)) {
      const detail = fieldMessage('hasRightsThatYouDonT', { name: person.displayName });
      refuse('user.outside_scope', { detail });
    }
    if (!isTheirs) refuse('user.outside_scope');
  }

  function checkGrants(user: User, body: unknown): RoleGrant[] {
    const { roles = [] } = body as { roles?: RoleGrant[] };
    const grants = new Map(roles.map((grant) => [`${grant.roleId} ${grant.branchId}`, grant]));
    return [...grants.values()].map((grant) => checkGrant(user, grant));
  }

  function checkGrant(user: User, { roleId, branchId }: RoleGrant): RoleGrant {
    const role = ownRecord(state.roles, user, roleId) ?? refuse('user.role_not_found');
    const { name: roleName, systemKey, orgWideOnly, permissions } = role;
    if (systemKey === 'super_admin') refuse('user.role_reserved');
    if (branchId !== null) {
      if (!ownRecord(state.branches, user, branchId)) refuse('user.branch_not_found');
      if (orgWideOnly) refuse('role.org_wide_only', { values: { roleName } });
    }
    const place = branchId ?? undefined;
    if (!isAllowed(service, user, 'users.manage', place)) {
      const detail = place
        ? "You don't manage users at that branch."
        : 'Only organization-wide administrators can grant access to all branches.';
      refuse('user.assignment_outside_scope', { detail });
    }
    const own = permissionsToGive(state, user, place);
    if (permissions.some((permission) => !own.includes(permission))) {
      refuse('user.privilege_escalation', { values: { roleName } });
    }
    return { roleId, branchId };
  }

  function answer(person: User): StaffUser {
    const { id, username, displayName, isActive, mustChangePassword, lastLoginAt, version } = person;
    return {
      id,
      username,
      displayName,
      isActive,
      isLockedOut: person.lockedUntil > now(),
      mustChangePassword,
      lastLoginAt,
      version,
      roles: person.roles.map(({ roleId, branchId }) => ({
        roleId,
        roleName: state.roles.get(roleId)?.name ?? '',
        branchId,
        branchCode: state.branches.get(branchId ?? '')?.code ?? null,
      })),
    };
  }
}
