import { isValidElement, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useCrowded } from '../layout/useCrowded';

/** The width of a badge at the beginning of a row, with the space after it. */
export const LEADING_WIDTH = 56;

/** How far the texts of a row with a badge stand from its edge; the line under the row begins there too. */
export const ROW_INSET = spacing.lg + LEADING_WIDTH;

export function rowInset(leading: unknown): number {
  return leading ? ROW_INSET : spacing.lg;
}

/**
 * How far the line under a row stands from the edge: it begins below the row's texts, after a badge or tick
 * box.
 */
export function insetBelow(row: ReactNode): number {
  if (!isValidElement<{ leading?: unknown; checked?: boolean }>(row)) return spacing.lg;
  return rowInset(row.props.leading ?? row.props.checked !== undefined);
}

interface RowDividerProps {
  inset: number;
  style?: StyleProp<ViewStyle>;
}

/** The hairline between two rows, from the texts of the upper one to the end. */
export function RowDivider({ inset, style }: RowDividerProps) {
  const { colors } = useAppTheme();
  // The badges of the rows have given way.
  const start = useCrowded() && inset >= LEADING_WIDTH ? inset - LEADING_WIDTH : inset;
  return <View style={[styles.line, { marginStart: start, backgroundColor: colors.hairline }, style]} />;
}

const styles = StyleSheet.create({
  line: { height: 1 },
});
