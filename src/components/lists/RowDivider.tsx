import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useAppTheme } from '@/theme/useAppTheme';

import { LEADING_WIDTH } from './rowInset';
import { useCrowded } from '../layout/useCrowded';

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
