import type { ApiClient } from '@/api/createApiClient';

import type { ReturnReason } from './returnReasons';

/** A return as the list shows it. */
export interface PurchaseReturnSummary {
  id: string;
  /** Of the debit note. */
  number: string;
  supplierName: string;
  /** Of the receipt with which the goods came. */
  receiptNumber: string | null;
  /** YYYY-MM-DD */
  returnedOn: string;
  reason: ReturnReason;
  /** What the supplier is owed less, with GST. */
  total: number;
}

/** Goods that went back to their supplier, with the debit note for them. */
export interface PurchaseReturn extends PurchaseReturnSummary {
  notes: string | null;
  receiptId: string | null;
  supplierInvoiceNumber: string | null;
  supplyType: 'IntraState' | 'InterState';
  taxableTotal: number | null;
  cgstTotal: number | null;
  sgstTotal: number | null;
  igstTotal: number | null;
  cessTotal: number;
  /** The rounding of the supplier's bill, which goes back with the last of its goods. */
  roundOff?: number;
  lines: PurchaseReturnLine[];
}

export interface PurchaseReturnLine {
  lineNumber: number;
  productName: string;
  batchNumber: string;
  expiryDate: string;
  /** In the product's base unit. */
  quantity: number;
  /** Where the units were taken from. */
  locationName: string | null;
  total: number;
}

export interface PurchaseReturnRequest {
  receiptId: string;
  reason: ReturnReason;
  notes: string | null;
  lines: ReturnRequestLine[];
}

export interface ReturnRequestLine {
  receiptLineNumber: number;
  /** In the product's base unit. */
  quantity: number;
  /** Null for wherever the batch lies. */
  locationId: string | null;
}

/** Stock of one supplier that has expired or soon will, by the invoices with which it came. */
export interface ExpiryReturnCandidate {
  supplierId: string;
  supplierName: string;
  /** What can be claimed, in rupees. */
  value: number;
  receipts: ExpiringReceipt[];
}

export interface ExpiringReceipt {
  receiptId: string;
  supplierInvoiceNumber: string;
  supplierInvoiceDate: string;
  value: number;
  lines: ExpiringLine[];
}

export interface ExpiringLine {
  receiptLineNumber: number;
  productName: string;
  batchNumber: string;
  expiryDate: string;
  /** In the product's base unit. */
  returnable: number;
}

type ReturnDay = Pick<PurchaseReturnSummary, 'returnedOn'>;

/** The latest return first. */
export function latestFirst(a: ReturnDay, b: ReturnDay): number {
  return b.returnedOn.localeCompare(a.returnedOn);
}

export const RETURNS = '/api/v1/purchasing/returns';

export function fetchReturn(api: ApiClient, id: string): Promise<PurchaseReturn> {
  return api.get(`${RETURNS}/${id}`);
}

export function createReturn(
  api: ApiClient,
  request: PurchaseReturnRequest,
  idempotencyKey: string,
): Promise<PurchaseReturn> {
  return api.post(RETURNS, request, { idempotencyKey });
}

export function fetchExpiryCandidates(api: ApiClient, branchId: string): Promise<ExpiryReturnCandidate[]> {
  return api.get(`${RETURNS}/expiry-candidates?branchId=${branchId}`);
}
