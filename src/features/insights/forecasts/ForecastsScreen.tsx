/*
 * Shows a branch's sales forecast next to the products it bills most often. The chosen horizon is
 * state of the inner component and drives both forecast queries, while the query for real sales
 * depends on the current day. The sales forecast decides what DataScreen shows; real sales and top
 * movers are optional queries whose status is handled by the part that draws them. Tapping a mover
 * and picking from the catalog end in the same navigation to a product's own forecast. The horizon
 * chips and the notice for too little history are exported, because the product screen shows them
 * too.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ChartCard } from '@/charts/ChartCard';
import { LineChart } from '@/charts/LineChart';
import { AppCard } from '@/components/cards/AppCard';
import { KpiCard } from '@/components/cards/KpiCard';
import { labelLinesOf } from '@/components/cards/kpiFigure';
import { Text } from '@/components/display/Text';
import { Columns } from '@/components/layout/Columns';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { useResponsive } from '@/components/layout/useResponsive';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useOptionalQuery, type OptionalQuery } from '@/data/useOptionalQuery';
import { useScreenData } from '@/data/useScreenData';
import { ProductPicker } from '@/features/catalog/picker/ProductPicker';
import { fetchSalesBetween, type SalesSummaryDay } from '@/features/reports/sales/salesDay';
import { addDays, todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { layout, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  fetchSalesForecast,
  fetchTopMovers,
  isMade,
  SHOWN_HISTORY_DAYS,
  USUAL_HORIZON,
  type ForecastHistory,
  type Horizon,
  type SalesForecast,
} from './forecast';
import { salesChart } from './forecastChartTexts';
import {
  horizonOptions,
  insufficientText,
  methodLine,
  methodName,
  rangeText,
  staleText,
  typicalError,
} from './forecastTexts';
import { TopMovers } from './TopMovers';
import { InsightGuard } from '../InsightGuard';

/** What the branch will sell in the next days, and of what. */
export function ForecastsScreen({ navigation }: ScreenProps<'Forecasts'>) {
  return (
    <InsightGuard area="forecast" testID="forecasts-screen">
      <Forecasts navigation={navigation} />
    </InsightGuard>
  );
}

/**
 * Sits below InsightGuard, so these hooks, and with them the requests, run only when the guard
 * renders its children.
 */
function Forecasts({ navigation }: Pick<ScreenProps<'Forecasts'>, 'navigation'>) {
  const t = useT();
  const { api, branch, can } = useAuth();
  const { sizeClass } = useResponsive();
  // Both the range of real sales and the dependency of its query come from this value, so a new
  // day moves the window of history along.
  const today = todayIst(useNow());
  const [days, setDays] = useState<Horizon>(USUAL_HORIZON);
  const [isPicking, setIsPicking] = useState(false);
  const branchId = branch?.branchId ?? '';
  const isWide = sizeClass === 'expanded';
  const maxWidth = isWide ? layout.maxContentWidth : layout.formMaxWidth;

  // The horizon is listed as a dependency because the fetcher closes over it; without that a tap
  // on another chip would leave the old forecast on screen.
  const forecast = useScreenData(() => fetchSalesForecast(api, branchId, days), [days]);
  // The range runs from 28 days ago to yesterday, the same 28 days that salesChart lays out when
  // the forecast starts today. Today is left out because its sales are not complete. Without the
  // permission for reports the query is disabled, and the card then draws the forecast alone.
  const history = useOptionalQuery(
    () => fetchSalesBetween(api, branchId, addDays(today, -SHOWN_HISTORY_DAYS), addDays(today, -1)),
    [today],
    { enabled: can('reports.view') },
  );
  // Kept apart from the sales forecast, so that a failure here shows up inside TopMovers, with its
  // own retry, while the sales card stays.
  const movers = useOptionalQuery(() => fetchTopMovers(api, branchId, days), [days]);

  const open = (productId: string, name: string) =>
    navigation.navigate('ProductForecast', { productId, name });
  // Takes the place of the forecast's own refresh in the query given to DataScreen, so that one
  // refresh also reloads the two optional queries. They run side by side, and the promise resolves
  // only once all three have.
  const refresh = async () => {
    await Promise.all([history.reload(), movers.reload(), forecast.refresh()]);
  };

  return (
    <>
      <DataScreen
        testID="forecasts-screen"
        query={{ ...forecast, refresh }}
        skeleton="detail"
        refreshable
        maxWidth={maxWidth}
        header={
          <ListHeaderFrame maxWidth={maxWidth}>
            <DaysChips value={days} onChange={setDays} testID="forecast-days" />
          </ListHeaderFrame>
        }
      >
        {(loaded) => (
          <Columns
            two={isWide}
            left={<SalesForecastCard forecast={loaded} history={history} />}
            right={
              <TopMovers
                query={movers}
                days={days}
                onOpen={({ productId, name }) => open(productId, name)}
                onPick={can('catalog.view') ? () => setIsPicking(true) : undefined}
              />
            }
          />
        )}
      </DataScreen>
      <ProductPicker
        visible={isPicking}
        title={t('insights.forecast.pickTitle')}
        onDismiss={() => setIsPicking(false)}
        onPick={({ id, name }) => {
          // Closed before navigating: this screen can stay mounted beneath the product screen, and
          // the picker would otherwise still be open on the way back.
          setIsPicking(false);
          open(id, name);
        }}
      />
    </>
  );
}

interface DaysChipsProps {
  value: Horizon;
  /**
   * Gets the horizon itself and not an event, so a state setter can be passed straight in, as both
   * screens do.
   */
  onChange: (days: Horizon) => void;
  testID: string;
}

/** Chooses how many days a forecast looks ahead. */
export function DaysChips(props: DaysChipsProps) {
  const t = useT();
  return (
    <FilterChips
      options={horizonOptions()}
      accessibilityLabel={t('insights.forecast.daysLabel')}
      {...props}
    />
  );
}

/**
 * The history may be undefined; it goes to insufficientText as it is, which words the body.
 */
interface InsufficientProps {
  history: ForecastHistory | undefined;
  /**
   * Picks the title only; the body is made from the history in the same way for both.
   */
  what: 'sales' | 'demand';
}

/** Says that too little has been sold for a forecast. */
export function Insufficient({ history, what }: InsufficientProps) {
  const t = useT();
  return (
    <EmptyState
      compact
      tone="neutral"
      icon="chart-timeline-variant"
      title={t(what === 'sales' ? 'insights.forecast.noSalesForecast' : 'insights.forecast.noDemandForecast')}
      body={insufficientText(history)}
    />
  );
}

interface SalesForecastCardProps {
  /**
   * May also be a forecast that could not be made; the card then shows its history in place of
   * figures.
   */
  forecast: SalesForecast;
  /** What the branch really sold before. */
  history: OptionalQuery<SalesSummaryDay[]>;
}

/** What a branch will sell: the sum with its range, and day by day after what it sold before. */
function SalesForecastCard({ forecast, history }: SalesForecastCardProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { sizeClass } = useResponsive();
  const { days, method, backtest } = forecast;
  // Has to stay below the hooks, so that their order is the same whether or not there is a
  // forecast. It also narrows the type: past this point forecast.total can be read without a
  // further check.
  if (!isMade(forecast)) {
    return (
      <AppCard
        title={t('insights.forecast.salesTitle')}
        subtitle={t('insights.forecast.nextDays', { days })}
        testID="sales-forecast"
      >
        <Insufficient what="sales" history={forecast.history} />
      </AppCard>
    );
  }

  // Only a ready history is drawn. With null the chart holds the forecast alone and dashedFrom is
  // 0, which also switches the legend. While the history loads, the ChartCard below is given the
  // loading status; after an error or without the permission it counts as ready and shows the
  // forecast only.
  const chart = salesChart(forecast, history.status === 'ready' ? (history.data ?? null) : null);
  const isPhone = sizeClass === 'compact';
  // Given to both ChartCard and LineChart, which keeps the card's reserved height equal to that of
  // the drawing.
  const height = isPhone ? 176 : 200;
  const stale = staleText(forecast.history.stale, forecast.history.through);
  const totalLabel = t('insights.forecast.totalLabel', { days });
  const errorLabel = t('insights.forecast.typicalError');
  // Worked out from both labels together, so the two cards get the same number of label lines even
  // if just one label needs more room.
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
