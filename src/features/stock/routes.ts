import type { ScreenRoute } from '@/navigation/routes';

import type { AdjustmentReason } from './adjustments/reasonTexts';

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

export const STOCK_SCREENS: readonly ScreenRoute[] = [];
