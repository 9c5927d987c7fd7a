import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';

interface WrappedRowProps {
  gap?: number;
  children: ReactNode;
}

/** Samples beside each other, on as many lines as they need. */
export function WrappedRow({ gap = spacing.sm, children }: WrappedRowProps) {
  return <View style={[styles.row, { gap }]}>{children}</View>;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
});
