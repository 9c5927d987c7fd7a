/*
 * Joins the screen lists of the features into the one list of screens above the tabs, and declares
 * the route names and parameters that belong to the app itself. The feature lists are spread in,
 * so their entries stay the same objects.
 */
import { ASSISTANT_SCREENS } from '@/features/assistant/routes';
import { CATALOG_SCREENS } from '@/features/catalog/routes';
import { CUSTOMER_SCREENS } from '@/features/customers/routes';
import { DOCUMENT_SCREENS } from '@/features/documents/routes';
import { INSIGHT_SCREENS } from '@/features/insights/routes';
import { PLATFORM_SCREENS } from '@/features/platform/routes';
import { PURCHASING_SCREENS } from '@/features/purchasing/routes';
import { REPORT_SCREENS } from '@/features/reports/routes';
import { BILLING_SCREENS } from '@/features/sales/routes';
import { SETUP_SCREENS } from '@/features/setup/routes';
import { STOCK_SCREENS } from '@/features/stock/routes';
import { SUBSTITUTE_SCREENS } from '@/features/substitutes/routes';
import type { ScreenRoute } from '@/navigation/routes';
import { NotificationsScreen } from '@/notifications/NotificationsScreen';

import type { SectionName } from './sections';

/**
 * Merges into React Navigation's global types, so that navigation calls are checked against these
 * names. Undefined means that a route takes no parameters; Sections may be opened with or without
 * them.
 */
declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Login: undefined;
      Signup: undefined;
      ForcedPasswordChange: undefined;
      /** `repeatInvoiceId`: a bill that the counter starts anew. */
      Sections: { screen: SectionName; params?: { repeatInvoiceId: string } } | undefined;
      ChangePassword: undefined;
      Notifications: undefined;
    }
  }
}

/** Every screen that opens above the section tabs. */
export const STACK_SCREENS: readonly ScreenRoute[] = [
  ...CATALOG_SCREENS,
  ...STOCK_SCREENS,
  ...PURCHASING_SCREENS,
  ...BILLING_SCREENS,
  ...CUSTOMER_SCREENS,
  ...ASSISTANT_SCREENS,
  ...INSIGHT_SCREENS,
  ...SUBSTITUTE_SCREENS,
  ...DOCUMENT_SCREENS,
  ...REPORT_SCREENS,
  {
    name: 'Notifications',
    title: 'Notifications',
    // A getter reads the import only when the component is asked for, not while this list is being
    // built, so a circular import between screens and routes does not find it uninitialised.
    get component() {
      return NotificationsScreen;
    },
  },
  ...SETUP_SCREENS,
  ...PLATFORM_SCREENS,
];
