/*
 * Lets users list, make and change the roles of their organization over the API. The rules for a
 * role are checked before state.roles.put runs, so a refused request stores nothing. What put
 * returns goes out through answer.
 */
import type { Permission as PermissionAnswer, Role as RoleAnswer } from '@/features/staff/roles/role';

import { PERMISSIONS } from './rights';
import { changedRole, newRole, withDiscountLimit, type Role } from './role';
import { ownRecords } from '../records/records';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';

/** What the pharmacy's roles allow. */
export function roleRoutes({ get, post, put }: Api, { state }: Service): void {
  const roles = byId(state.roles, 'role.not_found');

  get('/roles', 'users.view', ({ user }) => ownRecords(state.roles, user).map(answer));

  // Turns the table into a list: an entry { code: text } becomes { code, description: text }.
  get('/roles/permissions', 'users.view', (): PermissionAnswer[] =>
    Object.entries(PERMISSIONS).map(([code, description]) => ({ code, description })),
  );

  post('/roles', everywhere('roles.manage'), ({ user, body }) =>
    answer(state.roles.put(newRole(state, user, body))),
  );

  put('/roles/:id', everywhere('roles.manage'), roles, (role, { user, body }) =>
    answer(state.roles.put(changedRole(state, user, role, body))),
  );

  put('/roles/:id/discount-limit', everywhere('roles.manage'), roles, (role, { user, body }) =>
    answer(state.roles.put(withDiscountLimit(state, user, role, body))),
  );
}

/**
 * Leaves out organizationId and sends the rest as it is, so a field added to Role also reaches the
 * client.
 */
function answer({ organizationId: _, ...role }: Role): RoleAnswer {
  return role;
}
