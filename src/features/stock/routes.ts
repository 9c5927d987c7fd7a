import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Adjustments: undefined;
    }
  }
}

export const STOCK_SCREENS: readonly ScreenRoute[] = [];
