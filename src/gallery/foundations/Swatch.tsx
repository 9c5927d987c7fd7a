/*
 * Shows one theme colour as a small square beside its name and its current value. Both colours are
 * looked up by name in the active theme on each render, so the hex text and the ratio follow the
 * theme in use. When a second colour is given, its contrast with the first is worked out and
 * joined to the value.
 */
import { StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { HIDDEN } from '@/components/motion/hidden';
import type { ColorName } from '@/theme/palette';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { contrastText } from './contrast';

interface SwatchProps {
  name: ColorName;
  /** The colour that it is read on. */
  on?: ColorName;
}

/** Lets a long name break between its words. */
const BREAK = '\u200B';

export function Swatch({ name, on }: SwatchProps) {
  const { colors } = useAppTheme();
  // Undefined without a second colour, and null when either value is not "#RRGGBB". Both are
  // falsy, so the caption falls back to the bare colour value.
  const ratio = on && contrastText(colors[name], colors[on]);
  return (
    <View style={styles.swatch}>
      <View
        {...HIDDEN}
        style={[styles.color, { backgroundColor: colors[name], borderColor: colors.outlineVariant }]}
      />
      <View style={styles.texts}>
        <Text variant="labelLarge" numberOfLines={2} aria-label={name}>
          {name.replace(/([a-z])(?=[A-Z])/g, `$1${BREAK}`)}
        </Text>
        <Text variant="bodySmall" numberOfLines={2} style={{ color: colors.onSurfaceVariant }}>
          {ratio ? `${colors[name]} · ${ratio} on ${on}` : colors[name]}
        </Text>
      </View>
    </View>
  );
}

const SIZE = 40;

const styles = StyleSheet.create({
  swatch: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  color: { width: SIZE, height: SIZE, borderWidth: 1, borderRadius: radius.sm },
  texts: { flex: 1 },
});
