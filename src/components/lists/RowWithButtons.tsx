import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

interface RowWithButtonsProps {
  /** The row, which mostly can be pressed itself. */
  children: ReactNode;
  /** Stand beside the row: no button may stand inside another. */
  buttons?: ReactNode;
  /** Whether the row is: its colour then goes on behind the buttons. */
  selected?: boolean;
}

/** A row with a menu or other small buttons of its own. */
export function RowWithButtons({ children, buttons, selected = false }: RowWithButtonsProps) {
  const { colors } = useAppTheme();
  return (
    <View style={[styles.line, selected && { backgroundColor: colors.secondaryContainer }]}>
      <View style={styles.row}>{children}</View>
      {buttons && <View style={styles.buttons}>{buttons}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center' },
  row: { flex: 1 },
  buttons: { flexDirection: 'row', marginStart: -spacing.sm, paddingEnd: spacing.xs },
});
