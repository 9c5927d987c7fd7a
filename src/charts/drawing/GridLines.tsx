import { Line } from 'react-native-svg';

import { useAppTheme } from '@/theme/useAppTheme';

interface GridLinesProps {
  width: number;
  /** Their distances from the top. */
  levels: readonly number[];
}

/** The level lines behind a drawing, to be put into it. */
export function GridLines({ width, levels }: GridLinesProps) {
  const { colors, app } = useAppTheme();
  return levels.map((y) => (
    <Line
      key={y}
      x1={0}
      x2={width}
      y1={y}
      y2={y}
      stroke={colors.chartGrid}
      strokeWidth={app.chart.gridWidth}
    />
  ));
}
