import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useCrowded } from '../layout/useCrowded';
import { useResponsive } from '../layout/useResponsive';

interface WordsProps {
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** What a long word takes at the normal text size. */
const LONG_WORD = 88;

/** The words of a line that wraps: in large letters what stands beside them goes below before one of them breaks. */
export function Words({ children, style }: WordsProps) {
  const { fontScale } = useResponsive();
  const minWidth = useCrowded() ? '80%' : LONG_WORD * fontScale;
  return <View style={[styles.words, fontScale > 1 && { minWidth }, style]}>{children}</View>;
}

const styles = StyleSheet.create({
  words: { flex: 1 },
});
