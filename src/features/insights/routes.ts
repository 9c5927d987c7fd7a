import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

import type { CustomerFilter } from './customers/customerInsight';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Forecasts: undefined;
      /** `name` titles the screen. */
      ProductForecast: { productId: string; name?: string };
      Reorder: undefined;
      /** `key`: that of the supplier's group. */
      ReorderSupplier: { key: string };
      CustomerInsights: undefined;
      CustomerSegment: CustomerFilter | undefined;
    }
  }
}

const screen = laterScreens(() => import('./screens'));

export const INSIGHT_SCREENS: readonly ScreenRoute[] = [
  { name: 'Forecasts', title: 'Forecasts', component: screen('ForecastsScreen') },
  { name: 'ProductForecast', title: 'Product forecast', component: screen('ProductForecastScreen') },
];
