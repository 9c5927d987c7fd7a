/*
 * Lays out a bar chart in three columns: names, lying bars and figures. The columns are separate
 * views, so their rows meet just because all of them use one `rowHeight`, which is worked out from
 * the font scale and the longest name. The names and figures get their widths first and the bars
 * take what is left. Texts come from `data`, while the bars are drawn from its steadied copy,
 * whose key leaves out the label.
 */
import { StyleSheet, View, type StyleProp, type TextStyle } from 'react-native';

import { Text } from '@/components/display/Text';
import { useCrowded } from '@/components/layout/useCrowded';
import { HIDDEN } from '@/components/motion/hidden';
import { estimateTextWidth } from '@/format/fitText';
import { maxFontScale, spacing } from '@/theme/tokens';

import { DRAWN_FIELDS, highlightedKey, type BarsLook } from './bar';
import { nameColumnWidth, scaleEndOf } from './barLayout';
import { Bars } from './Bars';
import { ChartPicture } from '../drawing/ChartPicture';
import { toFigure } from '../drawing/figures';
import { useChartMotion } from '../drawing/useChartMotion';
import { useChartFontScale, useChartWidth } from '../drawing/useChartWidth';
import { dataKeyOf, useSteadyData } from '../drawing/useSteadyData';

/**
 * The line heights here are for a font scale of 1; the row height multiplies them by the scale.
 */
const LINE_HEIGHT = 20;
/** The height of a line where a name has two. */
const TIGHT_LINE_HEIGHT = 16;
const LEAST_ROW_HEIGHT = 32;
/**
 * Used to estimate both the names and the figures, so it should stay in step with the text
 * variants that `RowText` gets.
 */
const FONT_SIZE = 14;
const LEAST_VALUE_WIDTH = 40;

/** Bars that lie: a row for each, with its name on the left and its figure on the right. */
export function HorizontalBars({
  data,
  formats,
  spoken,
  color = 'chart1',
  dimOthers,
  selectedKey,
  animate,
  testID,
  accessibilityLabel,
}: BarsLook) {
  const fontScale = useChartFontScale();
  const [width, measure] = useChartWidth();
  const dataKey = dataKeyOf(data, DRAWN_FIELDS);
  // The key covers the key, value, highlight and colour of each bar. A new label alone doesn't
  // change it, so the names below are read from `data`.
  const drawn = useSteadyData(data, dataKey);
  const { entrance, fade } = useChartMotion({ animate, dataKey });

  const valueTexts = data.map(({ value }) => formats.label(toFigure(value)));
  const nameWidth = nameColumnWidth(width, useCrowded());
  // One long name gives every row two lines. Rows of different heights wouldn't fit
  // `lyingBarBoxes`, which divides the height evenly.
  const needsTwoLines = data.some(({ label }) => textWidth(label, fontScale) > nameWidth);
  const nameHeight = needsTwoLines ? 2 * TIGHT_LINE_HEIGHT : LINE_HEIGHT;
  // Two lines at a font scale of 1.5 need 2 * 16 * 1.5 = 48, plus the spacing. Short names at a
  // small scale still get 32.
  const rowHeight = Math.max(LEAST_ROW_HEIGHT, Math.ceil(nameHeight * fontScale) + spacing.md);
  // `Bars` gets this height and divides it by the number of bars, which gives `rowHeight` back and
  // puts each bar in the middle of its row.
  const height = rowHeight * data.length;
  const valueWidth = valueColumnWidth(valueTexts, fontScale);
  // The two gaps between the three columns are taken off as well. The lower bound keeps the width
  // from going negative when the texts need more than the chart has.
  const barWidth = Math.max(0, width - nameWidth - valueWidth - 2 * spacing.sm);
  // The caller's choice comes before the highlighted bar. If there is neither, the key is
  // undefined and `Bars` dims nothing.
  const chosenKey = selectedKey ?? highlightedKey(data);

  return (
    <ChartPicture
      accessibilityLabel={accessibilityLabel}
      spoken={spoken}
      fade={fade}
      onLayout={measure}
      style={styles.chart}
      testID={testID}
    >
      <View {...HIDDEN} style={{ width: nameWidth }}>
        {data.map(({ key, label }) => (
          <RowText
            key={key}
            variant="bodyMedium"
            rowHeight={rowHeight}
            lines={needsTwoLines ? 2 : 1}
            style={needsTwoLines && styles.tight}
          >
            {label}
          </RowText>
        ))}
      </View>
      <View {...HIDDEN} style={{ width: barWidth, height }}>
        <Bars
          data={drawn}
          scaleEnd={scaleEndOf(drawn)}
          width={barWidth}
          height={height}
          base="left"
          color={color}
          selectedKey={chosenKey}
          dimOthers={dimOthers}
          entrance={entrance}
        />
      </View>
      <View {...HIDDEN} style={{ minWidth: valueWidth }}>
        {valueTexts.map((text, index) => (
          <RowText key={data[index]?.key} variant="labelLarge" rowHeight={rowHeight} style={styles.value}>
            {text}
          </RowText>
        ))}
      </View>
    </ChartPicture>
  );
}

interface RowTextProps {
  variant: 'bodyMedium' | 'labelLarge';
  rowHeight: number;
  lines?: number;
  style?: StyleProp<TextStyle>;
  children: string;
}

/**
 * Centres the text in a box of the common row height. The cap on the font scale is the one that
 * `textWidth` reckons with, so the estimate and the text grow alike.
 */
function RowText({ variant, rowHeight, lines = 1, style, children }: RowTextProps) {
  return (
    <View style={[styles.row, { height: rowHeight }]}>
      <Text variant={variant} numberOfLines={lines} maxFontSizeMultiplier={maxFontScale.chart} style={style}>
        {children}
      </Text>
    </View>
  );
}

/**
 * With no texts the inner maximum is -Infinity, and the column falls back to 40.
 */
function valueColumnWidth(texts: readonly string[], fontScale: number): number {
  const widths = texts.map((text) => textWidth(text, fontScale));
  return Math.max(LEAST_VALUE_WIDTH, Math.ceil(Math.max(...widths)) + spacing.xs);
}

function textWidth(text: string, fontScale: number): number {
  return estimateTextWidth({
    text,
    fontSize: FONT_SIZE,
    fontScale,
    maxFontSizeMultiplier: maxFontScale.chart,
  });
}

const styles = StyleSheet.create({
  chart: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 48 },
  row: { justifyContent: 'center' },
  tight: { lineHeight: TIGHT_LINE_HEIGHT },
  value: { textAlign: 'right', fontVariant: ['tabular-nums'] },
});
