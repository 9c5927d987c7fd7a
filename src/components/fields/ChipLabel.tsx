/*
 * Draws the text inside chips, segments and tiles, and the small count beside an option. Colours
 * come from the caller, and both texts stop growing at the same font scale so that they stay
 * within their boxes.
 */
import { StyleSheet } from 'react-native';

import { formatQuantity } from '@/format/money';
import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from '../display/Text';

interface ChipLabelProps {
  children: string;
  color: string;
  selected: boolean;
  numberOfLines?: number;
}

/** The label of a chip, segment or tile: bold when it is chosen, and never too large for its box. */
export function ChipLabel({ children, color, selected, numberOfLines }: ChipLabelProps) {
  const { fonts } = useAppTheme();
  // Just the family and weight change with the choice; the size stays that of labelLarge.
  const { fontFamily, fontWeight } = selected ? fonts.kpiMedium : fonts.labelLarge;
  return (
    <Text
      variant="labelLarge"
      numberOfLines={numberOfLines}
      maxFontSizeMultiplier={maxFontScale.chip}
      style={{ color, fontFamily, fontWeight, flexShrink: 1 }}
    >
      {children}
    </Text>
  );
}

interface ChipCountProps {
  count: number;
  color: string;
  background: string;
}

/** How many things stand behind an option. */
export function ChipCount({ count, color, background }: ChipCountProps) {
  return (
    <Text
      variant="labelMedium"
      maxFontSizeMultiplier={maxFontScale.chip}
      style={[styles.badge, { color, backgroundColor: background }]}
    >
      {formatQuantity(count)}
    </Text>
  );
}

/**
 * The least width keeps a single digit from making a sliver, and the hidden overflow clips the
 * background to the round corners.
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
