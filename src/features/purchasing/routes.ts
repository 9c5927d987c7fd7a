import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      /** One supplier's balance and statement; `pay` opens the payment at once. */
      SupplierAccount: { supplierId: string; pay?: boolean };
    }
  }
}

export const PURCHASING_SCREENS: readonly ScreenRoute[] = [];
