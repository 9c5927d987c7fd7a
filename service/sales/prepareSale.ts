/*
 * Gathers what a sale needs before it can be priced: the day, the customer, the settings, the
 * checked lines and the stock on hand. It writes nothing itself. The checked lines decide which
 * products' lots are fetched, and priceSale turns both into the quote.
 */
import { todayIst } from '@/format/dates';

import { checkBranchCanBill } from './checkBranchCanBill';
import { checkSale, type SaleLine, type SaleRequest } from './checkSale';
import { priceSale, type Quote } from './priceSale';
import type { Customer } from '../customers/customer';
import { ownRecord } from '../records/ownRecords';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { settingsOf, type Settings } from '../setup/settings';
import { discountLimitAt, permissionsAt } from '../staff/rights';
import type { User } from '../staff/user';
import { lotsAt } from '../stock/sellingOrder';
import { gstPercentOn } from '../tax/gstRateRule';

/**
 * The day is handed on with the quote, so a caller can use the same date that the lines and the
 * tax rates were checked against.
 */
export interface PreparedSale {
  customer: Customer | undefined;
  settings: Settings;
  today: string;
  lines: SaleLine[];
  quote: Quote;
}

/** Works a sale out from the pharmacy's records as they stand now. */
export function prepareSale(
  { state, now }: Service,
  user: User,
  branch: Branch,
  request: SaleRequest,
): PreparedSale {
  const today = todayIst(now());
  checkBranchCanBill(state, branch, today);

  const { customerId } = request;
  // No id means a sale without a customer, while an id that isn't among the user's own records is
  // refused.
  const customer = customerId
    ? (ownRecord(state.customers, user, customerId) ?? refuse('customer.not_found'))
    : undefined;
  const settings = settingsOf(state, user.organizationId);
  const mayExceedLimit = permissionsAt(state, user, branch.id).includes('sales.discount.override');
  const lines = checkSale(request, {
    today,
    maxDiscountPercent: mayExceedLimit ? 100 : discountLimitAt(state, user, branch.id),
    productOf: (id) => ownRecord(state.products, user, id),
    batchOf: state.batches.get,
  });
  // A customer without a state code counts as being in the branch's state, so the sale isn't
  // treated as inter-state.
  const quote = priceSale(request, lines, {
    settings,
    today,
    isInterState: (customer?.stateCode ?? branch.stateCode) !== branch.stateCode,
    lots: lotsAt(
      state,
      branch.id,
      lines.map(({ product }) => product.id),
    ),
    gstRateOf: (code, date) => gstPercentOn(state, user.organizationId, code, date),
  });
  return { customer, settings, today, lines, quote };
}
