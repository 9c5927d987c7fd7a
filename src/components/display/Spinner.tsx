import { ActivityIndicator } from 'react-native';

import { useAppTheme } from '@/theme/useAppTheme';

interface SpinnerProps {
  size?: number;
  color?: string;
}

/** Turns while something is under way. The platform moves it, so it costs a busy screen nothing. */
export function Spinner({ size = 24, color }: SpinnerProps) {
  const { colors } = useAppTheme();
  return <ActivityIndicator size={size} color={color ?? colors.primary} />;
}
