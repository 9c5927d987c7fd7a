/*
 * Shows net sales by day or by week as bars, with a period chooser, a line of figures and a table.
 * It keeps no state: period and state come in as props, and choices go back through onPeriod and
 * onRetry. The bars are made first, and the figures, the table and the chart are all drawn from
 * them, so a change to the bars reaches all three.
 */
import { StyleSheet, View } from 'react-native';

import { BarChart } from '@/charts/BarChart';
import { ChartCard } from '@/charts/ChartCard';
import { Text } from '@/components/display/Text';
import { FilterChips } from '@/components/lists/FilterChips';
import { formatInr } from '@/format/money';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { salesBars, salesFigures, type Period } from './sampleBarsTexts';
import { SampleChip } from './SampleChip';
import type { SampleDay } from './sampleSales';

/**
 * Handed to the card as its status, whatever the bars hold; the empty sample therefore appears
 * although there are sales.
 */
export type ChartState = 'ready' | 'loading' | 'empty' | 'error' | 'unavailable';

interface SalesTrendProps {
  days: readonly SampleDay[];
  period: Period;
  onPeriod: (period: Period) => void;
  state: ChartState;
  onRetry: () => void;
}

/**
 * Each value is also put into the texts as it stands, as in "last 30 days".
 */
const PERIODS = [
  { value: '7', label: '7 days' },
  { value: '30', label: '30 days' },
  { value: '90', label: '90 days' },
] as const;

/**
 * Also the height given to the card, which stays at 200 when the chart inside is drawn lower.
 */
const HEIGHT = 200;
const NARROW_HEIGHT = 176;
/**
 * Compared with the width that the card passes to its content, not with the window: at 479 the
 * chart is 176 high, at 480 it is 200.
 */
const NARROW = 480;

export function SalesTrend({ days, period, onPeriod, state, onRetry }: SalesTrendProps) {
  const { colors } = useAppTheme();
  const bars = salesBars(days, period);
  // The total counts the bar that is still growing and the average does not, which is why the text
  // adds "full days" or "full weeks". For seven days at scale 1 that is 21,090.62 in total and
  // 3,196.66 on average over six days.
  const { total, average, best } = salesFigures(bars);
  // For 90 days the bars are weeks, so the wording has to change along with them.
  const isByWeek = period === '90';
  const rhythm = isByWeek ? 'weekly' : 'daily';
  const averageText = `${rhythm} average ${formatInr(average)}`;
  // There is no best bar when none is complete, and the text is then empty.
  const bestText = best ? `${best.title} ${formatInr(best.value)}` : '';

  return (
    <ChartCard
      title="Sales trend"
      subtitle={`Net sales per ${isByWeek ? 'week' : 'day'} · last ${period} days`}
      right={<SampleChip />}
      status={state}
      empty={{
        icon: 'chart-bar',
        title: `No sales in the last ${period} days`,
        body: 'The chart fills in as bills are saved.',
      }}
      onRetry={onRetry}
      height={HEIGHT}
      summary={
        <View style={styles.summary}>
          <FilterChips options={PERIODS} value={period} onChange={onPeriod} testID="design-chart-period" />
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {`Total ${formatInr(total)} · ${averageText} (full ${isByWeek ? 'weeks' : 'days'})`}
          </Text>
        </View>
      }
      accessibilitySummary={`Sales trend, sample data, last ${period} days. Total ${formatInr(total)}, ${averageText}, best ${bestText}.`}
      table={bars.map(({ key, title, value, caption }) => ({
        key,
        label: title,
        value: formatInr(value),
        caption,
      }))}
    >
      {({ width }) => (
        <BarChart
          data={bars}
          valueType="inr"
          height={width >= NARROW ? HEIGHT : NARROW_HEIGHT}
          average={average}
        />
      )}
    </ChartCard>
  );
}

const styles = StyleSheet.create({
  summary: { gap: spacing.sm },
});
