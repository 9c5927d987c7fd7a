/*
 * Asks for confirmation, then calls `signOut` from the session. On opening it looks for stored
 * bill drafts and adds a warning if there are some; the question itself doesn't wait for that
 * answer.
 */
import { useEffect, useState } from 'react';

import { InfoNote } from '@/components/feedback/InfoNote';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { hasBillDrafts } from '@/features/billing/bill/billDrafts';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

/** Asks before the session on this device ends, and with it the bills that are still open. */
export function SignOutDialog(dialog: DialogControl) {
  const t = useT();
  const { signOut } = useAuth();
  const [isLeaving, setIsLeaving] = useState(false);
  const [hasBills, setHasBills] = useState(false);
  const { visible } = dialog;

  // Runs again at each opening, because drafts may have been saved or cleared since the last one.
  useEffect(() => {
    if (visible) void hasBillDrafts().then(setHasBills);
  }, [visible]);

  return (
    <AppDialog
      {...dialog}
      title={t('navigation.more.signOutTitle')}
      message={t('navigation.more.signOutMessage')}
      confirmLabel={t('navigation.more.signOut')}
      destructive
      loading={isLeaving}
      onConfirm={() => {
        // Set before `signOut` starts, so the dialog shows as busy while that runs.
        setIsLeaving(true);
        void signOut();
      }}
    >
      {hasBills && <InfoNote tone="warning">{t('navigation.more.signOutBills')}</InfoNote>}
    </AppDialog>
  );
}
