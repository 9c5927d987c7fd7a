import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Reorder: undefined;
    }
  }
}

export const INSIGHT_SCREENS: readonly ScreenRoute[] = [];
