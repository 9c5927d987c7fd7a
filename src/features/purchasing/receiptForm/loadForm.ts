import type { ApiClient } from '@/api/createApiClient';
import { fetchProducts } from '@/features/catalog/products/product';
import { fetchLocations, type Location } from '@/features/stock/locations/location';
import { fetchActiveSuppliers, type SupplierSummary } from '@/features/suppliers/supplier';
import { todayIst } from '@/format/dates';

import { invoiceOf, newInvoice, type InvoiceFields } from './invoiceFields';
import { lineOf, orderedLine, type ReceiptFormLine } from './receiptLine';
import { fetchOrder } from '../orders/purchaseOrder';
import { fetchReceipt, type GoodsReceipt } from '../receipts/goodsReceipt';

export interface ReceiptFormData {
  suppliers: SupplierSummary[];
  locations: Location[];
  /** What the form begins with; null for a new receipt without an order. */
  initial: InitialReceipt | null;
}

interface InitialReceipt {
  invoice: InvoiceFields;
  lines: ReceiptFormLine[];
  /** Also when the supplier is no longer offered. */
  supplierName: string;
  /** The order that the goods came for. */
  order: { id: string; number: string } | null;
  /** The draft that is edited; null for a new receipt. */
  edited: Pick<GoodsReceipt, 'id' | 'version'> | null;
}

/** All that the form needs before it can be shown. */
export async function loadForm(
  api: ApiClient,
  branchId: string,
  { id, orderId }: { id?: string; orderId?: string } = {},
): Promise<ReceiptFormData> {
  const [suppliers, locations, initial] = await Promise.all([
    fetchActiveSuppliers(api),
    fetchLocations(api, branchId),
    id ? loadDraft(api, id) : orderId ? loadOrdered(api, orderId) : null,
  ]);
  return { suppliers, locations, initial };
}

async function loadDraft(api: ApiClient, id: string): Promise<InitialReceipt> {
  const receipt = await fetchReceipt(api, id);
  const products = await fetchProducts(
    api,
    receipt.lines.map(({ productId }) => productId),
  );
  const { version, supplierName, purchaseOrderId, purchaseOrderNumber } = receipt;
  return {
    invoice: invoiceOf(receipt),
    lines: receipt.lines.map((line) => lineOf(line, products.get(line.productId))),
    supplierName,
    order: purchaseOrderId ? { id: purchaseOrderId, number: purchaseOrderNumber ?? '' } : null,
    edited: { id, version },
  };
}

/** What is still to come of an order; the rest stands on the supplier's bill. */
async function loadOrdered(api: ApiClient, orderId: string): Promise<InitialReceipt> {
  const { id, number, supplierId, supplierName, ...order } = await fetchOrder(api, orderId);
  const awaited = order.lines.filter(({ outstandingUnits }) => outstandingUnits > 0);
  const products = await fetchProducts(
    api,
    awaited.map(({ productId }) => productId),
  );
  return {
    invoice: { ...newInvoice(todayIst()), supplierId },
    lines: awaited.map((line) => orderedLine(line, products.get(line.productId))),
    supplierName,
    order: { id, number: number ?? '' },
    edited: null,
  };
}
