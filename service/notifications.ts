/*
 * Keeps one shared inbox in the state, which announce fills and the routes read and mark. An
 * announced event goes two ways: as a stored item to each listener who can act on it, and over the
 * hub to the listeners' sessions. The routes narrow the inbox to the signed-in user before they
 * count, page or change anything.
 */
import { randomUUID } from 'node:crypto';

import type { Api } from './api';
import { pageOf } from './pageOf';
import type { Permission } from './permissions';
import { refuse } from './refuse';
import { branchesOf, permissionsAt } from './rights';
import type { Service } from './service';
import type { InboxItem, LiveEvent, User } from './state';

/** Events that somebody has to act on also wait in the inbox of those who may. */
const ACTED_ON_BY: Partial<Record<string, Permission>> = {
  'adjustment.submitted': 'inventory.adjust.approve',
  'platform.retention_alert': 'platform.retention.run',
};

export function notificationRoutes({ get, post }: Api, { state }: Service): void {
  const inboxOf = (user: User) => state.inbox.filter((item) => item.userId === user.id);
  const unreadOf = (user: User) => inboxOf(user).filter((item) => !item.read);

  get('/notifications', 'signedIn', ({ user, query }) => pageOf(inboxOf(user).reverse(), query));

  get('/notifications/unread-count', 'signedIn', ({ user }) => ({ count: unreadOf(user).length }));

  const markRead = ({ id }: InboxItem) => state.inbox.change(id, { read: true });

  post('/notifications/read-all', 'signedIn', ({ user }) => unreadOf(user).forEach(markRead));

  // Searching only the user's own items means that somebody else's id is refused just like an
  // unknown one.
  post('/notifications/:id/read', 'signedIn', ({ user, params }) =>
    markRead(inboxOf(user).find((item) => item.id === params.id) ?? refuse('notification.not_found')),
  );
}

/** Tells the devices of all who work in the event's branch, and the inboxes of those who can act on it. */
export function announce({ state, hub, now }: Service, event: LiveEvent): void {
  const permission = ACTED_ON_BY[event.type];
  const canAct = (user: User) =>
    permission !== undefined && permissionsAt(state, user, event.branchId).includes(permission);
  // An event without a branch is heard only by those who can act on it; if its type isn't in
  // ACTED_ON_BY either, nobody hears it.
  const hears = (user: User) =>
    event.branchId ? branchesOf(state, user).some(({ id }) => id === event.branchId) : canAct(user);

  const listeners = state.users.filter(hears);
  const occurredAt = new Date(now()).toISOString();
  for (const { id: userId } of listeners.filter(canAct)) {
    // Each person gets an item with an id of its own, so reading it leaves the others' unread. The
    // fields after the spread win over fields of the same name in the event.
    state.inbox.put({ ...event, id: randomUUID(), userId, read: false, occurredAt });
  }
  const sessions = state.sessions.filter(
    ({ userId, endedForSafety }) => !endedForSafety && listeners.some(({ id }) => id === userId),
  );
  hub.tell(
    event,
    sessions.map(({ id }) => id),
  );
}
