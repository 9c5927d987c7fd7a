/*
 * Draws segments side by side in one rounded bar and gives `ChartPicture` a way to put them into
 * words. `segmentLayout` turns the steadied values and the measured width into a list of spans,
 * which is matched to the segments by index. A segment without a span is left out, and if there
 * are no spans at all the bar shows a plain track. The drawing grows from the left during the
 * entrance, while `fade` is handed to the picture as a whole.
 */
import { Animated, StyleSheet } from 'react-native';
import { Rect, Svg } from 'react-native-svg';

import { HIDDEN } from '@/components/motion/hidden';
import { useT } from '@/i18n/useLanguage';
import { radius } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ChartPicture } from './drawing/ChartPicture';
import { resolveColor } from './drawing/resolveColor';
import { segmentLayout } from './drawing/segmentLayout';
import { between, growFrom, SCALE_FROM, useChartMotion } from './drawing/useChartMotion';
import { useChartWidth } from './drawing/useChartWidth';
import { dataKeyOf, useSteadyData } from './drawing/useSteadyData';
import { valueFormatters, type ValueType, type ValueUnit } from './drawing/valueFormats';
import { DRAWN_FIELDS, type ChartSegment } from './shares/series';
import { compositionSummary } from './shares/shareText';

interface StackedBarProps {
  segments: readonly ChartSegment[];
  valueType?: ValueType;
  /** The unit of the values, when they are quantities. */
  unit?: ValueUnit;
  height?: number;
  animate?: boolean;
  testID?: string;
  accessibilityLabel?: string;
}

/** The parts of a whole as one bar. */
export function StackedBar({
  segments,
  valueType,
  unit,
  height = 12,
  animate,
  testID,
  accessibilityLabel,
}: StackedBarProps) {
  const t = useT();
  const theme = useAppTheme();
  const { segmentGap, minSegment } = theme.app.chart;
  const [width, measure] = useChartWidth();
  // One key serves both hooks below, so the steadied data and the motion follow the same changes.
  const dataKey = dataKeyOf(segments, DRAWN_FIELDS);
  const drawn = useSteadyData(segments, dataKey);
  const { entrance, fade } = useChartMotion({ animate, dataKey });

  // A radius of more than half the height can't be drawn as a true corner, so a bar 12 high gets
  // at most 6, and less if the token is smaller.
  const corner = Math.min(height / 2, radius.xs);
  // The order of the values has to stay that of `drawn`, because the rendering below looks up each
  // span by the index of its segment.
  const spans = segmentLayout(
    drawn.map(({ value }) => value),
    { length: width, gap: segmentGap, minSize: minSegment },
  );
  // A single span is enough to leave out the track, so the gaps between segments show what lies
  // behind the bar.
  const isEmpty = !spans.some(Boolean);
  // A function, so that the sentence is put together when it is called and not on each render. It
  // reads `segments` itself and uses the exact format, not the drawn sizes.
  const spoken = () => compositionSummary(segments, valueFormatters(valueType, { unit }).exact, t);

  return (
    <ChartPicture
      accessibilityLabel={accessibilityLabel}
      spoken={spoken}
      fade={fade}
      onLayout={measure}
      style={styles.chart}
      testID={testID}
    >
      <Animated.View {...HIDDEN} style={entrance && growFrom('left', between(entrance, SCALE_FROM))}>
        <Svg width={width} height={height}>
          {isEmpty && <Rect width={width} height={height} rx={corner} fill={theme.colors.chartTrack} />}
          {drawn.map(({ key, color = 'chart1' }, index) => {
            // May be missing, and then no `Rect` is drawn. A narrow span gets a smaller corner
            // than the bar: one of size 4 is rounded by 2 at most.
            const span = spans[index];
            return (
              span && (
                <Rect
                  key={key}
                  x={span.start}
                  width={span.size}
                  height={height}
                  rx={Math.min(corner, span.size / 2)}
                  fill={resolveColor(theme, color)}
                />
              )
            );
          })}
        </Svg>
      </Animated.View>
    </ChartPicture>
  );
}

/**
 * The bar is thinner than the chart by default: 12 high, centred in a box of at least 48.
 */
const styles = StyleSheet.create({
  chart: { alignSelf: 'stretch', justifyContent: 'center', minHeight: 48 },
});
