/*
 * Turns live inbox events into snackbars: an event needs a text and must concern the user, and
 * gets a button only if it leads somewhere. It renders nothing itself.
 */
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useT } from '@/i18n/useLanguage';
import { useNotificationEffect } from '@/live/useNotificationEffect';
import { openScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';

import { concernsUser, INBOX_EVENT_TYPES, inboxTarget, inboxText } from './inbox';

/** Tells the user at once what has just arrived in the inbox and concerns them. */
export function LiveToasts() {
  const t = useT();
  const { branch, can } = useAuth();
  const { show } = useSnackbar();

  useNotificationEffect(
    INBOX_EVENT_TYPES,
    (event) => {
      const text = inboxText(event, t);
      if (!text || !concernsUser(event, { branch, can })) return;
      // The target depends on the user's permissions, so the same event may be shown with a button
      // to one user and without one to another.
      const target = inboxTarget(event, can);
      show(text, {
        tone: 'info',
        ...(target && {
          actionLabel: t('invoices.notifications.review'),
          onAction: () => openScreen(target.route),
        }),
      });
    },
    { anyBranch: true },
  );

  return null;
}
