import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Icon } from 'react-native-paper';

import { useAppTheme } from '@/theme/useAppTheme';

import { HIDDEN } from '../motion/hidden';

interface SilentIconProps {
  icon: string;
  size?: number;
  color?: string;
  style?: StyleProp<ViewStyle>;
}

/** An icon beside a text that says the same: it is seen, not read out. */
export function SilentIcon({ icon, size = 24, color, style }: SilentIconProps) {
  const { colors } = useAppTheme();
  return (
    <View {...HIDDEN} style={style}>
      <Icon source={icon} size={size} color={color ?? colors.onSurfaceVariant} />
    </View>
  );
}
