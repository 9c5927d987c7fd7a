/*
 * Draws each spacing token as a bar as wide as the token, one per line, with its name and value
 * beside it.
 */
import { StyleSheet, View } from 'react-native';

import { HIDDEN } from '@/components/motion/hidden';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { TokenLabel } from './TokenLabel';

export function SpacingScale() {
  const { colors } = useAppTheme();
  return (
    <View style={styles.lines}>
      {Object.entries(spacing).map(([name, width]) => (
        <View key={name} style={styles.line}>
          <View {...HIDDEN} style={styles.slot}>
            <View style={[styles.bar, { width, backgroundColor: colors.primary }]} />
          </View>
          <TokenLabel name={name} value={width} />
        </View>
      ))}
    </View>
  );
}

/**
 * The slot has a fixed width so that the labels line up whatever the bar's length. That width is
 * the xxxl token, which has to stay the largest, or a longer bar would run into its label.
 */
const styles = StyleSheet.create({
  lines: { gap: spacing.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  slot: { width: spacing.xxxl },
  bar: { height: spacing.lg, borderRadius: radius.xs },
});
