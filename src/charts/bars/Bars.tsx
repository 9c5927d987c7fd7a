import { Animated, StyleSheet } from 'react-native';
import { Path, Svg } from 'react-native-svg';

import { useAppTheme } from '@/theme/useAppTheme';

import type { BarDatum } from './bar';
import { barBoxes, lyingBarBoxes } from './barLayout';
import { toFigure } from '../drawing/figures';
import { barPath } from '../drawing/paths';
import { resolveColor, type ChartColor } from '../drawing/resolveColor';
import { between, growFrom, SCALE_FROM } from '../drawing/useChartMotion';

interface BarsProps {
  data: readonly BarDatum[];
  /** The figure that a bar of full length stands for. */
  scaleEnd: number;
  width: number;
  height: number;
  /** The edge that the bars stand on. */
  base: 'bottom' | 'left';
  color: ChartColor;
  /** All other bars step back. */
  selectedKey?: string;
  dimOthers?: number;
  entrance: Animated.Value | null;
}

/**
 * The bars of a chart without its texts. A figure that isn't above zero is a stub in the colour of the track.
 */
export function Bars({
  data,
  scaleEnd,
  width,
  height,
  base,
  color,
  selectedKey,
  dimOthers,
  entrance,
}: BarsProps) {
  const theme = useAppTheme();
  const { chart } = theme.app;
  const values = data.map(({ value }) => toFigure(value));
  const boxes =
    base === 'bottom'
      ? barBoxes(values, scaleEnd, { width, height }, chart)
      : lyingBarBoxes(values, scaleEnd, { width, height });

  return (
    <Animated.View style={[styles.layer, entrance && growFrom(base, between(entrance, SCALE_FROM))]}>
      <Svg width={width} height={height}>
        {boxes.map((box, index) => {
          const bar = data[index];
          if (!bar) return null;
          if (toFigure(bar.value) <= 0) {
            return <Path key={bar.key} d={barPath(box, 0)} fill={theme.colors.chartTrack} />;
          }
          const isDimmed = selectedKey !== undefined && selectedKey !== bar.key;
          return (
            <Path
              key={bar.key}
              d={barPath(box, chart.barRadius, base === 'bottom' ? 'top' : 'right')}
              fill={resolveColor(theme, bar.color ?? color)}
              opacity={isDimmed ? (dimOthers ?? chart.dimOthers) : 1}
            />
          );
        })}
      </Svg>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', top: 0, left: 0 },
});
