/*
 * Maps open and closed to 1 and 0, lets `useMovingValue` move between them and turns that number
 * into an angle, so halfway the chevron stands at 90 degrees. It holds no state of its own about
 * being open; the parent passes that in.
 */
import { Animated } from 'react-native';
import { Icon } from 'react-native-paper';

import { useAppTheme } from '@/theme/useAppTheme';

import { HIDDEN } from '../motion/hidden';
import { useMovingValue } from '../motion/useMovingValue';

interface TurningChevronProps {
  isOpen: boolean;
  size?: number;
  color?: string;
}

/** Points down, and turns over while what it belongs to is open. */
export function TurningChevron({ isOpen, size = 24, color }: TurningChevronProps) {
  const { colors } = useAppTheme();
  const turn = useMovingValue(isOpen ? 1 : 0, { duration: 'fast' });
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '180deg'] });
  return (
    <Animated.View {...HIDDEN} style={{ transform: [{ rotate }] }}>
      <Icon source="chevron-down" size={size} color={color ?? colors.onSurfaceVariant} />
    </Animated.View>
  );
}
