/*
 * Declares which parameters each purchasing screen takes and lists the screens with their titles
 * and components. The two parts are joined by the route name: the global type lets the compiler
 * check navigation calls, while the array supplies what is shown at run time. Components come
 * through `laterScreens`, which gets a function that imports the screens.
 */
import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

import type { ReturnPrefill } from './returns/purchaseReturn';

/**
 * Interfaces of the same name merge, so these entries add to React Navigation's own global list.
 * `undefined` in a type means that a screen can be opened without parameters.
 */
declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Purchasing: undefined;
      /** `hint` says what to look for. */
      Receipts: { filter: 'all'; hint: string } | undefined;
      ReceiptDetail: { id: string };
      /** A draft to edit, or the order whose goods have come. */
      ReceiptForm: { id?: string; orderId?: string } | undefined;
      InvoiceImport: undefined;
      PurchaseReturns: undefined;
      PurchaseReturnDetail: { id: string };
      ExpiryReturns: undefined;
      /**
       * `prefill` maps a receipt's line numbers to quantities as text, for example `{ 3: '60' }`;
       * left out, no line starts with a quantity.
       */
      PurchaseReturnForm: { receiptId: string; prefill?: ReturnPrefill };
      Orders: undefined;
      OrderDetail: { id: string };
      /** An order to edit, or a new one for what is running out. */
      OrderForm: { id?: string; fromLowStock?: boolean } | undefined;
      Payables: undefined;
      /** One supplier's balance and statement; `pay` opens the payment at once. */
      SupplierAccount: { supplierId: string; pay?: boolean };
    }
  }
}

/**
 * The import stands inside a function, so evaluating this module doesn't by itself load the
 * screens' code.
 */
const screen = laterScreens(() => import('./screens'));

/**
 * A new screen needs an entry here and one of the same name in `RootParamList` above.
 */
export const PURCHASING_SCREENS: readonly ScreenRoute[] = [
  { name: 'Purchasing', title: 'Purchasing', component: screen('PurchasingHomeScreen') },
  { name: 'Receipts', title: 'Goods receipts', component: screen('ReceiptsScreen') },
  { name: 'ReceiptDetail', title: 'Goods receipt', component: screen('ReceiptDetailScreen') },
  { name: 'ReceiptForm', title: 'Receive goods', component: screen('ReceiptFormScreen') },
  { name: 'Orders', title: 'Purchase orders', component: screen('OrdersScreen') },
  { name: 'OrderDetail', title: 'Purchase order', component: screen('OrderDetailScreen') },
  { name: 'OrderForm', title: 'New order', component: screen('OrderFormScreen') },
  { name: 'PurchaseReturns', title: 'Returns to suppliers', component: screen('PurchaseReturnsScreen') },
  { name: 'PurchaseReturnDetail', title: 'Return', component: screen('PurchaseReturnDetailScreen') },
  { name: 'ExpiryReturns', title: 'Expired stock to return', component: screen('ExpiryReturnsScreen') },
  { name: 'PurchaseReturnForm', title: 'Return goods', component: screen('PurchaseReturnFormScreen') },
  { name: 'InvoiceImport', title: 'Import supplier invoice', component: screen('InvoiceImportScreen') },
  { name: 'Payables', title: 'Supplier balances', component: screen('PayablesScreen') },
  { name: 'SupplierAccount', title: 'Supplier account', component: screen('SupplierAccountScreen') },
];
