import { USER_SCREENS } from '@/features/account/routes';
import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      TaxMaster: undefined;
    }
  }
}

export const SETUP_SCREENS: readonly ScreenRoute[] = [...USER_SCREENS];
