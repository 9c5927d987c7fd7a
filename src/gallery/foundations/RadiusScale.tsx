/*
 * Draws a small outlined box for each radius token, with its name and value below. The box itself
 * is spread with HIDDEN, and the label carries the information.
 */
import { StyleSheet, View } from 'react-native';

import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { HIDDEN } from '@/components/motion/hidden';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { TokenLabel } from './TokenLabel';

export function RadiusScale() {
  const { colors } = useAppTheme();
  // The same for every box, so it is made once; only the radius differs.
  const look = { borderColor: colors.outline, backgroundColor: colors.surfaceContainerHighest };
  return (
    <ResponsiveGrid minItemWidth={96} gap={spacing.md}>
      {Object.entries(radius).map(([name, borderRadius]) => (
        <View key={name} style={styles.sample}>
          <View {...HIDDEN} style={[styles.box, look, { borderRadius }]} />
          <TokenLabel name={name} value={name === 'pill' ? 'round ends' : borderRadius} />
        </View>
      ))}
    </ResponsiveGrid>
  );
}

/**
 * At a height of 40 a radius of 20 already rounds the ends fully, so larger ones look alike.
 */
const styles = StyleSheet.create({
  sample: { gap: spacing.xs },
  box: { width: 64, height: 40, borderWidth: 1 },
});
