import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { isCurrent } from './createQuoteLoop';
import { useQuote } from './useQuote';

interface DimWhenOutdatedProps {
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Pales its content, which the server has worked out, while the bill has changed since. */
export function DimWhenOutdated({ style, children }: DimWhenOutdatedProps) {
  const isOutdated = useQuote((state) => !isCurrent(state));
  return <View style={[style, isOutdated && styles.outdated]}>{children}</View>;
}

const styles = StyleSheet.create({ outdated: { opacity: 0.5 } });
