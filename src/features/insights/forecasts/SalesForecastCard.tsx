/*
 * Draws a branch's sales forecast as two figures, the total and the typical error, above a chart
 * by day. The forecast is required, while the real sales are an optional query that only adds the
 * days before it. A forecast that was not made ends early in a notice with its history. Otherwise
 * salesChart joins both series into one list of points, and its dashedFrom tells the line and the
 * legend where the expected part begins.
 */
import { StyleSheet, View } from 'react-native';

import { ChartCard } from '@/charts/ChartCard';
import { LineChart } from '@/charts/LineChart';
import { AppCard } from '@/components/cards/AppCard';
import { KpiCard } from '@/components/cards/KpiCard';
import { labelLinesOf } from '@/components/cards/kpiFigure';
import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { useResponsive } from '@/components/layout/useResponsive';
import type { OptionalQuery } from '@/data/useOptionalQuery';
import type { SalesSummaryDay } from '@/features/reports/sales/salesDay';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { isMade, type SalesForecast } from './forecast';
import { methodLine, methodName, rangeText, salesChart, staleText, typicalError } from './forecastTexts';
import { NoForecast } from './NoForecast';

interface SalesForecastCardProps {
  /**
   * Checked with isMade before its total is read, as the status may say that there is no forecast.
   */
  forecast: SalesForecast;
  /** What the branch really sold before. */
  history: OptionalQuery<SalesSummaryDay[]>;
}

/** What a branch will sell: the sum with its range, and day by day after what it sold before. */
export function SalesForecastCard({ forecast, history }: SalesForecastCardProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { sizeClass } = useResponsive();
  const { days, method, backtest } = forecast;
  // Stands after the hooks, which must run in the same order on each render, and before the first
  // use of total, whose type it narrows to a present figure.
  if (!isMade(forecast)) {
    return (
      <AppCard
        title={t('insights.forecast.salesTitle')}
        subtitle={t('insights.forecast.nextDays', { days })}
        testID="sales-forecast"
      >
        <NoForecast what="sales" history={forecast.history} />
      </AppCard>
    );
  }

  // Anything but a ready history becomes null, and the chart then starts with the forecast. Only
  // loading is passed on to ChartCard as a status; a failed or unavailable history still gives a
  // finished chart, without the past days.
  const chart = salesChart(forecast, history.status === 'ready' ? (history.data ?? null) : null);
  const isPhone = sizeClass === 'compact';
  // Shared by the card and the line inside it, so a change here keeps the two in step.
  const height = isPhone ? 176 : 200;
  const stale = staleText(forecast.history.stale, forecast.history.through);
  const totalLabel = t('insights.forecast.totalLabel', { days });
  const errorLabel = t('insights.forecast.typicalError');
  // Counts the lines for both labels at once, so that the values of the two cards line up when one
  // label is longer.
  const labelLines = labelLinesOf([totalLabel, errorLabel]);
  return (
    <>
      <ResponsiveGrid minItemWidth={150} maxColumns={2}>
        <KpiCard
          label={totalLabel}
          labelLines={labelLines}
          value={forecast.total.value}
          icon={isPhone ? undefined : 'chart-timeline-variant'}
          tone="plum"
          caption={t('insights.forecast.likely', { range: rangeText(forecast.total) })}
          testID="sales-forecast-total"
        />
        <KpiCard
          label={errorLabel}
          labelLines={labelLines}
          format="text"
          value={typicalError(backtest) ?? '—'}
          icon={isPhone ? undefined : 'target'}
          caption={t('insights.forecast.testedOnPastWeeks', { method: methodName(method) })}
        />
      </ResponsiveGrid>
      <ChartCard
        title={t('insights.forecast.salesTitle')}
        subtitle={t('insights.forecast.nextDaysForecast', { days })}
        status={history.status === 'loading' ? 'loading' : 'ready'}
        height={height}
        summary={
          <View style={styles.summary}>
            <Text variant="bodyMedium">{methodLine(method, backtest)}</Text>
            {stale && (
              <Text variant="bodyMedium" style={{ color: colors.warning }}>
                {stale}
              </Text>
            )}
          </View>
        }
        legend={
          <Text variant="bodySmall" style={{ color: colors.onSurfaceVariant }}>
            {t(chart.dashedFrom > 0 ? 'insights.forecast.legend' : 'insights.forecast.legendForecastOnly')}
          </Text>
        }
        accessibilitySummary={chart.summary}
        table={chart.table}
        testID="sales-forecast"
      >
        <LineChart
          points={chart.points}
          valueType="inr"
          height={height}
          area={false}
          band
          dashedFrom={chart.dashedFrom}
        />
      </ChartCard>
    </>
  );
}

const styles = StyleSheet.create({
  summary: { gap: spacing.xs },
});
