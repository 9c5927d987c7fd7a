import type { ApiClient } from '@/api/createApiClient';
import { fetchProducts } from '@/features/catalog/products/product';
import { fetchLocations, type Location } from '@/features/stock/locations/location';
import { fetchActiveSuppliers, type SupplierSummary } from '@/features/suppliers/supplier';

import { invoiceOf, type InvoiceFields } from './invoiceFields';
import { lineOf, type ReceiptFormLine } from './receiptLine';
import { fetchReceipt, type GoodsReceipt } from '../receipts/goodsReceipt';

export interface ReceiptFormData {
  suppliers: SupplierSummary[];
  locations: Location[];
  /** What the form begins with; null for a new receipt. */
  initial: InitialReceipt | null;
}

interface InitialReceipt {
  invoice: InvoiceFields;
  lines: ReceiptFormLine[];
  /** Also when the supplier is no longer offered. */
  supplierName: string;
  /** The order that the goods came for. */
  order: { id: string; number: string } | null;
  /** The draft that is edited. */
  edited: Pick<GoodsReceipt, 'id' | 'version'>;
}

/** All that the form needs before it can be shown. */
export async function loadForm(
  api: ApiClient,
  branchId: string,
  { id }: { id?: string } = {},
): Promise<ReceiptFormData> {
  const [suppliers, locations, initial] = await Promise.all([
    fetchActiveSuppliers(api),
    fetchLocations(api, branchId),
    id ? loadDraft(api, id) : null,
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
