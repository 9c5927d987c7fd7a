import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';

import { useTwoColumns } from './useTwoColumns';

interface ColumnsProps {
  /** Side by side; else the right cards follow the left ones. */
  two?: boolean;
  left: ReactNode;
  right: ReactNode;
  /** How the two share the width; by default equally. */
  shares?: readonly [left: number, right: number];
  testID?: string;
}

/** Cards in two stacks. */
export function Columns({ two = false, left, right, shares = [1, 1], testID }: ColumnsProps) {
  return (
    <View style={[styles.stack, two && styles.sideBySide]} testID={testID}>
      <View style={[styles.stack, two && { flex: shares[0] }]}>{left}</View>
      <View style={[styles.stack, two && { flex: shares[1] }]}>{right}</View>
    </View>
  );
}

/** The cards of a long form, in two stacks where there is room. Its screen takes the width "splitForm". */
export function SplitColumns(columns: Omit<ComponentProps<typeof Columns>, 'two'>) {
  return <Columns two={useTwoColumns()} {...columns} />;
}

const styles = StyleSheet.create({
  stack: { gap: spacing.lg },
  sideBySide: { flexDirection: 'row', alignItems: 'flex-start' },
});
