import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { layout, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useResponsive } from '../layout/useResponsive';

/** The card around a skeleton's rows. */
export function SkeletonFrame({ children }: { children: ReactNode }) {
  const theme = useAppTheme();
  const { sizeClass } = useResponsive();
  const padding = sizeClass === 'compact' ? layout.cardPaddingPhone : layout.cardPaddingTablet;
  return <View style={[theme.app.surfaces.card, styles.frame, { padding }]}>{children}</View>;
}

const styles = StyleSheet.create({
  frame: { borderRadius: radius.card, gap: spacing.md },
});
