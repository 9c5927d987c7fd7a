import { discountError } from '@/features/catalog/products/discountError';
import type { TextKey } from '@/i18n/translate';

import { isPrescriptionReady, type Bill } from '../bill/bill';
import type { BillLine } from '../bill/billLine';
import { quantityError } from '../bill/quantity';
import { isCurrent, type QuoteState } from '../quote/createQuoteLoop';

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

/** Why no payment can be taken for the bill as it stands; null when nothing is in the way. */
export function payObstacle({ canSell, isOffline, bill, price }: Situation): PayObstacle | null {
  const lineWhere = (isWrong: (line: BillLine) => boolean) => bill.lines.findIndex(isWrong);
  const short = lineWhere(({ product }) => price.shortProducts.includes(product.id));
  const wrongDiscount = lineWhere(({ discount }) => discountError(discount) !== null);
  const uncounted = lineWhere(({ quantity }) => !quantity.trim() || quantityError(quantity) !== null);

  const obstacles: [isInTheWay: boolean, reason: TextKey, place?: BillPlace][] = [
    [!canSell, 'billing.payReason.noSell'],
    [isOffline, 'billing.payReason.offline'],
    [!isPrescriptionReady(bill), 'billing.payReason.needRx', 'prescription'],
    [price.isPricing, 'billing.payReason.pricing'],
    [price.shortProducts.length > 0, 'billing.payReason.notEnoughStock', short],
    [price.error !== null, 'billing.payReason.quoteFailed', 'messages'],
    [wrongDiscount >= 0, 'billing.payReason.fixDiscount', wrongDiscount],
    // Without such a line it is the delivery charge that is no number.
    [price.request === null, 'billing.payReason.enterQuantity', uncounted >= 0 ? uncounted : 'details'],
    [!isCurrent(price), 'billing.payReason.pricing'],
  ];
  const [, reason, place] = obstacles.find(([isInTheWay]) => isInTheWay) ?? [];
  return reason ? { reason, place } : null;
}
