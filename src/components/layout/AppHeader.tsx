/*
 * Draws the top bar of a screen as one row: back button, title with an optional subtitle, icon
 * actions, then whatever the caller adds on the right. Window size and safe insets decide height
 * and side padding first, and the row is laid out from those. Nothing is kept between renders, and
 * every press goes straight to a callback of the caller.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useResponsive, useSafeInsets } from './useResponsive';
import { AppIconButton } from '../buttons/AppIconButton';
import { Text } from '../display/Text';

interface IconAction {
  /** Read out, and unique within its header. */
  label: string;
  icon: string;
  onPress: () => void;
  testID?: string;
}

interface AppHeaderProps {
  title: string;
  subtitle?: string;
  /**
   * Without it there is no back button, and the title starts at the full gutter.
   */
  onBack?: () => void;
  actions?: readonly IconAction[];
  /** Stands after the actions. */
  right?: ReactNode;
  /**
   * Changes only the size of the title's text, not the height of the bar.
   */
  variant?: 'default' | 'large';
}

/** An icon button keeps this much room around its icon, which then lines up with the page's side. */
const ROOM_AROUND_ICON = 12;

/** The bar at the top of a screen: its title, the way back and what can be done. */
export function AppHeader({
  title,
  subtitle,
  onBack,
  actions = [],
  right,
  variant = 'default',
}: AppHeaderProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const insets = useSafeInsets();
  const { gutter, sizeClass, isLow } = useResponsive();
  // The button's own room is taken off the gutter, so a gutter of 16 leaves 4 of padding and the
  // icon still starts at 16. The lower bound keeps a narrow gutter from giving zero or negative
  // padding.
  const besideButton = Math.max(gutter - ROOM_AROUND_ICON, spacing.xs);
  const usualHeight = sizeClass === 'compact' ? 56 : 64;
  // A low window wins over the size class. This is a minimum to which the top inset is added, so a
  // title of two lines can still make the bar grow.
  const height = isLow ? 48 : usualHeight;

  return (
    <View
      style={[
        styles.bar,
        {
          backgroundColor: colors.background,
          minHeight: height + insets.top,
          paddingTop: insets.top,
          paddingLeft: insets.left + (onBack ? besideButton : gutter),
          paddingRight: insets.right + (actions.length > 0 || right ? besideButton : gutter),
        },
      ]}
    >
      {onBack && (
        <AppIconButton icon="arrow-left" accessibilityLabel={t('common.actions.back')} onPress={onBack} />
      )}
      <View style={[styles.titles, isLow && styles.oneLine, onBack && styles.afterBack]}>
        <Text
          role="heading"
          variant={variant === 'large' ? 'headlineSmall' : 'titleLarge'}
          numberOfLines={isLow ? 1 : 2}
          style={isLow && styles.sharesLine}
        >
          {title}
        </Text>
        {subtitle && (
          <Text
            variant="bodyMedium"
            numberOfLines={1}
            style={[{ color: colors.onSurfaceVariant }, isLow && styles.sharesLine]}
          >
            {subtitle}
          </Text>
        )}
      </View>
      {actions.map(({ label, icon, onPress, testID }) => (
        <AppIconButton key={label} icon={icon} accessibilityLabel={label} onPress={onPress} testID={testID} />
      ))}
      {right}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  titles: { flex: 1, justifyContent: 'center', paddingVertical: spacing.xs },
  sharesLine: { flexShrink: 1 },
  oneLine: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'flex-start', gap: spacing.sm },
  afterBack: { marginLeft: spacing.xs },
});
