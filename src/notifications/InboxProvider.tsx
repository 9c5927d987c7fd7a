/*
 * Keeps one unread number for the whole tree below and shares it through context. The server's
 * number replaces it when a reader appears, when the app comes to the foreground and after a
 * reconnection; in between, each live event that concerns the user adds one.
 */
import { useEffect, useEffectEvent, type ReactNode } from 'react';
import { AppState } from 'react-native';

import { useNotificationEffect } from '@/live/useNotificationEffect';
import { useReconnected } from '@/live/useNotifications';
import { useAuth } from '@/session/useAuth';
import { useOwnedState } from '@/session/useOwnedState';

import { concernsUser, fetchUnreadCount, INBOX_EVENT_TYPES } from './inbox';
import { InboxContext, type Inbox } from './useInbox';

interface InboxProviderProps {
  children: ReactNode;
}

/** Counts the user's unread notifications: the server says how many, live events add to it. */
export function InboxProvider({ children }: InboxProviderProps) {
  const { status, mustChangePassword, user, branch, can, api } = useAuth();
  // Null while signed out or while a new password is due; the effect below then loads nothing.
  const reader = user && status === 'signedIn' && !mustChangePassword ? user.id : null;
  const [unread, changeUnread] = useOwnedState(reader, 0);

  const setUnread: Inbox['setUnread'] = (change) =>
    changeUnread((held, owner) => {
      // A reply can arrive after another user has taken over. The reader of the render that asked
      // then differs from the owner, and the number is dropped.
      if (owner !== reader) return held;
      return typeof change === 'function' ? change(held) : change;
    });
  // A failed request leaves the number as it was.
  const refresh = () => fetchUnreadCount(api).then(setUnread, () => undefined);

  const load = useEffectEvent(refresh);
  useEffect(() => {
    if (!reader) return;
    void load();
    const foreground = AppState.addEventListener('change', (state) => {
      if (state === 'active') void load();
    });
    return () => foreground.remove();
  }, [reader]);

  useReconnected(refresh);
  useNotificationEffect(
    INBOX_EVENT_TYPES,
    (event) => {
      if (concernsUser(event, { branch, can })) setUnread((count) => count + 1);
    },
    { anyBranch: true },
  );

  return <InboxContext value={{ unread, setUnread, refresh }}>{children}</InboxContext>;
}
