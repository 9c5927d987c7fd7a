import { StyleSheet, View } from 'react-native';
import { Circle, Path, Svg } from 'react-native-svg';

import { HIDDEN } from '@/components/motion/hidden';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ChartPicture, ChartText, GridLines } from './drawing/ChartPicture';
import { toFigure } from './drawing/figures';
import { areaPath, linePath } from './drawing/paths';
import { resolveColor, type ChartColor } from './drawing/resolveColor';
import { useChartMotion } from './drawing/useChartMotion';
import { useChartFontScale, useChartWidth } from './drawing/useChartWidth';
import { dataKeyOf, useSteadyData } from './drawing/useSteadyData';
import { valueFormatters, type FormatValue, type ValueType, type ValueUnit } from './drawing/valueFormats';
import { EntranceCover } from './lines/EntranceCover';
import { DRAWN_FIELDS, lineLayout, splitLine, type LineLayout, type LinePoint } from './lines/lineLayout';

interface LineChartProps {
  points: readonly LinePoint[];
  valueType?: ValueType;
  /** The unit of the values, when they are quantities. */
  unit?: ValueUnit;
  /** The height of the plot, without the texts above and below it. */
  height?: number;
  color?: ChartColor;
  /** Fills what lies between the line and zero. */
  area?: boolean;
  /** Shades the likely range of the points that have one. */
  band?: boolean;
  /** The index of the first point that is only expected. */
  dashedFrom?: number;
  /** The colour that the chart stands on. */
  surface?: ChartColor;
  animate?: boolean;
  /** Writes the figure at which the scale ends. */
  formatTop?: FormatValue;
  testID?: string;
  accessibilityLabel?: string;
}

const LINE_HEIGHT = 16;

/** Values over time as a line; nothing with fewer than two points. */
export function LineChart({
  points,
  valueType,
  unit,
  height = 160,
  color = 'chart1',
  area = true,
  band = false,
  dashedFrom,
  surface = 'surface',
  animate,
  formatTop,
  testID,
  accessibilityLabel,
}: LineChartProps) {
  const t = useT();
  const fontScale = useChartFontScale();
  const [width, measure] = useChartWidth();
  const dataKey = dataKeyOf(points, DRAWN_FIELDS);
  const drawn = useSteadyData(points, dataKey);
  const { entrance, fade } = useChartMotion({ animate, dataKey });

  const [first, second] = points;
  const last = points.at(-1);
  if (!first || !second || !last) return null;

  const { label, exact } = valueFormatters(valueType, { unit });
  const layout = lineLayout(drawn, { width, height, band });
  const spoken = () =>
    t('common.charts.lineFromTo', {
      from: first.label ?? '',
      fromValue: exact(toFigure(first.y)),
      to: last.label ?? '',
      toValue: exact(toFigure(last.y)),
    }).replace(/\s+/g, ' ');

  return (
    <View onLayout={measure} testID={testID}>
      <ChartText {...HIDDEN} style={styles.scaleEnd}>
        {(formatTop ?? label)(layout.scaleEnd)}
      </ChartText>
      <ChartPicture
        accessibilityLabel={accessibilityLabel}
        spoken={spoken}
        fade={fade}
        style={[styles.plot, { height }]}
      >
        <View {...HIDDEN}>
          <LineDrawing
            layout={layout}
            width={width}
            height={height}
            color={color}
            area={area}
            dashedFrom={dashedFrom}
            surface={surface}
          />
        </View>
        {entrance && <EntranceCover entrance={entrance} width={width} surface={surface} />}
      </ChartPicture>
      <View {...HIDDEN} style={[styles.ends, { minHeight: Math.ceil(LINE_HEIGHT * fontScale) + spacing.xs }]}>
        <ChartText style={styles.end}>{first.label}</ChartText>
        <ChartText style={[styles.end, styles.lastEnd]}>{last.label}</ChartText>
      </View>
    </View>
  );
}

interface LineDrawingProps {
  layout: LineLayout;
  width: number;
  height: number;
  color: ChartColor;
  area: boolean;
  /** The index of the first point that is only expected. */
  dashedFrom?: number;
  /** The colour that the chart stands on. */
  surface: ChartColor;
}

const BAND_OPACITY = 0.16;
const AREA_OPACITY = 0.12;
const DASHES = [6, 4];
const DOT_RADIUS = 4;

/** The plot of a line chart, from its grid up to the dot on the last point. */
function LineDrawing({
  layout: { line, band, gridLevels, zeroLevel },
  width,
  height,
  color,
  area,
  dashedFrom,
  surface,
}: LineDrawingProps) {
  const theme = useAppTheme();
  const lineColor = resolveColor(theme, color);
  const pen = { stroke: lineColor, strokeWidth: 2, strokeLinejoin: 'round', fill: 'none' } as const;
  const { solid, dashed } = splitLine(line, dashedFrom);
  const [dotX, dotY] = line.at(-1) ?? [0, 0];

  return (
    <Svg width={width} height={height}>
      <GridLines width={width} levels={gridLevels} />
      {band.length > 0 && <Path d={`${linePath(band)}Z`} fill={lineColor} fillOpacity={BAND_OPACITY} />}
      {area && <Path d={areaPath(line, zeroLevel)} fill={lineColor} fillOpacity={AREA_OPACITY} />}
      {solid.length > 1 && <Path d={linePath(solid)} {...pen} strokeLinecap="round" />}
      {dashed.length > 1 && <Path d={linePath(dashed)} {...pen} strokeDasharray={DASHES} />}
      <Circle
        cx={dotX}
        cy={dotY}
        r={DOT_RADIUS}
        fill={lineColor}
        stroke={resolveColor(theme, surface)}
        strokeWidth={2}
      />
    </Svg>
  );
}

/** A line chart that is always filled down to zero, for balances. */
export function AreaChart(props: LineChartProps) {
  return <LineChart {...props} area />;
}

const styles = StyleSheet.create({
  scaleEnd: { alignSelf: 'flex-start', marginBottom: 2 },
  plot: { overflow: 'hidden' },
  ends: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing.sm, paddingTop: spacing.xs },
  end: { flexShrink: 1 },
  lastEnd: { textAlign: 'right' },
});
