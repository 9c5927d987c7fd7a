/*
 * Draws the bell from the shared unread number, which also picks the icon and the spoken label,
 * and opens the notifications on a press. The badge is an overlay: hidden from accessibility
 * because the label already says the number, and closed to touches so that a press on it reaches
 * the button.
 */
import { StyleSheet, View } from 'react-native';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { NavBadge } from '@/components/display/CountBadge';
import { HIDDEN } from '@/components/motion/hidden';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import { spacing } from '@/theme/tokens';

import { useInbox } from './useInbox';

interface NotificationBellProps {
  testID?: string;
}

/** Opens the inbox, and says how much in it is unread. */
export function NotificationBell({ testID = 'notifications-bell' }: NotificationBellProps) {
  const t = useT();
  const { unread } = useInbox();
  return (
    <View>
      <AppIconButton
        icon={unread > 0 ? 'bell-badge-outline' : 'bell-outline'}
        accessibilityLabel={
          unread > 0
            ? t('navigation.notifications.bellUnread', { count: unread })
            : t('navigation.notifications.bell')
        }
        onPress={() => openScreen('Notifications')}
        testID={testID}
      />
      <View {...HIDDEN} pointerEvents="none" style={styles.count}>
        <NavBadge count={unread} />
      </View>
    </View>
  );
}

/**
 * Absolute, so the badge lies over the icon and doesn't widen the header.
 */
const styles = StyleSheet.create({
  count: { position: 'absolute', top: spacing.md, left: spacing.md },
});
