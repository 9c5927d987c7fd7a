/*
 * Shows a dialog with one row for live updates, one for the network and a note below them. Both
 * rows start from the same offline flag, so they agree when the network is gone. Visibility,
 * closing and the return of focus are left to the caller.
 */
import { useT } from '@/i18n/useLanguage';
import { useNotifications } from '@/live/useNotifications';

import { InfoNote } from './InfoNote';
import { useConnectivity } from './useConnectivity';
import { ReadOnlyField } from '../fields/ReadOnlyField';
import { AppDialog } from '../overlays/AppDialog';
import type { DialogControl } from '../overlays/OpenModal';

/** Explains the state of live updates, and that the device keeps no copy to work with offline. */
export function SyncDetailsSheet({ visible, onDismiss, returnFocusRef }: DialogControl) {
  const t = useT();
  const { connected } = useNotifications();
  // Only this one value counts as offline; with any other the network row reads as connected.
  const isOffline = useConnectivity() === 'offline';
  // Used only while not offline, so the row never promises a reconnection without a network.
  const liveUpdates = connected ? t('common.sync.on') : t('common.sync.reconnecting');

  return (
    <AppDialog
      scroll
      visible={visible}
      title={t('common.sync.title')}
      cancelLabel={t('common.actions.close')}
      onDismiss={onDismiss}
      returnFocusRef={returnFocusRef}
      testID="sync-details"
    >
      <ReadOnlyField
        label={t('common.sync.liveUpdates')}
        value={isOffline ? t('common.sync.offWhileOffline') : liveUpdates}
      />
      <ReadOnlyField
        label={t('common.sync.network')}
        value={isOffline ? t('common.sync.offline') : t('common.sync.connected')}
      />
      <InfoNote tone="neutral" compact>
        {t('common.sync.noOfflineCopy')}
      </InfoNote>
    </AppDialog>
  );
}
