/*
 * Draws a laid-out line chart as one SVG, adding colours and pens to the points and levels that
 * `lineLayout` has worked out. `splitLine` cuts the line into a solid and a dashed run, and the
 * path helpers turn points into path text. Later elements cover earlier ones, so the dot comes
 * last and lies on top.
 */
import { Circle, Path, Svg } from 'react-native-svg';

import { useAppTheme } from '@/theme/useAppTheme';

import { splitLine, type LineLayout } from './lineLayout';
import { GridLines } from '../drawing/GridLines';
import { areaPath, linePath } from '../drawing/paths';
import { resolveColor, type ChartColor } from '../drawing/resolveColor';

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
export function LineDrawing({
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
  // With four points and `dashedFrom` 2, the solid run holds points 0 and 1 and the dashed one 1
  // to 3; sharing point 1 leaves no gap. A run of one point has no stroke and is skipped below.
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
