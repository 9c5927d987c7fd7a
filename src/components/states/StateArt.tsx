import { Image, StyleSheet, View } from 'react-native';
import { Icon } from 'react-native-paper';

import logo from '@/assets/logo.png';
import type { ColorName } from '@/theme/palette';
import { useAppTheme } from '@/theme/useAppTheme';

import { HIDDEN } from '../motion/hidden';

export type StateTone = 'primary' | 'neutral' | 'success' | 'warning' | 'info' | 'error';

interface StateArtProps {
  icon: string;
  tone?: StateTone;
  compact?: boolean;
  illustration?: 'icon' | 'logo';
}

const LOOKS: Record<StateTone, { circle: ColorName; icon: ColorName }> = {
  primary: { circle: 'primaryContainer', icon: 'primary' },
  neutral: { circle: 'surfaceContainerHigh', icon: 'onSurfaceVariant' },
  success: { circle: 'successContainer', icon: 'success' },
  warning: { circle: 'warningContainer', icon: 'warning' },
  info: { circle: 'infoContainer', icon: 'info' },
  error: { circle: 'errorContainer', icon: 'error' },
};

/** The picture over the words of an empty or failed state. */
export function StateArt({ icon, tone = 'primary', compact = false, illustration = 'icon' }: StateArtProps) {
  const { colors } = useAppTheme();
  if (illustration === 'logo') {
    return <Image {...HIDDEN} source={logo} resizeMode="contain" style={styles.logo} />;
  }

  const look = LOOKS[tone] ?? LOOKS.primary;
  return (
    <View
      {...HIDDEN}
      style={[styles.circle, compact && styles.smallCircle, { backgroundColor: colors[look.circle] }]}
    >
      <Icon source={icon} size={compact ? 28 : 44} color={colors[look.icon]} />
    </View>
  );
}

const styles = StyleSheet.create({
  logo: { width: 72, height: 72 },
  circle: { width: 96, height: 96, borderRadius: 48, alignItems: 'center', justifyContent: 'center' },
  smallCircle: { width: 56, height: 56, borderRadius: 28 },
});
