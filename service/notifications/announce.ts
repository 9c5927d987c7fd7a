import { randomUUID } from 'node:crypto';

import type { HubEvent } from '@/live/useNotifications';
import type { InboxItem } from '@/notifications/inbox';

import type { Service } from '../server/service';
import { branchesOf, permissionsAt, type Permission } from '../staff/rights';
import type { User } from '../staff/user';

/** Events that somebody has to act on also wait in the inbox of those who may. */
const ACTED_ON_BY: Partial<Record<string, Permission>> = {
  'adjustment.submitted': 'inventory.adjust.approve',
  'platform.retention_alert': 'platform.retention.run',
};

/** A notification in one person's inbox. */
export interface KeptItem extends InboxItem {
  userId: string;
}

/** Tells the devices of all who work in the event's branch, and the inboxes of those who can act on it. */
export function announce({ state, hub, now, afterwards }: Service, event: HubEvent): void {
  const permission = ACTED_ON_BY[event.type];
  const canAct = (user: User) =>
    permission !== undefined && permissionsAt(state, user, event.branchId).includes(permission);
  const hears = (user: User) =>
    event.branchId ? branchesOf(state, user).some(({ id }) => id === event.branchId) : canAct(user);

  const listeners = state.users.filter(hears);
  const occurredAt = new Date(now()).toISOString();
  for (const { id: userId } of listeners.filter(canAct)) {
    state.inbox.put({ ...event, id: randomUUID(), userId, read: false, occurredAt });
  }
  const sessions = state.sessions.filter(
    ({ userId, endedForSafety }) => !endedForSafety && listeners.some(({ id }) => id === userId),
  );
  const sessionIds = sessions.map(({ id }) => id);
  afterwards(() => hub.tell(event, sessionIds));
}
