/*
 * Picks the one reason the cashier is told when a bill can't be paid yet. The checks stand in a
 * list by precedence, and the first that holds wins, so an offline till that also lacks a
 * prescription only reports being offline.
 */
import { discountError } from '@/features/catalog/products/discountError';
import type { TextKey } from '@/i18n/translate';

import { isPrescriptionReady, type Bill } from '../bill/bill';
import { isCurrent, type QuoteState } from '../quote/createQuoteLoop';

interface Situation {
  canSell: boolean;
  isOffline: boolean;
  bill: Bill;
  price: QuoteState;
}

/** Why no payment can be taken for the bill as it stands; null when nothing is in the way. */
export function payReason({ canSell, isOffline, bill, price }: Situation): TextKey | null {
  const reasons: [isInTheWay: boolean, reason: TextKey | null][] = [
    [!canSell, 'billing.payReason.noSell'],
    [isOffline, 'billing.payReason.offline'],
    [!isPrescriptionReady(bill), 'billing.payReason.needRx'],
    [price.isPricing, 'billing.payReason.pricing'],
    [price.shortProducts.length > 0, 'billing.payReason.notEnoughStock'],
    [price.error !== null, 'billing.payReason.quoteFailed'],
    [bill.lines.some(({ discount }) => discountError(discount)), 'billing.payReason.fixDiscount'],
    [price.request === null, 'billing.payReason.enterQuantity'],
    [isCurrent(price), null],
  ];
  const first = reasons.find(([isInTheWay]) => isInTheWay);
  // The test is on the entry, not on its reason: a current price is found with null, which means
  // free to pay, while no entry at all means the price is out of date.
  return first ? first[1] : 'billing.payReason.pricing';
}
