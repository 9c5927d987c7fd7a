import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useAppTheme } from '@/theme/useAppTheme';

interface RowDividerProps {
  inset: number;
  style?: StyleProp<ViewStyle>;
}

/** The hairline between two rows, from the texts of the upper one to the end. */
export function RowDivider({ inset, style }: RowDividerProps) {
  const { colors } = useAppTheme();
  return <View style={[styles.line, { marginStart: inset, backgroundColor: colors.hairline }, style]} />;
}

const styles = StyleSheet.create({
  line: { height: 1 },
});
