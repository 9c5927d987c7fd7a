import type { FastifyRequest } from 'fastify';

import { bearerToken } from './hub';
import { refuse } from './refuse';
import type { Service } from './service';
import type { Branch } from '../setup/branch';
import { branchesOf, permissionsAt, type Permission } from '../staff/rights';
import { sessionOf, type Session } from '../staff/sessions';
import type { User } from '../staff/user';

/**
 * Who may call a route: whoever is signed in, also with a temporary password (`ownAccount`) or only with one
 * of their own (`signedIn`); or who holds a permission, or one of several, in the branch that it is about.
 */
export type Access = 'ownAccount' | 'signedIn' | Permission | Permission[] | Everywhere;

interface Everywhere {
  everywhere: Permission;
  /** Nothing is done at the branch that a request names, so it may be a closed one. */
  atNoBranch: boolean;
}

/** The right to do something for the whole business: the permission has to hold in all branches. */
export function everywhere(permission: Permission, { atNoBranch = false } = {}): Access {
  return { everywhere: permission, atNoBranch };
}

export interface Caller {
  user: User;
  session: Session;
  /** The branch that the request names itself. */
  named: Branch | undefined;
  /** The branch selected in the app. */
  selected: Branch | undefined;
}

/** The session in which a request is sent; without one it is refused. */
export function checkSession(service: Service, request: FastifyRequest): Session {
  return sessionOf(service, bearerToken(request)) ?? refuse('auth.unauthenticated');
}

export function callerOf(service: Service, request: FastifyRequest, who: Access): Caller {
  const { state } = service;
  const session = checkSession(service, request);
  const user = state.users.get(session.userId) ?? refuse('auth.unauthenticated');
  const atNoBranch = { user, session, named: undefined, selected: undefined };
  if (who === 'ownAccount') return atNoBranch;
  if (user.mustChangePassword) refuse('auth.password_change_required');
  if (typeof who === 'object' && 'everywhere' in who && who.atNoBranch) return atNoBranch;

  const branchOf = (id: unknown): Branch | undefined => {
    if (!id) return undefined;
    if (!state.branches.get(String(id))) refuse('auth.branch_header_invalid');
    return branchesOf(state, user).find((branch) => branch.id === id) ?? refuse('auth.branch_unavailable');
  };
  const [inBody, inQuery] = [request.body, request.query].map(
    (part) => (part as { branchId?: unknown } | null)?.branchId,
  );
  const named = branchOf(inBody || inQuery);
  return { user, session, named, selected: named ?? branchOf(request.headers['x-branch-id']) };
}

/** Whether the user may do this in a branch; without `branchId`, in the whole business. */
export function isAllowed({ state }: Service, user: User, who: Access, branchId?: string): boolean {
  if (who === 'ownAccount' || who === 'signedIn') return true;
  const isForAll = typeof who === 'object' && 'everywhere' in who;
  const wanted = isForAll ? [who.everywhere] : [who].flat();
  const held = permissionsAt(state, user, isForAll ? undefined : branchId);
  return wanted.some((permission) => held.includes(permission));
}

/**
 * The branch in which the caller may change a record. Moving the record to another branch, which the request
 * then names, needs the right there too.
 */
export function branchToActIn(
  service: Service,
  { user, named }: Pick<Caller, 'user' | 'named'>,
  who: Access,
  places: readonly (Branch | undefined)[],
): Branch | undefined {
  const isTheirs = (branch: Branch | undefined) => isAllowed(service, user, who, branch?.id);
  const place = places.find(isTheirs);
  if (!places.some(isTheirs) || !isTheirs(named ?? place)) refuse('auth.permission_denied');
  return place;
}
