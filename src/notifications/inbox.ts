import type { ApiClient } from '@/api/createApiClient';

export async function fetchUnreadCount(api: ApiClient): Promise<number> {
  const answer = await api.get<{ count?: unknown } | null>('/api/v1/notifications/unread-count');
  return Number(answer?.count) || 0;
}
