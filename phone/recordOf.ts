import type { RouteName } from '@/navigation/routes';

import { serviceAs } from '../bench/serviceAs';

/** The screens of one record: the parameter that names it, and where such records are listed. */
const RECORDS: Partial<Record<RouteName, [parameter: string, list: string]>> = {
  ProductDetail: ['id', 'catalog/products'],
  ProductStock: ['productId', 'catalog/products'],
  ProductForecast: ['productId', 'catalog/products'],
  CompositionEditor: ['productId', 'catalog/products'],
  SubstitutionGroup: ['id', 'catalog/substitution-groups'],
  SupplierAccount: ['supplierId', 'suppliers'],
  AdjustmentDetail: ['id', 'inventory/adjustments'],
  TransferDetail: ['id', 'inventory/transfers'],
  CountDetail: ['id', 'inventory/counts'],
  ReceiptDetail: ['id', 'purchasing/receipts'],
  PurchaseReturnForm: ['receiptId', 'purchasing/receipts'],
  OrderDetail: ['id', 'purchasing/orders'],
  PurchaseReturnDetail: ['id', 'purchasing/returns'],
  InvoiceDetail: ['id', 'sales/invoices'],
  SalesReturnForm: ['invoiceId', 'sales/invoices'],
  SalesReturnDetail: ['id', 'sales/returns'],
  CustomerDetail: ['id', 'customers'],
  DocumentDetail: ['id', 'documents'],
  HsnDetail: ['id', 'hsn-codes'],
  UserDetail: ['id', 'users'],
};

/** What a screen needs to open: the demo's first record of its kind. */
export async function recordOf(url: string, route: string): Promise<object | undefined> {
  const [parameter, list] = RECORDS[route as RouteName] ?? [];
  if (!parameter) return undefined;
  const { ask, read } = await serviceAs(url, 'owner');
  const answer = await read<object>(ask(`/${list}`));
  const [record] = Array.isArray(answer) ? answer : (Object.values(answer).find(Array.isArray) ?? []);
  if (!record) throw new Error(`The demo pharmacy has no record for ${route}.`);
  return { [parameter]: record.id };
}
