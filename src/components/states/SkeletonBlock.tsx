import { use } from 'react';
import { Animated, type DimensionValue, type StyleProp, type ViewStyle } from 'react-native';

import { radius as corners } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { RESTING_OPACITY, ShimmerContext } from './ShimmerContext';
import { HIDDEN } from '../motion/hidden';

interface SkeletonBlockProps {
  width?: DimensionValue;
  height?: number;
  radius?: keyof typeof corners | number;
  /** As wide as it is high. */
  circle?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Stands where a text, a picture or a field will be. */
export function SkeletonBlock({
  width = '100%',
  height = 16,
  radius = 'sm',
  circle = false,
  style,
}: SkeletonBlockProps) {
  const { colors } = useAppTheme();
  const shimmer = use(ShimmerContext);
  const corner = typeof radius === 'number' ? radius : (corners[radius] ?? corners.sm);

  return (
    <Animated.View
      {...HIDDEN}
      style={[
        { height, backgroundColor: colors.surfaceContainerHighest, opacity: shimmer ?? RESTING_OPACITY },
        circle ? { width: height, borderRadius: height / 2 } : { width, borderRadius: corner },
        style,
      ]}
    />
  );
}
