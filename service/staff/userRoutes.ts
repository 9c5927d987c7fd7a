import type { User as UserAnswer } from '@/features/staff/user';

import { endSessionsOf } from './sessions';
import {
  addUser,
  changeUser,
  checkDisplayName,
  checkGrants,
  checkMayChangeAccess,
  checkMayManage,
  resetPassword,
  type User,
} from './user';
import { ownRecords } from '../records/records';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { pageOf } from '../server/pageOf';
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

  post('/users', 'users.manage', async ({ user, body }) => answer(await addUser(state, user, body)));

  put('/users/:id', 'users.manage', users, (person, call) => {
    checkMayManage(state, call, person);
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
    checkMayChangeAccess(state, call, person);
    return answer(changeUser(state, person, { roles: checkGrants(state, call.user, call.body) }));
  });

  post('/users/:id/reset-password', 'users.manage', users, async (person, call) =>
    answer(await resetPassword(service, call, person)),
  );

  post('/users/:id/activate', 'users.manage', users, (person, call) => {
    checkMayManage(state, call, person);
    return answer(changeUser(state, person, { isActive: true }));
  });

  post('/users/:id/deactivate', 'users.manage', users, (person, call) => {
    checkMayChangeAccess(state, call, person);
    const changed = changeUser(state, person, { isActive: false });
    endSessionsOf(service, person.id);
    return answer(changed);
  });

  function answer(person: User): UserAnswer {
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
