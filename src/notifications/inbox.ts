import type { ApiClient } from '@/api/createApiClient';
import type { PagedResult } from '@/components/lists/pagePaths';
import type { TextKey, Translate } from '@/i18n/translate';
import type { HubEvent } from '@/live/useNotifications';
import type { RouteName } from '@/navigation/routes';
import type { Access } from '@/session/access';

/** A notification in the user's inbox. */
export interface InboxItem extends HubEvent {
  id: string;
  read: boolean;
  occurredAt: string;
}

export type InboxPage = PagedResult<InboxItem>;

/** Compares two notifications, to sort the newest first. */
export function latestFirst(a: InboxItem, b: InboxItem): number {
  return b.occurredAt.localeCompare(a.occurredAt);
}

export async function fetchNotifications(api: ApiClient, page = 1): Promise<InboxPage> {
  const answer = await api.get<InboxPage>(`/api/v1/notifications${page > 1 ? `?page=${page}` : ''}`);
  return { ...answer, page };
}

export async function fetchUnreadCount(api: ApiClient): Promise<number> {
  const answer = await api.get<{ count?: unknown } | null>('/api/v1/notifications/unread-count');
  return Number(answer?.count) || 0;
}

export function markRead(api: ApiClient, id: string): Promise<true> {
  return api.send('POST', `/api/v1/notifications/${id}/read`);
}

export function markAllRead(api: ApiClient): Promise<true> {
  // Under the key of an earlier press that got no answer, what has come since would stay unread.
  return api.send('POST', '/api/v1/notifications/read-all', undefined, { retry: true });
}

/** The page with one notification marked as read, or all of them. */
export function withRead(page: InboxPage, id?: string): InboxPage {
  const items = page.items.map((item) =>
    id === undefined || item.id === id ? { ...item, read: true } : item,
  );
  return { ...page, items };
}

interface InboxEvent {
  text: (event: HubEvent, t: Translate) => string;
  /** Whether it is news for this user when it happens; the inbox itself lists what the server kept for them. */
  concerns: (event: HubEvent, access: Pick<Access, 'branch' | 'can'>) => boolean;
  /** Where it is dealt with, for those who may go there. */
  target?: { route: RouteName; permission: string };
}

const INBOX_EVENTS: Partial<Record<string, InboxEvent>> = {
  'adjustment.submitted': {
    text: (_, t) => t('invoices.notifications.adjustmentWaiting'),
    concerns: ({ branchId }, { branch, can }) =>
      branchId === branch?.branchId && can('inventory.adjust.approve'),
    target: { route: 'Adjustments', permission: 'inventory.view' },
  },
  'platform.retention_alert': {
    text: retentionAlert,
    concerns: () => true,
  },
};

/** The types of live events that the inbox also keeps. */
export const INBOX_EVENT_TYPES = Object.keys(INBOX_EVENTS);

/** What a notification says; undefined for one that the inbox doesn't show. */
export function inboxText(event: HubEvent, t: Translate): string | undefined {
  return INBOX_EVENTS[event.type]?.text(event, t);
}

/** The screen that a notification leads to, for a user who may open it. */
export function inboxTarget(event: HubEvent, can: Access['can']): { route: RouteName } | undefined {
  const target = INBOX_EVENTS[event.type]?.target;
  return target && can(target.permission) ? { route: target.route } : undefined;
}

/** Whether a live event is worth telling this user about. */
export function concernsUser(event: HubEvent, access: Pick<Access, 'branch' | 'can'>): boolean {
  return INBOX_EVENTS[event.type]?.concerns(event, access) ?? false;
}

function retentionAlert({ payload }: HubEvent, t: Translate): string {
  return t(`platform.retention.alert.${payload.alert}` as TextKey, {
    year: payload.financialYear ?? '',
    defaultValue: t('platform.retention.alert.other'),
  });
}
