/*
 * Adds the routes of the stock feature to the app's typed navigation and ties each route name to a
 * title and a screen. The global block types the params, and STOCK_SCREENS holds the entries that
 * go with those names. A new page needs both: a key in the block and an entry in the list.
 */
import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

import type { AdjustmentReason } from './adjustments/adjustment';

/**
 * Merges into React Navigation's global param list, so calls such as navigate('TransferDetail', {
 * id }) are checked. A plain undefined takes no params; the forms also allow it, which lets the
 * Transfers list open TransferForm without any.
 */
declare global {
  namespace ReactNavigation {
    interface RootParamList {
      ProductStock: { productId: string };
      ExpiringStock: undefined;
      LowStock: undefined;
      Adjustments: undefined;
      AdjustmentDetail: { id: string };
      /** What the first line begins with. */
      AdjustmentForm:
        { reason?: AdjustmentReason; productId?: string; batchId?: string; locationId?: string } | undefined;
      Locations: undefined;
      Transfers: undefined;
      TransferDetail: { id: string };
      /** What the first line begins with. */
      TransferForm: { productId?: string; batchId?: string; fromLocationId?: string } | undefined;
      Counts: undefined;
      CountDetail: { id: string };
      ShelfMove: undefined;
    }
  }
}

/**
 * The import stands inside a function, so this module refers to the screens by name and has no
 * static import of them.
 */
const screen = laterScreens(() => import('./screens'));

/** The screen of the Stock tab. */
export const StockHomeScreen = screen('StockHomeScreen');

export const STOCK_SCREENS: readonly ScreenRoute[] = [
  { name: 'ProductStock', title: 'Stock', component: screen('ProductStockScreen') },
  { name: 'ExpiringStock', title: 'Expiring stock', component: screen('ExpiringStockScreen') },
  { name: 'LowStock', title: 'Low stock', component: screen('LowStockScreen') },
  { name: 'Adjustments', title: 'Stock adjustments', component: screen('AdjustmentsScreen') },
  { name: 'AdjustmentDetail', title: 'Adjustment', component: screen('AdjustmentDetailScreen') },
  { name: 'AdjustmentForm', title: 'New adjustment', component: screen('AdjustmentFormScreen') },
  { name: 'Locations', title: 'Locations', component: screen('LocationsScreen') },
  { name: 'Transfers', title: 'Transfers', component: screen('TransfersScreen') },
  { name: 'TransferDetail', title: 'Transfer', component: screen('TransferDetailScreen') },
  { name: 'TransferForm', title: 'Move stock', component: screen('TransferFormScreen') },
  { name: 'Counts', title: 'Stock counts', component: screen('CountsScreen') },
  { name: 'CountDetail', title: 'Count', component: screen('CountDetailScreen') },
  { name: 'ShelfMove', title: 'Move a shelf', component: screen('ShelfMoveScreen') },
];
