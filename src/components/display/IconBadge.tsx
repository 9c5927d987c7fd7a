import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Icon } from 'react-native-paper';

import { radius } from '@/theme/tokens';
import type { ToneName } from '@/theme/tones';
import { useAppTheme } from '@/theme/useAppTheme';

import { statusColors, type Status } from './statusTone';
import { useCrowded } from '../layout/useCrowded';
import { HIDDEN } from '../motion/hidden';

interface IconBadgeProps {
  icon: string;
  /** Tells areas and kinds apart. */
  tone?: ToneName;
  /** Says how things stand, and wins over the tone. */
  status?: Status | (string & {});
  size?: number;
  /** Stands above its words, takes no room from them and so stays in the largest letters too. */
  above?: boolean;
  shape?: 'square' | 'circle';
  style?: StyleProp<ViewStyle>;
}

const ICON_SHARE = 0.55;
const CORNER_SHARE = 0.375;

/** A coloured tile with an icon, beside a text that says the same. */
export function IconBadge({
  icon,
  tone = 'green',
  status,
  size = 40,
  above = false,
  shape = 'square',
  style,
}: IconBadgeProps) {
  const { colors, app } = useAppTheme();
  const isCrowded = useCrowded();
  const { container, onContainer } = app.tones[tone] ?? app.tones.green;
  const look = status ? statusColors(colors, status) : { container, content: onContainer };
  const corner = shape === 'circle' ? size / 2 : Math.min(radius.control, size * CORNER_SHARE);

  if (isCrowded && !above) return null;
  return (
    <View
      {...HIDDEN}
      style={[
        styles.tile,
        { width: size, height: size, borderRadius: corner, backgroundColor: look.container },
        style,
      ]}
    >
      <Icon source={icon} size={Math.round(size * ICON_SHARE)} color={look.content} />
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { alignItems: 'center', justifyContent: 'center' },
});
