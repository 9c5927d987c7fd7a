import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

import type { NewCustomer } from './form/customerFields';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      /** `selectId`: a customer who was just saved, and is to be opened. */
      Customers: { selectId?: string } | undefined;
      CustomerDetail: { id: string };
      /** A customer to edit, or what a new one starts from. `fromSplit`: from the list that shows pages beside it. */
      CustomerForm: ({ id?: string; fromSplit?: boolean } & Partial<NewCustomer>) | undefined;
      Receivables: undefined;
      Refills: undefined;
    }
  }
}

const screen = laterScreens(() => import('./screens'));

export const CUSTOMER_SCREENS: readonly ScreenRoute[] = [
  { name: 'Customers', title: 'Customers', component: screen('CustomersScreen') },
  { name: 'CustomerDetail', title: 'Customer', component: screen('CustomerDetailScreen') },
  { name: 'CustomerForm', title: 'Customer', component: screen('CustomerFormScreen') },
  { name: 'Receivables', title: 'Who owes money', component: screen('ReceivablesScreen') },
  { name: 'Refills', title: 'Refills due', component: screen('RefillsScreen') },
];
