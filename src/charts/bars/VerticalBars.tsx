/*
 * Draws upright bars with grid lines, an optional average line, names under the axis and a callout
 * for the touched bar. The measured width, less the room for the average word, is split into equal
 * slots, and bars, touches, callout and names all use that slot, so they stay in line. The visible
 * layers are separate from one transparent view on top, which takes the touches and carries the
 * spoken label. Touching, stepping, the caller and the highlight can each choose a bar, in a fixed
 * order of rank.
 */
import { Animated, StyleSheet, View } from 'react-native';
import { Line, Svg } from 'react-native-svg';

import { HIDDEN } from '@/components/motion/hidden';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import { axisLabels, axisTextWidth } from './axisLabels';
import { barTitle, DRAWN_FIELDS, highlightedKey, type BarsLook } from './bar';
import { levelOf, scaleEndOf, TOP_INSET } from './barLayout';
import { Bars } from './Bars';
import { useBarSteps } from './useBarSteps';
import { useBarTouch } from './useBarTouch';
import { Callout } from '../Callout';
import { ChartText, GridLines } from '../drawing/ChartPicture';
import { toFigure } from '../drawing/figures';
import { useChartMotion } from '../drawing/useChartMotion';
import { useChartCard, useChartFontScale, useChartWidth } from '../drawing/useChartWidth';
import { dataKeyOf, useSteadyData } from '../drawing/useSteadyData';

export interface VerticalBarsProps extends BarsLook {
  /** The height of the plot, without the texts above and below it. */
  height?: number;
  /** Draws a dashed line at this value, if it is above zero. */
  average?: number;
  /** Called when a touch or the screen reader comes to a bar. */
  onSelect?: (key: string) => void;
  /** The least step from one labelled bar to the next. */
  labelEvery?: number;
}

/**
 * For a font scale of 1; the component multiplies it by the scale.
 */
const LINE_HEIGHT = 16;

/** Between the plot and the names under it. */
const AXIS_GAP = 4;
const LEAST_TOUCH_SIZE = 48;

/** Upright bars in the order of time, with a callout for the one under the finger. */
export function VerticalBars({
  data,
  formats,
  spoken,
  height = 176,
  average = 0,
  color = 'chart1',
  dimOthers,
  selectedKey,
  onSelect,
  labelEvery,
  animate,
  testID,
  accessibilityLabel,
}: VerticalBarsProps) {
  const t = useT();
  const { chart } = useAppTheme().app;
  const card = useChartCard();
  const fontScale = useChartFontScale();
  const [width, measure] = useChartWidth();
  const dataKey = dataKeyOf(data, DRAWN_FIELDS);
  // Labels, titles and captions aren't part of the key, so the callout and the names under the
  // axis read `data` and not this copy.
  const drawn = useSteadyData(data, dataKey);
  const { entrance, fade } = useChartMotion({ animate, dataKey });

  // An average of 0, below zero, NaN or infinite counts as none: it gets no line, no room for the
  // word and no part in the scale.
  const hasAverage = Number.isFinite(average) && average > 0;
  const averageWord = t('common.charts.average');
  const wordWidth = hasAverage ? axisTextWidth(averageWord, fontScale) : 0;
  // The word stands to the right of the plot, so its width is taken off here. The lower bound
  // keeps the plot from going negative when the word is wider than the chart.
  const plotWidth = Math.max(0, Math.floor(width - wordWidth));
  // In a plot 343 wide, 7 bars get 49 each. With no bars this isn't a finite number, but then
  // there are no labels to place either.
  const slot = plotWidth / data.length;
  const lineHeight = Math.ceil(LINE_HEIGHT * fontScale);
  // The average takes part, or a line above the highest bar would leave the plot.
  const scaleEnd = scaleEndOf(drawn, hasAverage ? average : 0);

  const { touchedIndex, touchHandlers } = useBarTouch(data, slot, onSelect);
  const { steppedKey, stepProps } = useBarSteps(data, formats.exact, onSelect);
  // Undefined when the index fits no bar, and then there is no callout and the next choice counts.
  const touched = data[touchedIndex];
  // From the most direct to the weakest: the finger, the caller's choice, the bar reached by
  // stepping, the highlighted one. A touch therefore outranks `selectedKey` for as long as it
  // lasts.
  const chosenKey = touched?.key ?? selectedKey ?? steppedKey ?? highlightedKey(data);

  // The lowest grid line is raised by half its own breadth, or the Svg would cut it. In a plot 176
  // high the middle one is at 176 - 0.5 * 168 = 92 and the top one at 8. The callout points at the
  // middle of its slot: index 2 with slots of 49 gives 122.5. `spoken()` is called only when
  // neither the caller nor the card has a text. The names are placed absolutely and take no space,
  // so their row needs an explicit height.
  return (
    <View onLayout={measure} testID={testID}>
      <ChartText {...HIDDEN} style={styles.scaleEnd}>
        {formats.label(scaleEnd)}
      </ChartText>
      <Animated.View style={{ height, opacity: fade }}>
        <View {...HIDDEN}>
          <Svg width={plotWidth} height={height}>
            <GridLines
              width={plotWidth}
              levels={[height - chart.gridWidth / 2, levelOf(scaleEnd / 2, scaleEnd, height), TOP_INSET]}
            />
          </Svg>
          <Bars
            data={drawn}
            scaleEnd={scaleEnd}
            width={plotWidth}
            height={height}
            base="bottom"
            color={color}
            selectedKey={chosenKey}
            dimOthers={dimOthers}
            entrance={entrance}
          />
          {hasAverage && (
            <AverageLine
              word={averageWord}
              width={plotWidth}
              height={height}
              level={levelOf(average, scaleEnd, height)}
              lineHeight={lineHeight}
            />
          )}
        </View>
        <View
          accessible
          aria-label={accessibilityLabel ?? card?.accessibilitySummary ?? spoken()}
          {...stepProps}
          {...touchHandlers}
          style={[styles.touchArea, { width: plotWidth, height }]}
          testID={testID && `${testID}-plot`}
        />
        {touched && (
          <Callout
            title={barTitle(touched)}
            value={formats.exact(toFigure(touched.value))}
            caption={touched.caption}
            anchorX={(touchedIndex + 0.5) * slot}
            width={width}
          />
        )}
      </Animated.View>
      <View {...HIDDEN} style={{ height: lineHeight + AXIS_GAP }}>
        {axisLabels(
          data.map(({ label }) => label),
          { slot, fontScale, every: labelEvery },
        ).map(({ key, text, left, width: room, align }) => (
          <ChartText key={key} style={[styles.axisLabel, { left, width: room, textAlign: align }]}>
            {text}
          </ChartText>
        ))}
      </View>
    </View>
  );
}

interface AverageLineProps {
  word: string;
  /** The width of the plot; the word stands beside it. */
  width: number;
  height: number;
  /**
   * Comes from `levelOf`, the same reckoning that gives the bars their heights, so line and bars
   * can be compared by eye.
   */
  level: number;
  lineHeight: number;
}

/**
 * The word's room was reserved with `axisTextWidth`, which adds 8 to the text, so this gap fits
 * inside it.
 */
const SPACE_BEFORE_WORD = 4;

/** A dashed line across the bars. */
function AverageLine({ word, width, height, level, lineHeight }: AverageLineProps) {
  const { colors } = useAppTheme();
  // The word is moved up by half a line height, which puts its middle on the dashed line.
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
        {word}
      </ChartText>
    </>
  );
}

/**
 * The touch area keeps a size of at least 48 each way, even where the plot under it is smaller.
 */
const styles = StyleSheet.create({
  scaleEnd: { alignSelf: 'flex-start', marginBottom: 2 },
  touchArea: {
    position: 'absolute',
    top: 0,
    left: 0,
    minWidth: LEAST_TOUCH_SIZE,
    minHeight: LEAST_TOUCH_SIZE,
  },
  axisLabel: { position: 'absolute', top: AXIS_GAP },
  layer: { position: 'absolute', top: 0, left: 0 },
  word: { position: 'absolute' },
});
