/*
 * Draws either the logo or an icon in a tinted circle, in a large or a compact size.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from 'react-native-paper';

import { Logo } from '@/platform/Logo';
import { useAppTheme } from '@/theme/useAppTheme';

import { toneColors, type StatusTone } from '../display/statusTone';
import { HIDDEN } from '../motion/hidden';

interface StateArtProps {
  icon: string;
  tone?: StatusTone;
  compact?: boolean;
  illustration?: 'icon' | 'logo';
}

/** The picture over the words of an empty or failed state. */
export function StateArt({ icon, tone = 'primary', compact = false, illustration = 'icon' }: StateArtProps) {
  const { colors } = useAppTheme();
  // The logo has one size and its own look: `icon`, `tone` and `compact` have no effect on it.
  if (illustration === 'logo') return <Logo size={72} />;

  const { main, container } = toneColors(colors, tone, 'primary');
  return (
    <View {...HIDDEN} style={[styles.circle, compact && styles.smallCircle, { backgroundColor: container }]}>
      <Icon source={icon} size={compact ? 28 : 44} color={main} />
    </View>
  );
}

/**
 * Each radius is half the width, 48 of 96 and 28 of 56, which keeps the shape round; change them
 * together.
 */
const styles = StyleSheet.create({
  circle: { width: 96, height: 96, borderRadius: 48, alignItems: 'center', justifyContent: 'center' },
  smallCircle: { width: 56, height: 56, borderRadius: 28 },
});
