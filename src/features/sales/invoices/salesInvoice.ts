import type { ApiClient } from '@/api/createApiClient';

/** A posted bill. It is never edited, only cancelled; every figure in it is the server's. */
export interface SalesInvoice {
  id: string;
  number: string;
  status: 'Posted' | 'Cancelled';
  /** YYYY-MM-DD */
  invoiceDate: string;
  createdAt?: string;
  /** Null, like the name, for a walk-in sale. */
  customerId: string | null;
  customerName: string | null;
  customerMobile: string | null;
  customerGstin: string | null;
  customerAddress: string | null;
  patientName: string | null;
  doctorName: string | null;
  cancelReason: string | null;
  /** Within the state the tax is half CGST and half SGST, else all IGST. */
  supplyType: 'IntraState' | 'InterState';
  /** Rupees, like all amounts, after rounding. */
  payable: number;
  /** The part of `payable` on the customer's account. */
  creditAmount: number;
  taxableTotal: number;
  cgstTotal: number;
  sgstTotal: number;
  igstTotal: number;
  /** What rounding added; negative when it took off. */
  roundOff: number;
  /** How many photos of the prescription are kept with the bill; absent for none. */
  prescriptionPhotos?: number;
  lines: InvoiceLine[];
  payments: InvoicePayment[];
}

/** What was sold of one batch. */
export interface InvoiceLine {
  /** Returns name the line by it. */
  lineNumber: number;
  productId: string;
  productName: string;
  /** In sale units: packs, or what it is sold loose in. */
  quantity: number;
  saleUnitName: string;
  unitsPerSaleUnit: number;
  unitPrice: number;
  batchNumber: string;
  /** YYYY-MM-DD */
  expiryDate: string;
  /** Rupees, not percent. */
  discount: number;
  /** GST in percent. */
  ratePercent: number;
  net: number;
  /** The quantity in the product's base unit. */
  baseUnits: number;
  /** Base units that came back already. */
  returnedUnits: number;
}

export interface InvoicePayment {
  /** The kind of the payment method, such as "Cash" or "Upi". */
  kind: string;
  methodName: string;
  amount: number;
  reference: string | null;
  /** Rupees handed back on a cash payment. */
  change: number | null;
}

export function fetchInvoice(api: ApiClient, id: string): Promise<SalesInvoice> {
  return api.get(`/api/v1/sales/invoices/${id}`);
}

/** Base units of a line that can still come back. */
export function returnableUnits({ baseUnits, returnedUnits }: InvoiceLine): number {
  return Math.max(0, baseUnits - returnedUnits);
}

export function hasReturns({ lines }: SalesInvoice): boolean {
  return lines.some(({ returnedUnits }) => returnedUnits > 0);
}

export function canTakeBack({ status, lines }: SalesInvoice): boolean {
  return status === 'Posted' && lines.some((line) => returnableUnits(line) > 0);
}
