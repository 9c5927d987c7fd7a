import { View } from 'react-native';

import { useAppTheme } from '@/theme/useAppTheme';

/** The hairline between two rows, from the texts of the upper one to the end. */
export function RowDivider({ inset }: { inset: number }) {
  const { colors } = useAppTheme();
  return <View style={{ height: 1, marginStart: inset, backgroundColor: colors.hairline }} />;
}
