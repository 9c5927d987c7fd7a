/*
 * Sets a label and an amount on one line, with the label taking the free width so that the amount
 * sits at the end. A strong row enlarges both texts and drops the label's muted colour.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { MoneyText } from './MoneyText';
import { Text } from './Text';

/**
 * Leaves out MoneyText's variant, because the row derives it from strong and spreads these props
 * after it.
 */
interface AmountRowProps extends Pick<
  ComponentProps<typeof MoneyText>,
  'amount' | 'tone' | 'strike' | 'testID'
> {
  label: string;
  /** The amount that the others add up to. */
  strong?: boolean;
}

/** One line of a document's sums. */
export function AmountRow({ label, strong = false, ...money }: AmountRowProps) {
  const { colors } = useAppTheme();
  return (
    <View style={styles.row}>
      <Text
        variant={strong ? 'titleMedium' : 'bodyMedium'}
        style={[styles.label, !strong && { color: colors.onSurfaceVariant }]}
      >
        {label}
      </Text>
      <MoneyText variant={strong ? 'titleMedium' : 'bodyLarge'} {...money} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, minHeight: 32 },
  label: { flex: 1 },
});
