/*
 * Draws a dashed horizontal line over a plot at a given level, with a short word to the right of
 * it. Both parts are placed absolutely from the same corner, so the parent's top left has to be
 * that of the plot.
 */
import { StyleSheet } from 'react-native';
import { Line, Svg } from 'react-native-svg';

import { useAppTheme } from '@/theme/useAppTheme';

import { ChartText } from '../drawing/ChartText';

interface AverageLineProps {
  /** The width of the plot; the word stands beside it. */
  width: number;
  height: number;
  /**
   * Measured downwards from the top of the plot, as `y` is in the Svg.
   */
  level: number;
  lineHeight: number;
}

/** The same in every language. */
export const AVERAGE_WORD = 'avg';

/**
 * Added to the plot's width, so the caller has to leave room for the word there.
 */
const SPACE_BEFORE_WORD = 4;

/** A dashed line across the bars. */
export function AverageLine({ width, height, level, lineHeight }: AverageLineProps) {
  const { colors } = useAppTheme();
  // Half a line is taken off to centre the word on the line: a level of 60 with a line height of
  // 16 puts its top at 52.
  return (
    <>
      <Svg width={width} height={height} style={styles.layer}>
        <Line
          x1={0}
          x2={width}
          y1={level}
          y2={level}
          stroke={colors.onSurfaceVariant}
          strokeWidth={1.5}
          strokeDasharray={[4, 4]}
        />
      </Svg>
      <ChartText style={[styles.word, { left: width + SPACE_BEFORE_WORD, top: level - lineHeight / 2 }]}>
        {AVERAGE_WORD}
      </ChartText>
    </>
  );
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', top: 0, left: 0 },
  word: { position: 'absolute' },
});
