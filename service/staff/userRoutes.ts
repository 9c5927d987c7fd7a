/*
 * Connects the account requests to the functions that check and change users, and turns each
 * resulting record into the answer that clients see. Routes with an id pass `users`, which finds
 * the person before the handler runs; the handler then hands the person and the call on, and the
 * finer checks on branch and rights happen there.
 */
import type { StaffUser as UserAnswer } from '@/features/staff/staffUser';

import {
  activateUser,
  addUser,
  changeRoles,
  deactivateUser,
  renameUser,
  resetPassword,
  type User,
} from './user';
import { ownRecords } from '../records/records';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';

/** The accounts of all who work in the pharmacy, and what each of them may do where. */
export function userRoutes({ get, post, put }: Api, service: Service): void {
  const { state, now } = service;
  const users = byId(state.users, 'not_found');

  get('/users', 'users.view', ({ user, query }) => {
    const staff = ownRecords(state.users, user);
    // Only the exact text `true` brings in those who have left; any other value counts as no.
    const shown = query.includeInactive === 'true' ? staff : staff.filter(({ isActive }) => isActive);
    return pageOf(shown, query, answer);
  });

  get('/users/:id', 'users.view', users, answer);

  post('/users', 'users.manage', async ({ user, body }) => answer(await addUser(state, user, body)));

  put('/users/:id', 'users.manage', users, (person, call) => answer(renameUser(state, call, person)));

  put('/users/:id/roles', 'users.manage', users, (person, call) => answer(changeRoles(state, call, person)));

  post('/users/:id/reset-password', 'users.manage', users, async (person, call) =>
    answer(await resetPassword(service, call, person)),
  );

  post('/users/:id/activate', 'users.manage', users, (person, call) =>
    answer(activateUser(state, call, person)),
  );

  post('/users/:id/deactivate', 'users.manage', users, (person, call) =>
    answer(deactivateUser(service, call, person)),
  );

  // Names each field it gives out, so the password hash, the e-mail address and the failed
  // sign-ins stay inside. isLockedOut is worked out at the moment of answering, so a lock that has
  // run out shows as false without any write.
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
