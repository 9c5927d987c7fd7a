/*
 * Adds three billing screens and their parameters to React Navigation's global list, against which
 * navigation is type-checked.
 */
import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Invoices: undefined;
      SalesReturns: undefined;
      /** `justSaved` right after the sale. */
      InvoiceDetail: { id: string; justSaved?: boolean };
    }
  }
}

export const BILLING_SCREENS: readonly ScreenRoute[] = [];
