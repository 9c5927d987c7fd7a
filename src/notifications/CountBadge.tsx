/*
 * Draws a count as a small pill over the icon it is placed in, and nothing at all for 0. The pill
 * lies outside the layout, so it doesn't move its neighbours when it appears.
 */
import { StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

interface CountBadgeProps {
  count?: number;
}

/**
 * 99 is still shown as 99, while 100 becomes 99+.
 */
const HIGHEST_SHOWN = 99;

/** The count pill at the corner of an icon. */
export function CountBadge({ count = 0 }: CountBadgeProps) {
  // Stands above the early return because hooks must run at every drawing, also when the count is
  // 0.
  const { colors } = useAppTheme();
  if (count === 0) return null;
  return (
    <View style={[styles.pill, { backgroundColor: colors.error }]}>
      <Text
        variant="labelSmall"
        numberOfLines={1}
        maxFontSizeMultiplier={maxFontScale.nav}
        style={{ color: colors.onError }}
      >
        {count > HIGHEST_SHOWN ? `${HIGHEST_SHOWN}+` : count}
      </Text>
    </View>
  );
}

const MIN_SIZE = 16;

const styles = StyleSheet.create({
  pill: {
    position: 'absolute',
    top: -4,
    left: 14,
    minWidth: MIN_SIZE,
    minHeight: MIN_SIZE,
    paddingHorizontal: spacing.xs,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
