import type { ApiClient } from '@/api/createApiClient';
import type { Rupees } from '@/format/money';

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
  /** After rounding. */
  payable: Rupees;
  /** The part of `payable` on the customer's account. */
  creditAmount: Rupees;
  taxableTotal: Rupees;
  cgstTotal: Rupees;
  sgstTotal: Rupees;
  igstTotal: Rupees;
  /** With its GST; none when it is absent. */
  deliveryCharge?: Rupees;
  deliveryRatePercent?: number;
  /** What rounding added; negative when it took off. */
  roundOff: Rupees;
  /** The money that the customer gets when the bill is cancelled, less what was given back for returned goods. */
  dueOnCancelling?: Rupees;
  /** How many photos of the prescription are kept with the bill; absent for none. */
  prescriptionPhotos?: number;
  lines: InvoiceLine[];
  payments: InvoicePayment[];
}

/** What was sold of one batch. */
export interface InvoiceLine {
  /** Returns name the line by this number. */
  lineNumber: number;
  productId: string;
  productName: string;
  /** In sale units: packs, or what it is sold loose in. */
  quantity: number;
  saleUnitName: string;
  unitsPerSaleUnit: number;
  unitPrice: Rupees;
  batchNumber: string;
  /** YYYY-MM-DD */
  expiryDate: string;
  discount: Rupees;
  /** GST in percent. */
  ratePercent: number;
  net: Rupees;
  /** The quantity in the product's base unit. */
  baseUnits: number;
  /** Base units that came back already. */
  returnedUnits: number;
}

export interface InvoicePayment {
  /** The kind of the payment method, such as "Cash" or "Upi". */
  kind: string;
  methodName: string;
  amount: Rupees;
  reference: string | null;
  /** Rupees handed back on a cash payment. */
  change: number | null;
}

/** A bill as the list of its day shows it. */
export type InvoiceSummary = Pick<SalesInvoice, 'id' | 'number' | 'status' | 'customerName' | 'payable'> & {
  createdAt: string;
  /** Missing where the server doesn't tell it. */
  creditAmount?: Rupees;
};

export function fetchInvoice(api: ApiClient, id: string): Promise<SalesInvoice> {
  return api.get(`/api/v1/sales/invoices/${id}`);
}

/** The server keeps quantities to three decimals; without the rounding 10 less 9.9 leaves 0.0999…. */
const UNIT_DECIMALS = 3;

/** How many base units of a line can still come back. */
export function returnableUnits({
  baseUnits,
  returnedUnits,
}: Pick<InvoiceLine, 'baseUnits' | 'returnedUnits'>): number {
  return Math.max(0, Number((baseUnits - returnedUnits).toFixed(UNIT_DECIMALS)));
}

/** How many base units of a bill have come back so far. Grows with every credit note. */
export function unitsBack({ lines }: SalesInvoice): number {
  return lines.reduce((sum, { returnedUnits }) => sum + returnedUnits, 0);
}

/** Whether goods of a bill can come back: it stands, and the customer still has some of them. */
export function mayReturn({ status, lines }: Pick<SalesInvoice, 'status' | 'lines'>): boolean {
  return status === 'Posted' && lines.some((line) => returnableUnits(line) > 0);
}

/**
 * Whether a bill can be cancelled: only on its own day, while the customer still has some of the goods or has paid for
 * their delivery.
 */
export function mayCancel(invoice: SalesInvoice, today: string): boolean {
  const { status, invoiceDate, deliveryCharge = 0 } = invoice;
  return status === 'Posted' && invoiceDate === today && (mayReturn(invoice) || deliveryCharge > 0);
}

export function cancelInvoice(
  api: ApiClient,
  id: string,
  { reason, idempotencyKey }: { reason: string; idempotencyKey: string },
): Promise<SalesInvoice> {
  return api.post(`/api/v1/sales/invoices/${id}/cancel`, { reason }, { idempotencyKey });
}
