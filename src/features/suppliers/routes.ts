import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

import type { SupplierPrefill } from './supplier';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Suppliers: undefined;
      /** One supplier, or a new one with what a bill tells of it. */
      SupplierForm: { id?: string; prefill?: SupplierPrefill } | undefined;
    }
  }
}

const screen = laterScreens(() => import('./screens'));

export const SUPPLIER_SCREENS: readonly ScreenRoute[] = [
  { name: 'Suppliers', title: 'Suppliers', component: screen('SuppliersScreen') },
  { name: 'SupplierForm', title: 'Supplier', component: screen('SupplierFormScreen') },
];
