import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      CompositionEditor: { productId: string };
      SubstitutionGroups: undefined;
    }
  }
}

export const SUBSTITUTE_SCREENS: readonly ScreenRoute[] = [];
