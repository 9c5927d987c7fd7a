import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Assistant: undefined;
    }
  }
}

export const ASSISTANT_SCREENS: readonly ScreenRoute[] = [];
