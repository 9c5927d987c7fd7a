/*
 * Lists the notifications page by page and keeps two things in step: the read marks of the loaded
 * items and the unread number shared with the bell. Loading the first page also refreshes that
 * number. Opening an item changes both before the server answers, while marking all read waits for
 * its answer. The header button exists only while something is unread.
 */
import { memo, useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { appendPage } from '@/components/lists/appendPage';
import { ListRow } from '@/components/lists/ListRow';
import { ListSegment } from '@/components/lists/ListSegment';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useAction } from '@/data/useAction';
import { useScreenData } from '@/data/useScreenData';
import { formatDateTime } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { maxFontScale, spacing } from '@/theme/tokens';

import {
  fetchNotifications,
  inboxTarget,
  inboxText,
  markAllRead,
  markRead,
  withRead,
  type InboxItem,
  type InboxPage,
} from './inbox';
import { useInbox } from './useInbox';

/** The user's notifications; opening one marks it read and leads to what it is about. */
export function NotificationsScreen({ navigation }: ScreenProps<'Notifications'>) {
  const t = useT();
  const { api, can } = useAuth();
  const { unread, setUnread, refresh: refreshUnread } = useInbox();
  const loadingMore = useAction();
  const inbox = useScreenData(async () => {
    const firstPage = await fetchNotifications(api);
    // Not awaited, so a slow count doesn't hold up the list; refreshUnread deals with its own
    // failure.
    void refreshUnread();
    return firstPage;
  });
  const { setData } = inbox;

  const open = (notification: InboxItem) => {
    // An item already read skips all this, or opening it twice would lower the count twice.
    if (!notification.read) {
      setData((page) => page && withRead(page, notification.id));
      // The count and the list come from separate requests and can disagree. With the count at 0
      // and a row still unread, this keeps it at 0 instead of -1.
      setUnread((count) => Math.max(0, count - 1));
      // Sent without waiting, so the target opens at once. If it fails, the item stays read on
      // screen until the list is loaded again.
      markRead(api, notification.id).catch(() => undefined);
    }
    const target = inboxTarget(notification, can);
    if (target) openScreen(target.route);
  };

  // As an effect event it sees the current api, and the header effect needn't list it as a
  // dependency.
  const readAll = useEffectEvent(() => {
    markAllRead(api).then(
      () => {
        // Without an id, withRead marks every loaded item. This runs only on success; after a
        // refusal the rows and the button stay as they were.
        setData((page) => page && withRead(page));
        setUnread(0);
      },
      () => undefined,
    );
  });

  // The list grows in one object whose page is the number of the last page added, so the next
  // request is for that number plus one. Example: with page 2 shown, page 3 is fetched; if a
  // reload has put page 1 back by then, 1 is not 2 and the reply is dropped.
  const loadMore = (shown: InboxPage) =>
    loadingMore.run(async () => {
      const next = await fetchNotifications(api, shown.page + 1);
      // A reload in the meantime has gone back to the first page; behind it this one would leave a gap.
      setData((page) => (page?.page === shown.page ? { ...appendPage(page, next), page: next.page } : page));
    });

  // A boolean, so the header is set again when the count reaches or leaves zero, not when it goes
  // from 3 to 2.
  const hasUnread = unread > 0;
  useEffect(() => {
    navigation.setOptions({
      headerRight: hasUnread
        ? () => (
            <AppButton
              variant="text"
              title={t('navigation.notifications.markAllRead')}
              maxFontSizeMultiplier={maxFontScale.chip}
              onPress={() => readAll()}
              testID="notifications-read-all"
            />
          )
        : undefined,
    });
  }, [navigation, hasUnread, t]);

  return (
    <DataScreen
      testID="notifications-screen"
      query={inbox}
      refreshable
      list={(page) => {
        // Items without a text, such as those of an unknown type, are left out here only. The
        // footer compares page.items with totalCount, since the filtered list could stay shorter
        // than the total even after the last page.
        const shown = page.items.filter((notification) => inboxText(notification, t));
        return {
          data: shown,
          // Ids must be unique in the list, which holds because appendPage adds an item that two
          // pages share only once.
          keyExtractor: ({ id }) => id,
          // First and last are judged on the filtered list; a hidden item at the end would
          // otherwise leave the segment without its closing row.
          renderItem: ({ item, index }) => (
            <ListSegment first={index === 0} last={index === shown.length - 1}>
              <NotificationRow notification={item} onOpen={open} />
            </ListSegment>
          ),
          ListEmptyComponent: (
            <EmptyState
              icon="bell-outline"
              title={t('navigation.notifications.emptyTitle')}
              body={t('navigation.notifications.emptyBody')}
            />
          ),
          ListFooterComponent:
            page.items.length < page.totalCount ? (
              <AppButton
                variant="text"
                title={t('navigation.notifications.loadMore')}
                loading={loadingMore.busy}
                onPress={() => void loadMore(page)}
                style={styles.more}
                testID="notifications-more"
              />
            ) : null,
        };
      }}
    />
  );
}

interface NotificationRowProps {
  notification: InboxItem;
  onOpen: (notification: InboxItem) => void;
}

const READ = { icon: 'bell-outline' };
const UNREAD = { icon: 'bell-ring-outline', checked: true };

/**
 * Drawn again when its notification object changes, so withRead has to replace the item it marks.
 */
const NotificationRow = memo(function NotificationRow({ notification, onOpen }: NotificationRowProps) {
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

const styles = StyleSheet.create({
  more: { alignSelf: 'center', marginVertical: spacing.lg },
});
