import { stateOfGstin } from '@/format/gstin';
import type { Rupees } from '@/format/money';

import type { Invoice } from './salesInvoice';
import type { SalesReturn } from './salesReturn';
import type { Customer } from '../customers/customer';
import { toPaise } from '../money/amounts';
import type { State } from '../records/state';
import type { Branch } from '../setup/branch';
import { gstOfPart, type Taxes } from '../tax/gstAmounts';

/**
 * Whether a sale is taxed with IGST rather than CGST and SGST. A buyer of an unknown state counts as living
 * in the shop's.
 */
export function isInterState(
  { stateCode }: Pick<Branch, 'stateCode'>,
  customer: Pick<Customer, 'stateCode'> | undefined,
): boolean {
  return (customer?.stateCode ?? stateCode) !== stateCode;
}

/**
 * The GSTIN under which a bill was written. Bills of an older data file don't store it; for them it is their
 * branch's present one.
 */
export function gstinOfBill({ branches }: State, { branchId, branchGstin }: Invoice): string | null {
  return branchGstin ?? branches.get(branchId)?.gstin ?? null;
}

/** The code of the state that the bill's GST goes to: the shop's own, or the buyer's. */
export function placeOfSupply(state: State, bill: Invoice): string {
  const home = stateOfGstin(gstinOfBill(state, bill) ?? '');
  return bill.supplyType === 'InterState' ? (buyerStateOf(state, bill) ?? home) : home;
}

/**
 * The state of a bill's buyer. Bills of an older data file don't name it: then the GSTIN does, or where the customer
 * lives now.
 */
function buyerStateOf({ customers }: State, bill: Invoice): string | null | undefined {
  const { customerStateCode, customerGstin, customerId } = bill;
  if (customerStateCode) return customerStateCode;
  return customerGstin ? stateOfGstin(customerGstin) : customers.get(customerId ?? '')?.stateCode;
}

/** What GST was charged on, or given back for: goods of one batch, or a delivery. */
interface TaxedPart extends Taxes {
  productId: string;
  code: string | null;
  /** In the product's base unit; 0 for a delivery. */
  units: number;
  ratePercent: number;
}

/** The parts of a bill with their GST; or those of a credit note against it. */
export function taxedParts(bill: Invoice, note?: SalesReturn): TaxedPart[] {
  const isInterState = bill.supplyType === 'InterState';
  return (note ? returnedLines(note) : soldLines(bill)).map(
    ({ productId, code, units, ratePercent, net, netBefore = 0 }) => ({
      productId,
      code,
      units,
      ratePercent,
      ...gstOfPart(toPaise(net), toPaise(netBefore), ratePercent, isInterState),
    }),
  );
}

interface BilledLine extends Pick<TaxedPart, 'productId' | 'code' | 'units' | 'ratePercent'> {
  /** With GST. */
  net: Rupees;
  /** What had come back of the sold line before. */
  netBefore?: Rupees;
}

// A year's report goes through every line sold, so a part takes only the fields that it needs.
function soldLines({ lines, deliveryCharge, deliverySac, deliveryRatePercent }: Invoice): BilledLine[] {
  const goods = lines.map(({ productId, hsnCode, baseUnits, ratePercent, net }) => ({
    productId,
    code: hsnCode,
    units: baseUnits,
    ratePercent,
    net,
  }));
  const delivery = { productId: '', code: deliverySac, units: 0, net: deliveryCharge };
  return deliveryCharge > 0 ? [...goods, { ...delivery, ratePercent: deliveryRatePercent }] : goods;
}

function returnedLines({ lines }: SalesReturn): BilledLine[] {
  return lines.map(({ hsnCode, ...line }) => ({ ...line, code: hsnCode }));
}
