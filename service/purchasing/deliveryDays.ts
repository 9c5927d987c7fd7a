import { SETTING_LIMITS } from '@/features/setup/settings/organizationSettings';
import { dayNumber, todayIst } from '@/format/dates';

import type { State } from '../records/state';

/** What came later had been forgotten: it doesn't tell for how long to order ahead. */
const [, LONGEST_DAYS] = SETTING_LIMITS.reorderLeadTimeDays;

/** How many days passed until each product came to a branch, for every order that brought it. */
export function deliveryDays(
  { purchaseOrders, receipts }: State,
  branchId: string,
): ReadonlyMap<string, number[]> {
  const durations = new Map<string, number[]>();
  for (const { id: purchaseOrderId, sentOn, lines } of purchaseOrders.where({ branchId })) {
    const posted = sentOn ? receipts.where({ purchaseOrderId, status: 'Posted' }) : [];
    for (const { productId } of posted.length > 0 ? lines : []) {
      const [cameOn] = posted
        .filter((receipt) => receipt.lines.some((line) => line.productId === productId))
        .map(({ postedAt, supplierInvoiceDate }) => (postedAt ? todayIst(postedAt) : supplierInvoiceDate))
        .sort();
      const passed = (dayNumber(cameOn) ?? 0) - (dayNumber(sentOn) ?? 0);
      if (!cameOn || passed > LONGEST_DAYS) continue;
      // Without `postedAt` only the bill has a date, which may be older than the order.
      durations.set(productId, [...(durations.get(productId) ?? []), Math.max(0, passed)]);
    }
  }
  return durations;
}
