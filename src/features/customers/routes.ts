import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Refills: undefined;
    }
  }
}

export const CUSTOMER_SCREENS: readonly ScreenRoute[] = [];
