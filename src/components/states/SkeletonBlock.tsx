/*
 * Draws one grey block of a loading outline, working out its size, corners and colour, and leaves
 * the movement to MovingView. It pulses only while the nearest ShimmerContext says so; without a
 * provider the context is false and the block rests.
 */
import { use } from 'react';
import type { DimensionValue, StyleProp, ViewStyle } from 'react-native';

import { MovingView } from '@/platform/MovingView';
import { motion } from '@/theme/motion';
import { radius as corners } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ShimmerContext } from './ShimmerContext';
import { HIDDEN } from '../motion/hidden';

const RESTING_OPACITY = 0.75;

interface SkeletonBlockProps {
  width?: DimensionValue;
  /**
   * With `circle` this settles everything: 40 gives a block 40 wide with corners of 20, and
   * `width` and `radius` are ignored.
   */
  height?: number;
  radius?: keyof typeof corners | number;
  /** As wide as it is high. */
  circle?: boolean;
  /**
   * Applied last, so it wins over the size and corners worked out here.
   */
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
  const isShimmering = use(ShimmerContext);
  // A number is used as it is; a name is looked up in the theme, and an unknown one falls back to
  // `sm`.
  const corner = typeof radius === 'number' ? radius : (corners[radius] ?? corners.sm);

  return (
    <MovingView
      {...HIDDEN}
      moving={isShimmering}
      from={{ opacity: 0.55 }}
      duration={motion.duration.skeletonHalf}
      easing={motion.easing.loop}
      repeat="back"
      style={[
        { height, backgroundColor: colors.surfaceContainerHighest, opacity: RESTING_OPACITY },
        circle ? { width: height, borderRadius: height / 2 } : { width, borderRadius: corner },
        style,
      ]}
    />
  );
}
