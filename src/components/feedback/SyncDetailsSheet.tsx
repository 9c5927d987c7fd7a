import { StyleSheet, View } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { useNotifications } from '@/live/useNotifications';
import { useAppTheme } from '@/theme/useAppTheme';

import { InfoNote } from './InfoNote';
import { useConnectivity } from './useConnectivity';
import { Text } from '../display/Text';
import { AppDialog } from '../overlays/AppDialog';
import type { DialogControl } from '../overlays/OpenModal';

/** Explains the state of live updates, and that the device keeps no copy to work with offline. */
export function SyncDetailsSheet({ visible, onDismiss, returnFocusRef }: DialogControl) {
  const t = useT();
  const { connected } = useNotifications();
  const isOffline = useConnectivity() === 'offline';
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
      <Detail
        label={t('common.sync.liveUpdates')}
        value={isOffline ? t('common.sync.offWhileOffline') : liveUpdates}
      />
      <Detail
        label={t('common.sync.network')}
        value={isOffline ? t('common.sync.offline') : t('common.sync.connected')}
      />
      <InfoNote tone="neutral" compact>
        {t('common.sync.noOfflineCopy')}
      </InfoNote>
    </AppDialog>
  );
}

function Detail({ label, value }: { label: string; value: string }) {
  const { colors } = useAppTheme();
  return (
    <View accessible style={styles.detail}>
      <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
        {label}
      </Text>
      <Text variant="bodyLarge">{value}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  detail: { gap: 2 },
});
