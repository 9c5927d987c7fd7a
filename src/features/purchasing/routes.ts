import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Payables: undefined;
      /** One supplier's balance and statement; `pay` opens the payment at once. */
      SupplierAccount: { supplierId: string; pay?: boolean };
      /** `hint` says what to look for. */
      Receipts: { filter: 'all'; hint: string } | undefined;
      /** A draft to edit, or the order whose goods have come. */
      ReceiptForm: { id?: string; orderId?: string } | undefined;
      OrderForm: { fromLowStock?: boolean } | undefined;
    }
  }
}

export const PURCHASING_SCREENS: readonly ScreenRoute[] = [];
