/*
 * Draws a track and, over its left part, a fill whose width is the fraction in percent. Movement
 * comes only from the optional scale, a transform that leaves that width as it is.
 */
import { Animated, StyleSheet, View } from 'react-native';

import { HIDDEN } from '@/components/motion/hidden';
import { useAppTheme } from '@/theme/useAppTheme';

import { resolveColor, type ChartColor } from './resolveColor';
import { growFrom } from './useChartMotion';

interface MeterProps {
  /** The filled part, from 0 to 1. */
  fraction: number;
  height: number;
  corner: number;
  color: ChartColor;
  /** Stretches the filled part while it moves. */
  scale?: Parameters<typeof growFrom>[1] | null;
}

/** A thin track, filled from the left. */
export function Meter({ fraction, height, corner, color, scale }: MeterProps) {
  const theme = useAppTheme();
  // A fraction of 0.25 fills 25%. At 0 the fill is left out altogether, so no sliver of colour
  // remains.
  return (
    <View
      {...HIDDEN}
      style={[styles.track, { height, borderRadius: corner, backgroundColor: theme.colors.chartTrack }]}
    >
      {fraction > 0 && (
        <Animated.View
          style={[
            { width: `${fraction * 100}%`, height, borderRadius: corner },
            { backgroundColor: resolveColor(theme, color) },
            scale && growFrom('left', scale),
          ]}
        />
      )}
    </View>
  );
}

/**
 * Clips the fill to the track's rounded ends, which matters when it is narrower than its own
 * corners.
 */
const styles = StyleSheet.create({
  track: { overflow: 'hidden' },
});
