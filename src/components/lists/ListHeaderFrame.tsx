import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';

import { useListWidth, useResponsive } from '../layout/useResponsive';

interface ListHeaderFrameProps {
  children: ReactNode;
  /** The width of the content below, where that isn't a list. */
  maxWidth?: number;
}

/** Holds what stands above a long list: search field, filter chips, notes. */
export function ListHeaderFrame({ children, maxWidth }: ListHeaderFrameProps) {
  const { gutter } = useResponsive();
  const listWidth = useListWidth();
  return (
    <View style={[styles.frame, { maxWidth: maxWidth ?? listWidth, paddingHorizontal: gutter }]}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: {
    alignSelf: 'center',
    width: '100%',
    gap: spacing.md,
    paddingTop: spacing.sm,
    paddingBottom: spacing.md,
  },
});
