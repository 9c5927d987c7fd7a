import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { Text } from '@/components/display/Text';
import { useBillingPath } from '@/components/motion/BillingPath';
import { HIDDEN } from '@/components/motion/hidden';
import { useReducedMotion } from '@/components/motion/useMotion';
import { motion, timing } from '@/theme/motion';
import { useAppTheme } from '@/theme/useAppTheme';

import { toFraction } from './drawing/figures';
import { Meter } from './drawing/Meter';
import type { ChartColor } from './drawing/resolveColor';
import { SCALE_FROM } from './drawing/useChartMotion';

interface ProgressBarProps {
  /** The filled part, from 0 to 1. */
  value?: number;
  tone?: ChartColor;
  height?: number;
  /** Where a limit or a target is, from 0 to 1. */
  marker?: number;
  label?: string;
  /** Unless given, the bar moves except where a cashier has people waiting. */
  animate?: boolean;
  accessibilityLabel?: string;
  testID?: string;
  style?: StyleProp<ViewStyle>;
}

const GROWTH_MS = 400;
const MARKER_WIDTH = 2;
/** How far the marker stands out above and below the bar. */
const MARKER_REACH = 3;

/** A share of a whole as a bar. Without a name it repeats what stands beside it, and a screen reader passes over it. */
export function ProgressBar({
  value = 0,
  tone = 'primary',
  height = 8,
  marker,
  label,
  animate,
  accessibilityLabel = label,
  testID,
  style,
}: ProgressBarProps) {
  const { colors } = useAppTheme();
  const fraction = toFraction(value);
  const scale = useGrowth(fraction, animate);

  return (
    <View
      {...(accessibilityLabel ? { accessible: true, role: 'progressbar' } : HIDDEN)}
      aria-label={accessibilityLabel}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(fraction * 100)}
      style={[styles.meter, style]}
      testID={testID}
    >
      {label && (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {label}
        </Text>
      )}
      <View>
        <Meter fraction={fraction} height={height} corner={height / 2} color={tone} scale={scale} />
        {marker !== undefined && (
          <View
            style={[
              styles.marker,
              { left: `${toFraction(marker) * 100}%`, backgroundColor: colors.onSurfaceVariant },
            ]}
          />
        )}
      </View>
    </View>
  );
}

/** Lets the bar grow or shrink from the length that was seen before; null when it doesn't move. */
function useGrowth(fraction: number, animate?: boolean): Animated.Value | null {
  const isBilling = useBillingPath();
  const reduced = useReducedMotion();
  const [isMoving] = useState(!reduced && (animate ?? !isBilling));
  const [growth, setGrowth] = useState({ fraction, scale: scaleBetween(0, fraction) });
  // A new value in the same drawing: the bar is never seen at its full new length first.
  if (growth.fraction !== fraction) {
    setGrowth({ fraction, scale: scaleBetween(growth.fraction, fraction) });
  }

  const grow = useEffectEvent((scale: Animated.Value) =>
    timing(scale, 1, { duration: GROWTH_MS, easing: motion.easing.emphasizedDecelerate, reduced }),
  );

  useEffect(() => {
    if (!isMoving) return;
    const growing = grow(growth.scale);
    growing.start();
    return () => growing.stop();
  }, [isMoving, growth.scale]);

  return isMoving ? growth.scale : null;
}

/** The old length in relation to the new one. */
function scaleBetween(before: number, after: number): Animated.Value {
  return new Animated.Value(after > 0 ? before / after || SCALE_FROM : 1);
}

const styles = StyleSheet.create({
  meter: { gap: 6 },
  marker: {
    position: 'absolute',
    top: -MARKER_REACH,
    bottom: -MARKER_REACH,
    width: MARKER_WIDTH,
    marginLeft: -MARKER_WIDTH / 2,
    borderRadius: MARKER_WIDTH / 2,
  },
});
