/*
 * Lets signed-in users page through their inbox, count what is unread and mark items read. Each
 * route starts from inboxOf, so a user's requests reach only items with that user's id.
 */
import { latestFirst, type InboxPage } from '@/notifications/inbox';

import type { KeptItem } from './announce';
import type { Api } from '../server/api';
import { pageOf } from '../server/pageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { User } from '../staff/user';

export function inboxRoutes({ get, post }: Api, { state }: Service): void {
  const inboxOf = (user: User) => state.inbox.where({ userId: user.id });
  const unreadOf = (user: User) => inboxOf(user).filter((item) => !item.read);

  // The sort is stable, so the reversal before it decides between items that latestFirst ranks
  // equal: the one further back in the inbox comes first.
  get('/notifications', 'signedIn', ({ user, query }): InboxPage =>
    pageOf(inboxOf(user).reverse().sort(latestFirst), query),
  );

  get('/notifications/unread-count', 'signedIn', ({ user }): { count: number } => ({
    count: unreadOf(user).length,
  }));

  const markRead = ({ id }: KeptItem) => state.inbox.change(id, { read: true });

  post('/notifications/read-all', 'signedIn', ({ user }) => unreadOf(user).forEach(markRead));

  post('/notifications/:id/read', 'signedIn', ({ user, params }) =>
    markRead(inboxOf(user).find((item) => item.id === params.id) ?? refuse('notification.not_found')),
  );
}
