/*
 * Shows the expected demand for one product: a total with its range, a chart by day and the
 * methods that were compared. The product's id and name come from the route, while the horizon is
 * chosen here and fetches the forecast anew. The answer is a list, of which the first entry is
 * used, and it leads to one of three views: no product, too little history, or the full figures.
 * Staleness is told for the answer as a whole, so its banner stands above either of the last two.
 */
import { useState } from 'react';

import { ChartCard } from '@/charts/ChartCard';
import { ChartDataTable } from '@/charts/ChartDataTable';
import { LineChart } from '@/charts/LineChart';
import { AppCard } from '@/components/cards/AppCard';
import { KpiCard } from '@/components/cards/KpiCard';
import { Text } from '@/components/display/Text';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';
import { layout } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  fetchProductForecast,
  isMade,
  USUAL_HORIZON,
  type Horizon,
  type LikelyFigure,
  type ProductDemandForecast,
} from './forecast';
import { demandChart } from './forecastChartTexts';
import { DaysChips, Insufficient } from './ForecastsScreen';
import { methodLine, methodName, rangeText, staleText, typicalError, unitsText } from './forecastTexts';
import { InsightGuard } from '../InsightGuard';

/** How much of one product will be needed in the next days. */
export function ProductForecastScreen({ navigation, route }: ScreenProps<'ProductForecast'>) {
  // The name travels with the route, so the header can show it before the forecast has loaded.
  useHeaderTitle(navigation, route.params.name);
  return (
    <InsightGuard area="forecast" testID="product-forecast-screen">
      <ProductForecast productId={route.params.productId} />
    </InsightGuard>
  );
}

function ProductForecast({ productId }: { productId: string }) {
  const t = useT();
  const { api, branch } = useAuth();
  // Starts at the usual horizon whatever was chosen on the screen before, since the route carries
  // only the product's id and name.
  const [days, setDays] = useState<Horizon>(USUAL_HORIZON);
  const branchId = branch?.branchId ?? '';
  // Both values the fetcher closes over and that can change on this screen are dependencies, so
  // another product or another horizon asks again.
  const forecast = useScreenData(
    () => fetchProductForecast(api, branchId, productId, days),
    [productId, days],
  );

  // The chips go away only when a loaded answer has no products, where another horizon has nothing
  // to act on. Before there is data the comparison is undefined !== 0, which is true, so they stay
  // visible during loading.
  return (
    <DataScreen
      testID="product-forecast-screen"
      query={forecast}
      skeleton="detail"
      refreshable
      maxWidth="form"
      header={
        forecast.data?.products.length !== 0 && (
          <ListHeaderFrame maxWidth={layout.formMaxWidth}>
            <DaysChips value={days} onChange={setDays} testID="product-forecast-days" />
          </ListHeaderFrame>
        )
      }
    >
      {({ products: [product], ...answer }) => {
        // The pattern in the parameters takes the first entry of the list, which is undefined for
        // an empty list. This check has to come before isMade, which reads the product's status.
        if (!product) {
          return (
            <EmptyState
              icon="pill"
              title={t('insights.forecast.noProductTitle')}
              body={t('insights.forecast.noProductBody')}
            />
          );
        }
        // Taken from the answer and not from the product, whose own history has no such fields.
        const stale = staleText(answer.historyStale, answer.historyThrough);
        return (
          <>
            {stale && <InlineBanner tone="warning" icon="history" message={stale} />}
            {isMade(product) ? (
              <Demand product={product} days={answer.days} />
            ) : (
              <AppCard>
                <Insufficient what="demand" history={product.history} />
              </AppCard>
            )}
          </>
        );
      }}
    </DataScreen>
  );
}

interface DemandProps {
  /**
   * Demands a total, which is optional on the plain type; the caller proves it with isMade.
   */
  product: ProductDemandForecast & { total: LikelyFigure };
  /**
   * The horizon of the loaded answer and not of the selected chip, so the label keeps matching the
   * figures while another horizon is being fetched.
   */
  days: number;
}

function Demand({ product, days }: DemandProps) {
  const t = useT();
  const { branch } = useAuth();
  const { colors } = useAppTheme();
  const { sizeClass } = useResponsive();
  // A missing list of candidates becomes an empty one, and the card comparing the methods is then
  // left out.
  const { baseUnit, total, method, backtest, candidates = [] } = product;
  // Used for the total as well as for both ends of its range, so that they are worded in the same
  // unit.
  const units = (quantity: number) => unitsText(quantity, baseUnit);
  const manyUnits = unitWord(baseUnit, true);
  // Holds expected days only and no real sales, which is why the line below is dashed from index
  // 0.
  const chart = demandChart(product);
  const height = sizeClass === 'compact' ? 176 : 200;
  const quiet = { color: colors.onSurfaceVariant };

  return (
    <>
      <KpiCard
        label={t('insights.forecast.demandTotal', { days })}
        format="text"
        value={units(total.value)}
        icon="chart-timeline-variant"
        tone="plum"
        caption={t('insights.forecast.likely', { range: rangeText(total, units) })}
        testID="demand-total"
      />
      <ChartCard
        title={t('insights.forecast.dailyDemand')}
        subtitle={t('insights.forecast.perDay', { unit: manyUnits })}
        height={height}
        summary={<Text variant="bodyMedium">{methodLine(method, backtest)}</Text>}
        legend={
          <Text variant="bodySmall" style={quiet}>
            {t(
              product.pattern === 'Intermittent'
                ? 'insights.forecast.legendIntermittent'
                : 'insights.forecast.legendDemand',
            )}
          </Text>
        }
        accessibilitySummary={chart.summary}
        table={chart.table}
        testID="demand-chart"
      >
        <LineChart
          points={chart.points}
          valueType="quantity"
          unit={(quantity) => unitWord(baseUnit, quantity !== 1)}
          height={height}
          area={false}
          band
          dashedFrom={0}
        />
      </ChartCard>
      {candidates.length > 0 && (
        <AppCard
          title={t('insights.forecast.methodsTitle')}
          subtitle={t('insights.forecast.methodsSubtitle')}
        >
          <ChartDataTable
            rows={candidates.map((candidate) => {
              // Null means there is no error figure, and the row then says so in words. The row of
              // the method the forecast was made with is marked as chosen, by comparing names; the
              // name is also the row's key and so has to be unique within the list.
              const error = typicalError(candidate);
              return {
                key: candidate.method,
                label: methodName(candidate.method),
                value:
                  error === null
                    ? t('insights.forecast.noErrorFigure')
                    : t('insights.forecast.typicalErrorValue', { error }),
                caption: candidate.method === method ? t('insights.forecast.chosen') : undefined,
              };
            })}
          />
        </AppCard>
      )}
      <Text variant="bodySmall" style={quiet}>
        {t('insights.forecast.estimatesNote', { branch: branch?.name, unit: manyUnits })}
      </Text>
    </>
  );
}
