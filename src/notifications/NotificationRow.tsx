/*
 * Shows one notification as a list row, with its look decided by whether it has been read.
 */
import { memo } from 'react';

import { ListRow } from '@/components/lists/ListRow';
import { formatDateTime } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';
import type { HubEvent } from '@/live/useNotifications';

import { inboxText } from './inboxEvents';

interface NotificationRowProps {
  notification: HubEvent;
  onOpen: (notification: HubEvent) => void;
}

/**
 * Kept outside the component so that the row gets the same object on each render.
 */
const READ = { icon: 'bell-outline' };
const UNREAD = { icon: 'bell-ring-outline', checked: true };

/**
 * Memo compares the notification by identity, so marking one read must produce a new object;
 * changing it in place would leave the old row on screen.
 */
export const NotificationRow = memo(function NotificationRow({ notification, onOpen }: NotificationRowProps) {
  const t = useT();
  const { id, read, occurredAt } = notification;
  return (
    <ListRow
      leading={read ? READ : UNREAD}
      title={inboxText(notification, t)}
      description={formatDateTime(occurredAt)}
      meta={read ? undefined : t('navigation.notifications.unread')}
      onPress={() => onOpen(notification)}
      testID={`notification-${id}`}
    />
  );
});
