import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Reports: { tab: 'gst' | 'registers' | 'sales' } | undefined;
    }
  }
}

export const REPORT_SCREENS: readonly ScreenRoute[] = [];
