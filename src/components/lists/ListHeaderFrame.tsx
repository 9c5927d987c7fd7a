import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { layout, spacing } from '@/theme/tokens';

import { useResponsive } from '../layout/useResponsive';

/** Holds what stands above a long list: search field, filter chips, notes. */
export function ListHeaderFrame({ children }: { children: ReactNode }) {
  const { gutter } = useResponsive();
  return <View style={[styles.frame, { paddingHorizontal: gutter }]}>{children}</View>;
}

const styles = StyleSheet.create({
  frame: {
    alignSelf: 'center',
    width: '100%',
    maxWidth: layout.listMaxWidth,
    gap: spacing.md,
    paddingTop: spacing.sm,
    paddingBottom: spacing.md,
  },
});
