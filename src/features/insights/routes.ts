/*
 * Declares the insight screens to the navigation: the parameters each one takes, and the list of
 * routes with their titles. Screens and the narrative card are wrapped by name around one shared
 * dynamic import, so this module doesn't import their code statically.
 */
import type { ComponentType } from 'react';

import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

import type { CustomerFilter } from './customers/customerInsight';
import type { NarrativeCardProps } from './narrative/NarrativeCard';

/**
 * Merges into React Navigation's global parameter list, which is what types navigation calls
 * across the app.
 */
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

/**
 * A function rather than a promise, so that the import doesn't start when this module is
 * evaluated.
 */
const load = () => import('./screens');
const screen = laterScreens(load);
const addition = laterScreens(load, { canWait: true });

/** The card with the week in words, for other screens. Show it only where `canSeeNarrative`. */
export const NarrativeCard = addition('NarrativeCard') as ComponentType<NarrativeCardProps>;

/**
 * Each `name` matches an entry of `RootParamList` above; rename both together.
 */
export const INSIGHT_SCREENS: readonly ScreenRoute[] = [
  { name: 'Forecasts', title: 'Forecasts', component: screen('ForecastsScreen') },
  { name: 'ProductForecast', title: 'Product forecast', component: screen('ProductForecastScreen') },
  { name: 'Reorder', title: 'Reorder suggestions', component: screen('ReorderScreen') },
  { name: 'ReorderSupplier', title: 'Reorder', component: screen('ReorderSupplierScreen') },
  { name: 'CustomerInsights', title: 'Customer insights', component: screen('CustomerInsightsScreen') },
  { name: 'CustomerSegment', title: 'Customers', component: screen('CustomerSegmentScreen') },
];
