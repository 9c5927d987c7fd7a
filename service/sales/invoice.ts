import type { PaymentMethod } from '../setup/paymentMethod';

/** One sold batch of one product. */
export interface InvoiceLine {
  lineNumber: number;
  productId: string;
  productName: string;
  hsnCode: string | null;
  quantity: number;
  saleUnitName: string;
  /** Base units in one sale unit. */
  unitsPerSaleUnit: number;
  unitPrice: number;
  batchNumber: string;
  /** With `locationId`, where it goes back to when it is returned. */
  batchId: string;
  locationId: string;
  expiryDate: string;
  discount: number;
  ratePercent: number;
  /** With GST, after the discount. */
  net: number;
  baseUnits: number;
  /** Base units that came back. */
  returnedUnits: number;
  /** What the goods had cost the business, without GST; null when nobody knew it. Not for every eye. */
  cost: number | null;
}

export interface InvoicePayment {
  kind: PaymentMethod['kind'];
  methodName: string;
  amount: number;
  reference: string | null;
  change: number | null;
}

/** A posted bill, as it was on its day: later changes of a product or a customer don't reach it. */
export interface Invoice {
  id: string;
  branchId: string;
  number: string;
  status: 'Posted' | 'Cancelled';
  invoiceDate: string;
  createdAt: string;
  createdByName: string;
  /** Under which the branch billed on that day. */
  branchGstin: string | null;
  customerId: string | null;
  customerName: string | null;
  customerMobile: string | null;
  customerGstin: string | null;
  customerAddress: string | null;
  /** Where the GST of a bill to another state goes. */
  customerStateCode: string | null;
  patientName: string | null;
  doctorName: string | null;
  doctorRegistrationNumber: string | null;
  cancelReason: string | null;
  supplyType: 'IntraState' | 'InterState';
  payable: number;
  /** What was put on the customer's account. */
  creditAmount: number;
  taxableTotal: number;
  cgstTotal: number;
  sgstTotal: number;
  igstTotal: number;
  deliveryCharge: number;
  /** The code and the GST rate under which delivery was charged. */
  deliverySac: string | null;
  deliveryRatePercent: number;
  roundOff: number;
  /** What the customer has earned with the bill, less what was paid with points. */
  loyaltyPoints: number;
  pointsSpent: number;
  prescriptionPhotos: number;
  lines: InvoiceLine[];
  /** Without what was put on account. */
  payments: InvoicePayment[];
}

/** Whether somebody really bought it: what came back whole was a mistake. */
export function isKept({ baseUnits, returnedUnits }: InvoiceLine): boolean {
  return returnedUnits < baseUnits;
}
