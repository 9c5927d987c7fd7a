import type { Invoice } from './invoice';
import type { State } from '../records/state';
import { stateOf } from '../setup/gstRegistration';

/** Bills of an older data file don't say under which GSTIN they were written; then it is their branch's own. */
export function gstinOfBill({ branches }: State, { branchId, branchGstin }: Invoice): string | null {
  return branchGstin ?? branches.get(branchId)?.gstin ?? null;
}

/** The code of the state that the bill's GST goes to: the shop's own, or the buyer's. */
export function placeOfSupply(state: State, bill: Invoice): string {
  const home = stateOf(gstinOfBill(state, bill) ?? '');
  return bill.supplyType === 'InterState' ? (buyerStateOf(state, bill) ?? home) : home;
}

/** Bills of an older data file don't say it: then the GSTIN does, or where the customer lives now. */
function buyerStateOf({ customers }: State, bill: Invoice): string | null | undefined {
  const { customerStateCode, customerGstin, customerId } = bill;
  if (customerStateCode) return customerStateCode;
  return customerGstin ? stateOf(customerGstin) : customers.get(customerId ?? '')?.stateCode;
}

/** What bears no GST at all is billed without a tax invoice. */
export function bearsGst({ lines, deliveryRatePercent }: Invoice): boolean {
  return deliveryRatePercent > 0 || lines.some(({ ratePercent }) => ratePercent > 0);
}
