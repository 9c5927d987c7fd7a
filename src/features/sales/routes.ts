import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      /** `creditNotes`: with the credit notes open beside the list, where there is room. */
      Invoices: { creditNotes?: boolean } | undefined;
      /** `justSaved` right after the sale. */
      InvoiceDetail: { id: string; justSaved?: boolean };
      SalesReturnForm: { invoiceId: string };
      /** `justSaved` right after the return. */
      SalesReturnDetail: { id: string; justSaved?: boolean };
      SalesReturns: undefined;
      Deliveries: undefined;
    }
  }
}

const screen = laterScreens(() => import('./screens'));

/** The screens about saved bills, which the counter opens by name. */
export const BILLING_SCREENS: readonly ScreenRoute[] = [
  { name: 'Invoices', title: "Today's invoices", component: screen('InvoicesScreen') },
  { name: 'InvoiceDetail', title: 'Invoice', component: screen('InvoiceDetailScreen') },
  { name: 'SalesReturnForm', title: 'Return items', component: screen('SalesReturnFormScreen') },
  { name: 'SalesReturnDetail', title: 'Credit note', component: screen('SalesReturnDetailScreen') },
  { name: 'SalesReturns', title: 'Credit notes', component: screen('SalesReturnsScreen') },
  { name: 'Deliveries', title: 'Home deliveries', component: screen('DeliveriesScreen') },
];
