import type { ApiClient } from '@/api/createApiClient';
import type { PagedResult } from '@/components/lists/appendPage';
import type { HubEvent } from '@/live/useNotifications';

/** An event that waits until somebody has read it. */
export interface InboxItem extends HubEvent {
  id: string;
  read: boolean;
  occurredAt: string;
}

export type InboxPage = PagedResult<InboxItem>;

export async function fetchNotifications(api: ApiClient, page = 1): Promise<InboxPage> {
  const answer = await api.get<InboxPage>(`/api/v1/notifications${page > 1 ? `?page=${page}` : ''}`);
  return { ...answer, page };
}

export async function fetchUnreadCount(api: ApiClient): Promise<number> {
  const answer = await api.get<{ count?: unknown } | null>('/api/v1/notifications/unread-count');
  return Number(answer?.count) || 0;
}

export function markRead(api: ApiClient, id: string): Promise<void> {
  return api.post(`/api/v1/notifications/${id}/read`);
}

export function markAllRead(api: ApiClient): Promise<void> {
  // Under the key of an earlier press that got no answer, what has come since would stay unread.
  return api.post('/api/v1/notifications/read-all', undefined, { retry: true });
}

/** The page with one notification marked as read, or all of them. */
export function withRead(page: InboxPage, id?: string): InboxPage {
  const items = page.items.map((item) =>
    id === undefined || item.id === id ? { ...item, read: true } : item,
  );
  return { ...page, items };
}
