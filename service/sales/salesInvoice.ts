import { latestFirst } from '@/features/sales/dayList/dayInvoices';
import type { InvoiceSummary, SalesInvoice } from '@/features/sales/invoices/salesInvoice';
import { formatBusinessDate, todayIst } from '@/format/dates';
import type { Rupees } from '@/format/money';

import { creditTakenBack } from './creditSale';
import { cancelDeliveries } from './homeDelivery';
import { bookPoints, duePoints } from './loyaltyPoints';
import type { SalesReturn } from './salesReturn';
import { sumInPaise, toPaise, toRupees } from '../money/amounts';
import { announce } from '../notifications/announce';
import type { State } from '../records/state';
import { byId, type ById } from '../server/byId';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import type { PaymentMethod } from '../setup/paymentMethod';
import { bookStock, type StockLine } from '../stock/bookStock';
import { placeToReturnTo } from '../stock/location';
import { exactQuantity } from '../stock/quantity';

/** One sold batch of one product. */
export interface InvoiceLine {
  lineNumber: number;
  productId: string;
  productName: string;
  /** Missing on bills of an older data file. */
  manufacturerName?: string | null;
  hsnCode: string | null;
  quantity: number;
  saleUnitName: string;
  /** Base units in one sale unit. */
  unitsPerSaleUnit: number;
  unitPrice: Rupees;
  batchNumber: string;
  /** The batch to which it goes back when it is returned, at the place `locationId`. */
  batchId: string;
  locationId: string;
  expiryDate: string;
  discount: Rupees;
  ratePercent: number;
  /** With GST, after the discount. */
  net: Rupees;
  baseUnits: number;
  /** Base units that came back. */
  returnedUnits: number;
  /** What the goods had cost the business, without GST; null when nobody knew it. Not every user may see it. */
  cost: Rupees | null;
}

export interface InvoicePayment {
  kind: PaymentMethod['kind'];
  methodName: string;
  amount: Rupees;
  reference: string | null;
  change: Rupees | null;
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
  /** The GSTIN under which the branch billed on that day. */
  branchGstin: string | null;
  customerId: string | null;
  customerName: string | null;
  customerMobile: string | null;
  customerGstin: string | null;
  customerAddress: string | null;
  /** The buyer's state, which gets the GST of a bill to another state. */
  customerStateCode: string | null;
  patientName: string | null;
  doctorName: string | null;
  doctorRegistrationNumber: string | null;
  cancelReason: string | null;
  supplyType: 'IntraState' | 'InterState';
  payable: Rupees;
  /** What was put on the customer's account. */
  creditAmount: Rupees;
  taxableTotal: Rupees;
  cgstTotal: Rupees;
  sgstTotal: Rupees;
  igstTotal: Rupees;
  deliveryCharge: Rupees;
  /** The code and the GST rate under which delivery was charged. */
  deliverySac: string | null;
  deliveryRatePercent: number;
  roundOff: Rupees;
  /** What the customer has earned with the bill, less what was paid with points. */
  loyaltyPoints: number;
  pointsSpent: number;
  prescriptionPhotos: number;
  lines: InvoiceLine[];
  /** Without what was put on account. */
  payments: InvoicePayment[];
}

/** Whether the customer has kept anything of a line; what came back whole counts as a mistake. */
export function isKept({ baseUnits, returnedUnits }: InvoiceLine): boolean {
  return returnedUnits < baseUnits;
}

/** The products of which the customer has kept anything: what came back whole wasn't sold by this bill. */
export function keptProducts({ lines }: Pick<Invoice, 'lines'>): Set<string> {
  return new Set(lines.filter(isKept).map(({ productId }) => productId));
}

type CancelledBill = Pick<Invoice, 'payable' | 'creditAmount' | 'payments' | 'pointsSpent'> & {
  lines: Pick<Invoice['lines'][number], 'batchId' | 'locationId' | 'baseUnits' | 'returnedUnits'>[];
};

/**
 * What a cancelled bill reverses: the goods that haven't come back yet, the credit that is still there for them, the
 * points and the money that the cashier gives back.
 */
export function reversalOf(
  bill: CancelledBill,
  returns: readonly Pick<SalesReturn, 'refund' | 'refunds' | 'creditedToAccount'>[],
): { stock: StockLine[]; credit: Rupees; points: number; money: Rupees } {
  const { payable, creditAmount, lines } = bill;
  const due = toPaise(payable) - sumInPaise(returns.map(({ refund }) => refund));
  const creditedBack = sumInPaise(returns.map(({ creditedToAccount }) => creditedToAccount));
  const { points, worth } = duePoints(bill, returns, due);
  const credit = Math.max(0, Math.min(toPaise(creditAmount) - creditedBack, due - worth));
  return {
    stock: lines
      .map(({ batchId, locationId, baseUnits, returnedUnits }) => ({
        batchId,
        locationId,
        units: exactQuantity(baseUnits - returnedUnits),
      }))
      .filter(({ units }) => units > 0),
    credit: toRupees(credit),
    points,
    money: toRupees(due - credit - worth),
  };
}

/** Cancels a bill on its own day. Its number stays used, and the cashier has to give back what was paid. */
export function cancelInvoice(service: Service, branch: Branch, invoice: Invoice, reason: string): Invoice {
  const { state, now } = service;
  const { id, number, invoiceDate, customerId } = invoice;
  const today = todayIst(now());
  if (invoice.status === 'Cancelled') refuse('sales.already_cancelled', { values: { number } });
  if (invoiceDate !== today) {
    refuse('sales.cancel_too_late', { values: { number, invoiceDate: formatBusinessDate(invoiceDate) } });
  }

  if (!invoice.lines.some(isKept) && invoice.deliveryCharge === 0)
    refuse('sales.cancel_returned', { values: { number } });

  const { stock, credit, points } = reversalOf(invoice, state.salesReturns.where({ invoiceId: id }));
  if (credit > 0) {
    const entry = { type: 'SaleCancelled', date: today, amount: -credit, reference: number } as const;
    state.customerLedger.put(
      creditTakenBack(branch.organizationId, invoice, { ...entry, id: `${id}-cancelled` }),
    );
  }
  const customer = state.customers.get(customerId ?? '');
  const earned = invoice.loyaltyPoints + invoice.pointsSpent;
  if (customer) bookPoints(state, customer, points - earned);
  cancelDeliveries(state, id);

  const cancelled = state.invoices.put({ ...invoice, status: 'Cancelled', cancelReason: reason });
  announce(service, { type: 'invoice.cancelled', branchId: branch.id, payload: {} });
  bookStock(
    service,
    stock.map((line) => ({ ...line, locationId: placeToReturnTo(state, line.locationId).id })),
  );
  return cancelled;
}

/**
 * A bill for whoever may see sales, but not what the goods had cost. Messages about an old bill go to the customer's
 * present number.
 */
export function invoiceAnswer(state: State, invoice: Invoice): SalesInvoice {
  const customer = state.customers.get(invoice.customerId ?? '');
  const customerMobile = customer ? customer.mobile : invoice.customerMobile;
  const { money } = reversalOf(invoice, state.salesReturns.where({ invoiceId: invoice.id }));
  const lines = invoice.lines.map(({ cost: _cost, ...line }) => line);
  return { ...invoice, customerMobile, lines, dueOnCancelling: money };
}

/** What a list tells of a bill. */
export function invoiceSummary(invoice: Invoice): InvoiceSummary {
  const { id, number, status, createdAt, customerName, payable, creditAmount } = invoice;
  return { id, number, status, createdAt, customerName, payable, creditAmount };
}

/** The bills of a day, as the app lists them; of today unless another day is named. */
export function invoicesOfDay({ state, now }: Service, branch: Branch, date = todayIst(now())): Invoice[] {
  return state.invoices.where({ branchId: branch.id, invoiceDate: date }).sort(latestFirst);
}

/**
 * Lets a route about a bill find it by its id. A bill tells what somebody takes, so for people of other
 * branches it doesn't exist.
 */
export function invoicesById({ invoices }: State): ById<Invoice> {
  return { ...byId(invoices, 'sales.invoice_not_found'), isConfidential: true };
}
