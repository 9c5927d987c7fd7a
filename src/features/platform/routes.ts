/*
 * Lists the platform screens for the navigator and declares their parameters in React Navigation's
 * global RootParamList. One loader serves the whole list: it imports './screens' dynamically, and
 * each entry picks its component there by export name.
 */
import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      PlatformHome: undefined;
      PlatformOrganizations: undefined;
      PlatformRetention: undefined;
      /**
       * The one route here with a parameter: whoever navigates to it has to pass the run's id.
       */
      PlatformRetentionRun: { id: string };
      PlatformRetentionHolds: undefined;
      RetentionInfo: undefined;
    }
  }
}

/**
 * A name passed to screen() has to match an export of './screens'.
 */
const screen = laterScreens(() => import('./screens'));

export const PLATFORM_SCREENS: readonly ScreenRoute[] = [
  { name: 'PlatformHome', title: 'Platform', component: screen('PlatformHomeScreen') },
  {
    name: 'PlatformOrganizations',
    title: 'Pharmacies',
    component: screen('PlatformOrganizationsScreen'),
  },
  { name: 'PlatformRetention', title: 'Data retention', component: screen('PlatformRetentionScreen') },
  { name: 'PlatformRetentionRun', title: 'Retention run', component: screen('PlatformRetentionRunScreen') },
  {
    name: 'PlatformRetentionHolds',
    title: 'Legal holds',
    component: screen('PlatformRetentionHoldsScreen'),
  },
  { name: 'RetentionInfo', title: 'Data retention', component: screen('RetentionInfoScreen') },
];
