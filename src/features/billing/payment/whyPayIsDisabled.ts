/*
 * Goes through the obstacles in a fixed order and returns the first, with the place on the bill
 * where it can be dealt with. The right to sell and the connection come first, then prescription
 * details, the state of the price, and last what is typed in the lines. The order matters: several
 * obstacles can hold at once, and the cashier is told of one.
 */
import { isRefusal } from '@/api/ApiError';
import { discountError } from '@/features/catalog/products/discountError';
import type { TextKey } from '@/i18n/translate';

import type { Bill, BillLine } from '../bill/bill';
import { missingDetails } from '../bill/prescriptionNeeds';
import { quantityError } from '../bill/quantity';
import { isCurrent, type QuoteState } from '../quote/createQuoteLoop';
import { isAboveLimit } from '../quote/refusalTexts';

interface Situation {
  canSell: boolean;
  isOffline: boolean;
  bill: Bill;
  price: QuoteState;
}

/** A place on the bill: one of its lines, from 0, or what stands below them. */
export type BillPlace = number | 'prescription' | 'details' | 'messages';

interface PayObstacle {
  reason: TextKey;
  /** Where the cashier can do something about it. */
  place?: BillPlace;
}

/**
 * Why a bill can't be paid yet; null when it can. Runs at every digit, so it looks through the lines only for
 * what they can tell.
 */
export function whyPayIsDisabled({ canSell, isOffline, bill, price }: Situation): PayObstacle | null {
  const lineWhere = (isWrong: (line: BillLine) => boolean) => bill.lines.findIndex(isWrong);

  if (!canSell) return { reason: 'billing.payReason.noSell' };
  if (isOffline) return { reason: 'billing.payReason.offline' };
  // From here on neither missing details nor the price can hold such a bill back; only the two
  // checks above can.
  if (bill.unanswered) return null;
  const missing = missingDetails(bill);
  if (missing.length > 0) {
    // The joined text equals this word only when the registration is the sole thing missing; with
    // a second detail the reason is needRx.
    const isNamed = missing.join() === 'registration';
    return { reason: `billing.payReason.${isNamed ? 'needRegistration' : 'needRx'}`, place: 'prescription' };
  }
  if (price.isPricing) return { reason: 'billing.payReason.pricing' };
  // Comes before the stock check, so a quote that failed without a refusal is reported even while
  // shortProducts still names something.
  if (price.error !== null && !isRefusal(price.error)) {
    return { reason: 'billing.payReason.quoteFailed', place: 'messages' };
  }
  if (price.shortProducts.length > 0) {
    const place = lineWhere(({ product }) => price.shortProducts.includes(product.id));
    return { reason: 'billing.payReason.notEnoughStock', place };
  }
  if (price.error !== null) {
    // findIndex gives -1 when no line has the refused key, also when refusedLine is null; the
    // messages are then the place to look.
    const place = lineWhere(({ key }) => key === price.refusedLine);
    if (place < 0) return { reason: 'billing.payReason.refused', place: 'messages' };
    return { reason: `billing.payReason.${isAboveLimit(price.error) ? 'fixDiscount' : 'refused'}`, place };
  }

  const wrongDiscount = lineWhere(({ discount }) => discountError(discount) !== null);
  if (wrongDiscount >= 0) return { reason: 'billing.payReason.fixDiscount', place: wrongDiscount };
  // Without a request the quantities are looked through first; if all are fine, the delivery is
  // taken to be the cause.
  if (price.request === null) {
    const uncounted = lineWhere(({ quantity }) => !quantity.trim() || quantityError(quantity) !== null);
    return uncounted >= 0
      ? { reason: 'billing.payReason.enterQuantity', place: uncounted }
      : { reason: 'billing.payReason.fixDelivery', place: 'details' };
  }
  return isCurrent(price) ? null : { reason: 'billing.payReason.pricing' };
}
