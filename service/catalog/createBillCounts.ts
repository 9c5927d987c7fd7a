import { todayIst } from '@/format/dates';
import { addDays } from '@/format/days';

import type { Service } from '../server/service';

const DAYS = 30;

type Counts = Map<string, number>;

/** Gives by product on how many bills of a branch it stood in the month before today; counted once a day. */
export function createBillCounts({
  state,
  now,
}: Pick<Service, 'state' | 'now'>): (branchId: string) => Counts {
  const known = new Map<string, { today: string; counts: Counts }>();

  return function billCounts(branchId) {
    const today = todayIst(now());
    const earlier = known.get(branchId);
    if (earlier?.today === today) return earlier.counts;
    const counts: Counts = new Map();
    for (let daysAgo = 1; daysAgo <= DAYS; daysAgo += 1) {
      const bills = state.invoices.where({ branchId, invoiceDate: addDays(today, -daysAgo) });
      for (const { productId } of bills.flatMap(({ lines }) => lines)) {
        counts.set(productId, (counts.get(productId) ?? 0) + 1);
      }
    }
    known.set(branchId, { today, counts });
    return counts;
  };
}
