/*
 * Draws the card that placeholder rows are stacked in, with the app's card surface and a gap
 * between the rows.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useCardPadding } from '../layout/useSurface';

/** The card around a skeleton's rows. */
export function SkeletonFrame({ children }: { children: ReactNode }) {
  const theme = useAppTheme();
  const padding = useCardPadding();
  // A later style wins, so the padding from the hook holds over any in the surface.
  return <View style={[theme.app.surfaces.card, styles.frame, { padding }]}>{children}</View>;
}

const styles = StyleSheet.create({
  frame: { borderRadius: radius.card, gap: spacing.md },
});
