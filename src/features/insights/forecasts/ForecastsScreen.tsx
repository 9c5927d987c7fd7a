import { useState } from 'react';

import { Columns } from '@/components/layout/Columns';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { DataScreen } from '@/components/states/DataScreen';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useScreenData } from '@/data/useScreenData';
import { ProductPicker } from '@/features/catalog/picker/ProductPicker';
import { fetchSalesBetween } from '@/features/reports/sales/salesDay';
import { addDays, todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { layout } from '@/theme/tokens';

import { DaysChips } from './DaysChips';
import {
  fetchSalesForecast,
  fetchTopMovers,
  SHOWN_HISTORY_DAYS,
  USUAL_HORIZON,
  type Horizon,
} from './forecast';
import { SalesForecastCard } from './SalesForecastCard';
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

function Forecasts({ navigation }: Pick<ScreenProps<'Forecasts'>, 'navigation'>) {
  const t = useT();
  const { api, branch, can } = useAuth();
  const { sizeClass } = useResponsive();
  const today = todayIst(useNow());
  const [days, setDays] = useState<Horizon>(USUAL_HORIZON);
  const [isPicking, setIsPicking] = useState(false);
  const branchId = branch?.branchId ?? '';
  const isWide = sizeClass === 'expanded';
  const maxWidth = isWide ? layout.maxContentWidth : layout.formMaxWidth;

  const forecast = useScreenData(() => fetchSalesForecast(api, branchId, days), [days]);
  const history = useOptionalQuery(
    () => fetchSalesBetween(api, branchId, addDays(today, -SHOWN_HISTORY_DAYS), addDays(today, -1)),
    [today],
    { enabled: can('reports.view') },
  );
  const movers = useOptionalQuery(() => fetchTopMovers(api, branchId, days), [days]);

  const open = (productId: string, name: string) =>
    navigation.navigate('ProductForecast', { productId, name });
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
          setIsPicking(false);
          open(id, name);
        }}
      />
    </>
  );
}
