/*
 * Shows a number in a small pill, in the two colors the caller passes.
 */
import { StyleSheet } from 'react-native';

import { maxFontScale, radius, spacing } from '@/theme/tokens';

import { Text } from '../display/Text';

interface CountBadgeProps {
  count: number;
  color: string;
  background: string;
}

/** How many things stand behind an option. */
export function CountBadge({ count, color, background }: CountBadgeProps) {
  return (
    <Text
      variant="labelMedium"
      maxFontSizeMultiplier={maxFontScale.chip}
      style={[styles.badge, { color, backgroundColor: background }]}
    >
      {count}
    </Text>
  );
}

/**
 * `minWidth` keeps a single digit from making the pill narrower than 20, and `overflow` clips the
 * background to the rounded corners.
 */
const styles = StyleSheet.create({
  badge: {
    minWidth: 20,
    paddingHorizontal: spacing.xs,
    borderRadius: radius.pill,
    overflow: 'hidden',
    textAlign: 'center',
  },
});
