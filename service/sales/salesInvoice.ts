import type { SaleRequest } from '@/features/billing/bill/saleRequest';
import { todayIst } from '@/format/dates';
import { optional } from '@/format/typed';

import type { Quote, QuoteLine } from './priceSale';
import { lineFigures, taxAnswer } from './quoteAnswer';
import type { Customer } from '../customers/customer';
import { toRupees } from '../money/amounts';
import type { State } from '../records/state';
import { byId, type ById } from '../server/byId';
import { addressText } from '../setup/address';
import type { Branch } from '../setup/branch';
import type { PaymentMethod } from '../setup/paymentMethod';
import { worthOfUnits } from '../stock/batch';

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

interface Sold extends Pick<
  Invoice,
  'id' | 'number' | 'payments' | 'creditAmount' | 'loyaltyPoints' | 'pointsSpent' | 'createdByName'
> {
  branch: Branch;
  at: number;
  customer: Customer | undefined;
  prescription: Omit<NonNullable<SaleRequest['prescription']>, 'patientAddress'> | null;
  quote: Quote;
}

/** The record of a bill: what was sold to whom at which price, copied so that later changes don't reach it. */
export function makeInvoice({ branch, at, customer, prescription, quote, ...given }: Sold): Invoice {
  return {
    ...given,
    branchId: branch.id,
    status: 'Posted',
    invoiceDate: todayIst(at),
    createdAt: new Date(at).toISOString(),
    branchGstin: branch.gstin,
    customerId: customer?.id ?? null,
    customerName: customer?.name ?? null,
    customerMobile: customer?.mobile ?? null,
    customerGstin: customer?.gstin ?? null,
    customerAddress: customer?.address ? addressText(customer.address) : null,
    customerStateCode: customer?.stateCode ?? null,
    patientName: optional(prescription?.patientName),
    doctorName: optional(prescription?.doctorName),
    doctorRegistrationNumber: optional(prescription?.doctorRegistrationNumber),
    cancelReason: null,
    payable: toRupees(quote.payable),
    ...taxAnswer(quote),
    deliveryCharge: toRupees(quote.delivery?.net ?? 0),
    deliverySac: quote.delivery?.code ?? null,
    deliveryRatePercent: quote.delivery?.ratePercent ?? 0,
    prescriptionPhotos: 0,
    lines: quote.lines.map(invoiceLine),
  };
}

function invoiceLine(quoted: QuoteLine, position: number): InvoiceLine {
  const { line, lot, ratePercent } = quoted;
  const { atCost } = worthOfUnits(line.product, lot.batch, lot.units);
  return {
    lineNumber: position + 1,
    productName: line.product.name,
    hsnCode: line.product.hsnCode,
    ...lineFigures(quoted),
    unitsPerSaleUnit: line.unitsPerSaleUnit,
    ratePercent,
    baseUnits: lot.units,
    returnedUnits: 0,
    cost: atCost === null ? null : toRupees(atCost),
  };
}

/** For routes about a bill, which tells what somebody takes. */
export function invoicesById({ invoices }: State): ById<Invoice> {
  return { ...byId(invoices, 'sales.invoice_not_found'), isConfidential: true };
}
