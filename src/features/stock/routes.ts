import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Adjustments: undefined;
      ProductStock: { productId: string };
    }
  }
}

export const STOCK_SCREENS: readonly ScreenRoute[] = [];
