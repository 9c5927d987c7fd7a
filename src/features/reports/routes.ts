/*
 * Registers the Reports screen with the navigation, types its optional `tab` parameter for the
 * whole app, and imports the screens' module on demand.
 */
import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Reports: { tab: 'gst' | 'registers' | 'sales' } | undefined;
    }
  }
}

const screen = laterScreens(() => import('./screens'));

export const REPORT_SCREENS: readonly ScreenRoute[] = [
  { name: 'Reports', title: 'Reports', component: screen('ReportsScreen') },
];
