/*
 * Draws the floating button and tells the bottom cover how much of the window it takes up, so that
 * toasts can stand above it. What lies below comes from the tab bar, the safe inset and the
 * screen's footer; the keyboard and the caller decide whether it shows at all. The fold to a bare
 * icon is worked out from the scroll position by the hook below and reaches the button through the
 * screen layout.
 */
import { useSyncExternalStore } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';

import { useTabBarHeight } from '@/navigation/useBarHeights';
import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { ScrollPosition } from './createScrollPosition';
import { useBottomCover } from './useBottomCover';
import { useKeyboardVisible } from './useKeyboard';
import { useResponsive, useSafeInsets } from './useResponsive';
import { useScreenLayout } from './useScreenLayout';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { PressableScale } from '../motion/PressableScale';
import { useLayoutChange } from '../motion/useMovingValue';

interface FabProps {
  icon: string;
  label?: string;
  onPress?: () => void;
  extended?: boolean;
  visible?: boolean;
  /**
   * Falls back to the label, so the button keeps its spoken name when folded. One without a label
   * needs this set.
   */
  accessibilityLabel?: string;
  accessibilityHint?: string;
  testID?: string;
  style?: StyleProp<ViewStyle>;
}

const SIZE = 56;
const DISTANCE = spacing.lg;

/** The floating button of a list screen, which adds a record. */
export function Fab({
  icon,
  label,
  onPress,
  extended = true,
  visible = true,
  accessibilityLabel = label,
  accessibilityHint,
  testID,
  style,
}: FabProps) {
  const theme = useAppTheme();
  const insets = useSafeInsets();
  const tabBarHeight = useTabBarHeight();
  const { fabCollapsed, footerHeight } = useScreenLayout();
  // Above the keyboard stands what a search has found.
  const isShown = !useKeyboardVisible().visible && visible;
  const showsLabel = extended && Boolean(label) && !fabCollapsed;

  const bottomInset = footerHeight > 0 ? 0 : insets.bottom;
  // The tab bar replaces the inset, and a footer drops it: a tab bar of 72 over an inset of 24
  // counts as 72, not 96. Tab bar and footer do add up.
  const below = (tabBarHeight || bottomInset) + footerHeight;
  // Runs before the early return, as hooks must, and reports 0 while hidden so that toasts come
  // down again.
  useBottomCover(isShown ? below + DISTANCE + SIZE : 0);
  useLayoutChange(showsLabel, 'fast');

  if (!isShown) return null;
  const color = theme.colors.onPrimaryContainer;
  return (
    <PressableScale
      onPress={onPress}
      aria-label={accessibilityLabel}
      accessibilityHint={accessibilityHint}
      testID={testID}
      style={[styles.button, theme.app.surfaces.fab, showsLabel && styles.extended, style]}
    >
      <SilentIcon icon={icon} color={color} />
      {showsLabel && (
        <Text
          variant="labelLarge"
          numberOfLines={1}
          maxFontSizeMultiplier={maxFontScale.chip}
          style={{ color }}
        >
          {label}
        </Text>
      )}
    </PressableScale>
  );
}

/** Whether the floating button folds to its icon: on a phone, once the list has come to rest scrolled down. */
export function useFabCollapsed(position: ScrollPosition): boolean {
  // Both conditions are needed: on wider windows the label stays, however far the list is
  // scrolled.
  const { sizeClass } = useResponsive();
  const restsScrolled = useSyncExternalStore(position.subscribe, position.restsScrolled);
  return sizeClass === 'compact' && restsScrolled;
}

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: DISTANCE,
    bottom: DISTANCE,
    height: SIZE,
    minWidth: SIZE,
    borderRadius: radius.card,
    paddingHorizontal: spacing.lg,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
  },
  extended: { paddingHorizontal: 20 },
});
