import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Icon } from 'react-native-paper';

import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { HIDDEN } from '@/components/motion/hidden';
import { estimateTextWidth } from '@/format/fitText';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { toFigure } from './drawing/figures';
import { resolveColor } from './drawing/resolveColor';
import { valueFormatters, type FormatValue, type ValueType, type ValueUnit } from './drawing/valueFormats';
import type { ChartSegment } from './shares/series';
import { shareText } from './shares/shareText';

interface ChartLegendProps {
  items: readonly ChartSegment[];
  format?: ValueType | FormatValue;
  /** The unit of the values, when they are quantities. */
  unit?: ValueUnit;
  style?: StyleProp<ViewStyle>;
}

const DOT_SIZE = 10;
const SHARE_WIDTH = 40;
/**
 * With less room for the label the figures go to a line of their own. It has to be a least width: Android overlooks the
 * basis of a row's only flexible part, and wraps nothing.
 */
const LABEL_WIDTH = 96;

/** The parts of a whole with their colours, shares and amounts. */
export function ChartLegend({ items, format, unit, style }: ChartLegendProps) {
  const theme = useAppTheme();
  const { colors, fonts } = theme;
  const { fontScale } = useResponsive();
  const valueText = typeof format === 'function' ? format : valueFormatters(format, { unit }).exact;

  const rows = items.map((item) => ({ ...item, value: toFigure(item.value) }));
  const total = rows.reduce((sum, { value }) => sum + Math.max(0, value), 0);
  const widest = Math.max(
    0,
    ...rows.map(({ value }) => textWidth(valueText(value), fonts.bodyLarge.fontSize, fontScale)),
  );
  // An estimate: the little more keeps the columns in line in fonts that run wider.
  const amountWidth = Math.ceil(widest) + spacing.xs;

  return (
    <View style={[styles.legend, style]}>
      {rows.map(({ key, label, value, color = 'chart1', icon, share }) => {
        const amount = valueText(value);
        const shareOfTotal = shareLabel(share ?? (value > 0 ? value / total : undefined));
        return (
          <View
            key={key}
            accessible
            aria-label={[label, shareOfTotal, amount].filter(Boolean).join(', ')}
            style={styles.row}
          >
            <View {...HIDDEN} style={styles.marker}>
              <View style={[styles.dot, { backgroundColor: resolveColor(theme, color) }]} />
              {icon && <Icon source={icon} size={20} color={colors.onSurfaceVariant} />}
            </View>
            <Text variant="bodyLarge" style={[styles.label, { minWidth: LABEL_WIDTH * fontScale }]}>
              {label}
            </Text>
            <View style={styles.figures}>
              {shareOfTotal !== '' && (
                <Text
                  variant="labelLarge"
                  style={[
                    styles.figure,
                    { minWidth: SHARE_WIDTH * fontScale, color: colors.onSurfaceVariant },
                  ]}
                >
                  {shareOfTotal}
                </Text>
              )}
              {format === 'inr' ? (
                <MoneyText amount={value} align="right" style={{ minWidth: amountWidth }} />
              ) : (
                <Text variant="bodyLarge" style={[styles.figure, { minWidth: amountWidth }]}>
                  {amount}
                </Text>
              )}
            </View>
          </View>
        );
      })}
    </View>
  );
}

function shareLabel(share: number | string | undefined): string {
  if (share === undefined) return '';
  return typeof share === 'string' ? share : shareText(share);
}

function textWidth(text: string, fontSize: number, fontScale: number): number {
  return estimateTextWidth({ text, fontSize, fontScale, maxFontSizeMultiplier: 0 });
}

const styles = StyleSheet.create({
  // A row is as high as a finger, its text half as high: the last one keeps no more distance than the first.
  legend: { marginBottom: -spacing.md },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    columnGap: spacing.md,
    minHeight: 48,
    paddingVertical: spacing.sm,
  },
  marker: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  dot: { width: DOT_SIZE, height: DOT_SIZE, borderRadius: DOT_SIZE / 2 },
  label: { flexGrow: 1, flexShrink: 1 },
  figures: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, marginLeft: 'auto' },
  figure: { textAlign: 'right', fontVariant: ['tabular-nums'] },
});
