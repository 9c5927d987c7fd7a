import { Animated, StyleSheet } from 'react-native';

import { HIDDEN } from '@/components/motion/hidden';
import { useAppTheme } from '@/theme/useAppTheme';

import { resolveColor, type ChartColor } from '../drawing/resolveColor';
import { between } from '../drawing/useChartMotion';

interface EntranceCoverProps {
  entrance: Animated.Value;
  width: number;
  /** The colour of what the chart stands on. */
  surface: ChartColor;
}

/** Covers a line chart and slides off to the right, so that the line appears from its beginning. */
export function EntranceCover({ entrance, width, surface }: EntranceCoverProps) {
  const theme = useAppTheme();
  return (
    <Animated.View
      {...HIDDEN}
      style={[
        StyleSheet.absoluteFill,
        styles.cover,
        {
          backgroundColor: resolveColor(theme, surface),
          transform: [{ translateX: between(entrance, 0, width) }],
        },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  cover: { pointerEvents: 'none' },
});
