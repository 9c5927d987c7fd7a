import type { ApiClient } from '@/api/createApiClient';
import { savedLines } from '@/components/forms/useFormLines';
import { fetchProducts } from '@/features/catalog/products/product';
import { fetchLocations, type Location } from '@/features/stock/locations/location';
import { fetchActiveSuppliers, type SupplierSummary } from '@/features/suppliers/supplier';
import { isIsoDate, todayIst } from '@/format/dates';
import { decimalText, optional, parseDecimal } from '@/format/typed';
import { message, type Message } from '@/i18n/message';

import {
  lineOf,
  orderedLine,
  requestLine,
  sellPercent,
  type ReceiptFormLine,
  type SellSetting,
} from './receiptLine';
import { fetchOrder } from '../orders/purchaseOrder';
import { fetchReceipt, type GoodsReceipt, type GoodsReceiptRequest } from '../receipts/goodsReceipt';

/** The head of a supplier's bill as it is typed. What is empty wasn't chosen or entered. */
export interface InvoiceFields extends SellSetting {
  supplierId: string;
  invoiceNumber: string;
  /** As printed, with GST. */
  supplierTotal: string;
  invoiceDate: string;
  /** Empty for the place where the branch receives. */
  locationId: string;
  notes: string;
}

export function newInvoice(today: string): InvoiceFields {
  return {
    supplierId: '',
    invoiceNumber: '',
    supplierTotal: '',
    invoiceDate: today,
    locationId: '',
    notes: '',
    sellOn: false,
    sellOff: '',
  };
}

/** The head of a draft that is edited. */
function invoiceOf(receipt: GoodsReceipt): InvoiceFields {
  return {
    supplierId: receipt.supplierId,
    invoiceNumber: receipt.supplierInvoiceNumber,
    supplierTotal: decimalText(receipt.supplierInvoiceTotal),
    invoiceDate: receipt.supplierInvoiceDate,
    locationId: receipt.receivingLocationId,
    notes: receipt.notes ?? '',
    sellOn: receipt.lines.some(({ sellPrice }) => sellPrice != null),
    sellOff: '',
  };
}

export type InvoiceFaults = Partial<Record<keyof InvoiceFields, Message>>;

/** What is wrong with the typed head of a supplier's bill, by field, in the order of the fields on screen. */
export function faultsOf(invoice: InvoiceFields, today: string): InvoiceFaults {
  const { supplierId, invoiceNumber, supplierTotal, invoiceDate, sellOn, sellOff } = invoice;
  const isDate = isIsoDate(invoiceDate) && invoiceDate <= today;
  return {
    ...(!supplierId && { supplierId: message('purchasing.receiptForm.needSupplier') }),
    ...(!invoiceNumber.trim() && { invoiceNumber: message('purchasing.receiptForm.needInvoiceNumber') }),
    ...(!((parseDecimal(supplierTotal) ?? -1) >= 0) && {
      supplierTotal: message('purchasing.receiptForm.needTotal'),
    }),
    ...(!isDate && { invoiceDate: message('purchasing.receiptForm.needInvoiceDate') }),
    ...(sellOn &&
      sellOff.trim() &&
      sellPercent(sellOff) === null && { sellOff: message('purchasing.receiptForm.needSellOff') }),
  };
}

/** The bill as the server takes it. Call it only after the checks. */
export function requestOf(
  branchId: string,
  invoice: InvoiceFields,
  lines: readonly ReceiptFormLine[],
  orderId: string | undefined,
): GoodsReceiptRequest {
  return {
    branchId,
    supplierId: invoice.supplierId,
    supplierInvoiceNumber: invoice.invoiceNumber.trim(),
    supplierInvoiceDate: invoice.invoiceDate,
    receivingLocationId: invoice.locationId || null,
    supplierInvoiceTotal: parseDecimal(invoice.supplierTotal),
    notes: optional(invoice.notes),
    lines: lines.map((line) => requestLine(line, invoice)),
    purchaseOrderId: orderId ?? null,
  };
}

export interface ReceiptFormData {
  suppliers: SupplierSummary[];
  locations: Location[];
  /** What the form begins with; null for a new receipt without an order. */
  initial: InitialReceipt | null;
}

interface InitialReceipt {
  invoice: InvoiceFields;
  lines: ReceiptFormLine[];
  /** The supplier's name, also when the supplier is no longer offered. */
  supplierName: string;
  /** The order that the goods came for. */
  order: { id: string; number: string } | null;
  /** The draft that is edited; null for a new receipt. */
  edited: Pick<GoodsReceipt, 'id' | 'version'> | null;
}

/** Loads all that the form needs before it can be shown. */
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
    lines: savedLines(receipt.lines.map((line) => lineOf(line, products.get(line.productId)))),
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
    lines: savedLines(awaited.map((line) => orderedLine(line, products.get(line.productId)))),
    supplierName,
    order: { id, number: number ?? '' },
    edited: null,
  };
}
