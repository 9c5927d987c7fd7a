/*
 * Draws the side rail from top to bottom: logo, a button for a new bill, the tabs, and the account
 * at the foot. The tabs come from the navigator's props, while rights and user come from the
 * session. All of it lies in one scroll view, so a low window can still reach each part.
 */
import type { BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Icon } from 'react-native-paper';

import { Avatar } from '@/components/display/Avatar';
import { ACTION_ICONS } from '@/components/display/icons';
import { useSyncState } from '@/components/feedback/useConnectivity';
import { HIDDEN } from '@/components/motion/hidden';
import { PressableScale } from '@/components/motion/PressableScale';
import { useT } from '@/i18n/useLanguage';
import { Logo } from '@/platform/Logo';
import { useAuth } from '@/session/useAuth';
import { layout, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { TabItems } from './TabItems';

/** The section tabs of a tablet, with the quickest way to a new bill and who is signed in. */
export function NavigationRail({ insets, ...tabs }: BottomTabBarProps) {
  const t = useT();
  const theme = useAppTheme();
  const { can } = useAuth();
  const { colors } = theme;
  // Takes both the right to sell and an open Billing section, since the button navigates to that
  // route and the navigator holds just the sections that the user may open.
  const startsBills = can('sales.create') && tabs.state.routes.some(({ name }) => name === 'Billing');

  // The left inset is added to the width and taken off again as padding, so the room for the tabs
  // is the same with or without a cutout at that side.
  return (
    <View
      style={[
        styles.rail,
        {
          width: layout.railWidth + insets.left,
          paddingLeft: insets.left,
          backgroundColor: colors.surfaceContainerLow,
          borderRightColor: colors.hairline,
        },
      ]}
    >
      <ScrollView
        bounces={false}
        overScrollMode="never"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[
          styles.content,
          { paddingTop: insets.top + spacing.lg, paddingBottom: insets.bottom + spacing.lg },
        ]}
      >
        <View style={styles.logo}>
          <Logo size={40} />
        </View>
        {startsBills && (
          <PressableScale
            aria-label={t('navigation.startBill')}
            testID="rail-start-bill"
            onPress={() => tabs.navigation.navigate('Billing')}
            style={[styles.startBill, theme.app.surfaces.fab]}
          >
            <View {...HIDDEN}>
              <Icon source={ACTION_ICONS.startBill} size={24} color={colors.onPrimaryContainer} />
            </View>
          </PressableScale>
        )}
        <View role="tablist" style={styles.tabs}>
          <TabItems {...tabs} variant="rail" />
        </View>
        <View style={styles.footer}>
          <RailAccount />
        </View>
      </ScrollView>
    </View>
  );
}

/**
 * Width and height share this value, which keeps the button square.
 */
const START_BILL_SIZE = 56;

/** Who is signed in, and whether the device hears from the server. */
function RailAccount() {
  const t = useT();
  const { user } = useAuth();
  const sync = useSyncState();
  // With `||` an empty display name falls through as well: '' and 'asha' give 'asha', where `??`
  // would keep the empty one.
  const name = user?.displayName || user?.username;
  // Without a name there is nobody to show, and the footer stays empty.
  if (!name) return null;
  return (
    <Avatar
      name={name}
      size={40}
      statusDot={sync.tone}
      accessibilityLabel={t('navigation.signedInAs', { name })}
      accessibilityHint={sync.spoken}
    />
  );
}

/**
 * The content grows to at least the height of the rail, and the footer takes what the tabs leave
 * and puts the account at its end. When the tabs need more than the window has, the spare room is
 * gone and the account follows them in the scroll.
 */
const styles = StyleSheet.create({
  rail: { borderRightWidth: 1 },
  content: { flexGrow: 1, alignItems: 'center' },
  logo: { marginBottom: spacing.lg },
  startBill: {
    width: START_BILL_SIZE,
    height: START_BILL_SIZE,
    borderRadius: radius.card,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: spacing.xl,
  },
  tabs: { width: '100%', gap: spacing.md },
  footer: { flexGrow: 1, justifyContent: 'flex-end', paddingTop: spacing.lg },
});
