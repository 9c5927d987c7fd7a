/*
 * Builds the stored record of a bill from its quote, the customer, the branch and the values that
 * were settled beforehand, such as number and payments. Names, addresses and tax details are
 * copied in as plain values, and amounts held in paise are turned into rupees. It only returns the
 * record; storing it is up to the caller.
 */
import { todayIst } from '@/format/dates';
import { optional } from '@/format/typed';

import type { SaleRequest } from './checkSale';
import type { Invoice, InvoiceLine } from './invoice';
import type { Quote, QuoteLine } from './priceSale';
import { lineFigures, taxAnswer } from './quoteAnswer';
import type { Customer } from '../customers/customer';
import { toRupees } from '../money/amounts';
import { addressText } from '../setup/address';
import type { Branch } from '../setup/branch';
import { worthOfUnits } from '../stock/batch';

/**
 * These fields pass into the bill unchanged, so they must be final, and in rupees where they are
 * amounts.
 */
interface Sold extends Pick<
  Invoice,
  'id' | 'number' | 'payments' | 'creditAmount' | 'loyaltyPoints' | 'pointsSpent' | 'createdByName'
> {
  branch: Branch;
  /**
   * One moment for both the bill's date and its creation time. The creation time is written in UTC
   * while the date comes from todayIst, so don't derive one from the other.
   */
  at: number;
  customer: Customer | undefined;
  prescription: SaleRequest['prescription'];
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

/**
 * Numbers start at 1, and a later return finds its line by this number.
 */
function invoiceLine(quoted: QuoteLine, position: number): InvoiceLine {
  const { line, lot, ratePercent } = quoted;
  // Cost is taken for the units of this lot and its own batch. An unknown cost stays null, since
  // zero would claim that the goods cost nothing.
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
