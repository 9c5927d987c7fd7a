/*
 * Draws a short series as a line, with an optional fill down to the level of zero and a dot at the
 * end. The values are keyed, steadied and turned into figures, and `sparkLayout` places them in
 * the measured width. The entrance takes one of two ways: the opacity of the whole box, or an
 * `EntranceCover` rendered after the drawing. A series with fewer than two figures other than 0
 * renders nothing.
 */
import { Animated, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { Circle, Path, Svg } from 'react-native-svg';

import { HIDDEN } from '@/components/motion/hidden';
import { useAppTheme } from '@/theme/useAppTheme';

import { toFigure, type Figure } from './drawing/figures';
import { areaPath, linePath } from './drawing/paths';
import { resolveColor, type ChartColor } from './drawing/resolveColor';
import { useChartMotion } from './drawing/useChartMotion';
import { useChartWidth } from './drawing/useChartWidth';
import { useSteadyData } from './drawing/useSteadyData';
import { EntranceCover } from './lines/EntranceCover';
import { sparkLayout } from './lines/lineLayout';

interface SparklineProps {
  values: readonly Figure[];
  height?: number;
  color?: ChartColor;
  /** Fills what lies between the line and zero. */
  fill?: boolean;
  fillOpacity?: number;
  /** Puts a dot on the last value. */
  highlightLast?: boolean;
  /** Appears as a whole, or from its beginning. */
  entrance?: 'fade' | 'wipe';
  /** The colour that the line stands on. */
  surface?: ChartColor;
  animate?: boolean;
  style?: StyleProp<ViewStyle>;
}

const DOT_RADIUS = 3;

/** A small trend beside a figure that says the same; nothing unless two values differ from 0. */
export function Sparkline({
  values,
  height = 40,
  color = 'primary',
  fill = true,
  fillOpacity = 0.2,
  highlightLast = true,
  entrance: kind = 'fade',
  surface = 'surface',
  animate,
  style,
}: SparklineProps) {
  const theme = useAppTheme();
  const [width, measure] = useChartWidth();
  // The separator keeps different series apart: [1, 23] gives 1|23 and [12, 3] gives 12|3, which
  // would be equal without it.
  const dataKey = values.join('|');
  // Steadied before the mapping, because `map` returns a new array on each render.
  const figures = useSteadyData(values, dataKey).map(toFigure);
  const { entrance, fade } = useChartMotion({
    animate,
    dataKey,
    duration: kind === 'wipe' ? 'chart' : 'slow',
  });
  // Has to stay below all the hooks, since React needs the same hooks in the same order on each
  // render. The figures 0, 5, 0 give nothing, while 5, 5 give a flat line: the test counts figures
  // other than zero, not changes.
  if (figures.filter((value) => value !== 0).length < 2) return null;

  const { line, zeroLevel } = sparkLayout(figures, { width, height });
  // The pair of zeros stands in for the last point when the layout has no points, so that the dot
  // still gets numbers.
  const [dotX, dotY] = line.at(-1) ?? [0, 0];
  const lineColor = resolveColor(theme, color);

  // With `fade` the two animated values are multiplied, so either can dim the box. With `wipe` the
  // opacity follows `fade` alone and the cover does the rest; it is given `surface`, which should
  // match the background or the cover will show.
  return (
    <Animated.View
      {...HIDDEN}
      onLayout={measure}
      style={[
        styles.box,
        { height, opacity: entrance && kind === 'fade' ? Animated.multiply(fade, entrance) : fade },
        style,
      ]}
    >
      <Svg width={width} height={height}>
        {fill && <Path d={areaPath(line, zeroLevel)} fill={lineColor} fillOpacity={fillOpacity} />}
        <Path
          d={linePath(line)}
          stroke={lineColor}
          strokeWidth={2}
          strokeLinejoin="round"
          strokeLinecap="round"
          fill="none"
        />
        {highlightLast && <Circle cx={dotX} cy={dotY} r={DOT_RADIUS} fill={lineColor} />}
      </Svg>
      {entrance && kind === 'wipe' && <EntranceCover entrance={entrance} width={width} surface={surface} />}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  box: { alignSelf: 'stretch', overflow: 'hidden' },
});
