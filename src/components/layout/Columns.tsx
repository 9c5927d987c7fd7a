import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';

interface ColumnsProps {
  /** Side by side; else the right cards follow the left ones. */
  two?: boolean;
  left: ReactNode;
  right: ReactNode;
  testID?: string;
}

/** The cards of a report in two stacks. */
export function Columns({ two = false, left, right, testID }: ColumnsProps) {
  return (
    <View style={[styles.stack, two && styles.sideBySide]} testID={testID}>
      <View style={[styles.stack, two && styles.half]}>{left}</View>
      <View style={[styles.stack, two && styles.half]}>{right}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  stack: { gap: spacing.lg },
  sideBySide: { flexDirection: 'row', alignItems: 'flex-start' },
  half: { flex: 1 },
});
