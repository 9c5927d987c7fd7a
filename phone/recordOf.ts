/*
 * Finds parameters with which a screen can be opened in the demo. A table maps a route to the list
 * that holds its records and to a function that turns one record into the route's parameters;
 * recordOf asks for that list as the owner, picks a record and applies the function. A route
 * outside the table gives undefined, while a listed route without records throws.
 */
import type { HsnCode } from '@/features/setup/taxMaster/hsnCode';
import type { RouteName, Routes } from '@/navigation/routes';

import { serviceAs } from '../e2e/serviceAs';

/**
 * Just the fields that the table reads; nothing here checks an answer against them.
 */
interface Found {
  id: string;
  supplierId: string;
}

const byId = ({ id }: Found) => ({ id });
const byProductId = ({ id }: Found) => ({ productId: id });

/** The screens of one record: where such records are listed, and how the screen is told of one. */
const RECORDS: { [Name in RouteName]?: [list: string, parameters: (record: Found) => Routes[Name]] } = {
  ProductDetail: ['catalog/products', byId],
  ProductStock: ['catalog/products', byProductId],
  ProductForecast: ['catalog/products', byProductId],
  CompositionEditor: ['catalog/products', byProductId],
  SubstitutionGroup: ['catalog/substitution-groups', byId],
  SupplierAccount: ['suppliers', ({ id }) => ({ supplierId: id })],
  AdjustmentDetail: ['inventory/adjustments', byId],
  TransferDetail: ['inventory/transfers', byId],
  CountDetail: ['inventory/counts', byId],
  ReceiptDetail: ['purchasing/receipts', byId],
  PurchaseReturnForm: ['purchasing/receipts', ({ id }) => ({ receiptId: id })],
  OrderDetail: ['purchasing/orders', byId],
  PurchaseReturnDetail: ['purchasing/returns', byId],
  InvoiceDetail: ['sales/invoices', byId],
  SalesReturnForm: ['sales/invoices', ({ id }) => ({ invoiceId: id })],
  SalesReturnDetail: ['sales/returns', byId],
  ReorderSupplier: ['reorder/suggestions', ({ supplierId }) => ({ key: supplierId })],
  CustomerDetail: ['customers', byId],
  DocumentDetail: ['documents', byId],
  HsnDetail: ['hsn-codes', byId],
  RateRuleForm: ['hsn-codes', (hsn) => ({ hsn: hsn as unknown as HsnCode })],
  UserDetail: ['users', byId],
};

/** What a screen needs to open: the demo's first record of its kind, posted if there is such. */
export async function recordOf(url: string, route: string): Promise<object | undefined> {
  const [list, parameters] = RECORDS[route as RouteName] ?? [];
  if (!list || !parameters) return undefined;
  const { ask, read } = await serviceAs(url, 'owner');
  const answer = await read<object>(ask(`/${list}`));
  // The list may be the answer itself or the first array among its properties: { total: 2, items:
  // [a, b] } gives [a, b].
  const records = (Array.isArray(answer) ? answer : Object.values(answer).find(Array.isArray)) ?? [];
  // With the statuses Draft, Posted, Posted the second record is taken; where none is posted, the
  // first.
  const record = records.find(({ status }: { status?: string }) => status === 'Posted') ?? records[0];
  if (!record) throw new Error(`The demo pharmacy has no record for ${route}.`);
  return parameters(record);
}
