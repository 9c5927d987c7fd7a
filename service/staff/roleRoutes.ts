import { randomUUID } from 'node:crypto';

import type { Permission as PermissionAnswer, Role as RoleAnswer } from '@/features/staff/roles/role';
import { optional } from '@/format/typed';

import { PERMISSIONS, PLATFORM_PERMISSIONS, SYSTEM_ADMIN, type Permission } from './permissions';
import { discountLimitAt, isOwner, permissionsToGive } from './rights';
import type { Role } from './roles';
import type { User } from './user';
import { ownRecords } from '../records/ownRecords';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { checkName } from '../server/checkName';
import { nextVersion } from '../server/nextVersion';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

const MAX_NAME_LENGTH = 100;

/** What the pharmacy's roles allow. */
export function roleRoutes({ get, post, put }: Api, { state }: Service): void {
  const roles = byId(state.roles, 'role.not_found');

  get('/roles', 'users.view', ({ user }) => ownRecords(state.roles, user).map(answer));

  get('/roles/permissions', 'users.view', (): PermissionAnswer[] =>
    Object.entries(PERMISSIONS).map(([code, description]) => ({ code, description })),
  );

  post('/roles', everywhere('roles.manage'), ({ user, body }) =>
    answer(
      state.roles.put({
        id: randomUUID(),
        organizationId: user.organizationId,
        version: 1,
        systemKey: null,
        maxDiscountPercent: 0,
        orgWideOnly: false,
        ...checkRole(user, body as RoleAnswer),
      }),
    ),
  );

  put('/roles/:id', everywhere('roles.manage'), roles, (role, { user, body }) => {
    checkEditable(role);
    const version = nextVersion(role, body);
    return answer(state.roles.put({ ...role, ...checkRole(user, body as RoleAnswer, role), version }));
  });

  put('/roles/:id/discount-limit', everywhere('roles.manage'), roles, (role, { user, body }) => {
    checkEditable(role);
    const version = nextVersion(role, body);
    const { maxDiscountPercent } = body as RoleAnswer;
    const isPercent =
      typeof maxDiscountPercent === 'number' && /^\d+(\.\d{1,2})?$/.test(`${maxDiscountPercent}`);
    if (!isPercent || maxDiscountPercent > 100) {
      refuse('role.discount_limit_invalid', { field: 'maxDiscountPercent' });
    }
    // An owner can also give back what the owner's role has just lost.
    const own = isOwner(state, user) ? 100 : discountLimitAt(state, user);
    if (maxDiscountPercent > own) {
      const detail = `You can only set discount limits up to your own (${own}%).`;
      refuse('role.privilege_escalation', { field: 'maxDiscountPercent', detail });
    }
    return answer(state.roles.put({ ...role, maxDiscountPercent, version }));
  });

  function checkRole(user: User, given: RoleAnswer, role?: Role) {
    const name = checkName(given.name, 'role', MAX_NAME_LENGTH);
    if (role?.systemKey && name !== role.name) refuse('role.system_role_readonly', { field: 'name' });
    const isTaken = ownRecords(state.roles, user).some(
      (other) => other.id !== role?.id && other.name.toLowerCase() === name.toLowerCase(),
    );
    if (isTaken) refuse('role.name_taken', { field: 'name' });
    return {
      name,
      description: role?.systemKey ? role.description : optional(given.description),
      permissions: checkPermissions(user, given.permissions, role),
    };
  }

  function checkPermissions(user: User, given: readonly string[], role?: Role): Permission[] {
    const permissions = [...new Set(given)].map(knownPermission);
    const before = role?.permissions ?? [];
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
    // Without it nobody could give it back.
    const isLost = role?.systemKey === 'pharmacy_owner' && !permissions.includes('roles.manage');
    return isLost ? [...permissions, 'roles.manage'] : permissions;
  }
}

function answer({ organizationId: _, ...role }: Role): RoleAnswer {
  return role;
}

function checkEditable({ systemKey }: Role): void {
  if (systemKey === 'super_admin') refuse('role.super_admin_readonly');
}

function knownPermission(code: string): Permission {
  if (Object.hasOwn(PERMISSIONS, code)) return code as Permission;
  if (code === SYSTEM_ADMIN) return refuse('role.system_admin_reserved');
  if (Object.hasOwn(PLATFORM_PERMISSIONS, code)) return refuse('role.platform_permission_reserved');
  return refuse('role.permission_unknown', { values: { unknown: code } });
}
