/*
 * Goes through the bills of the last 60 days and, for about 8% of those with a customer and a
 * line, records a refill reminder dated before the bill.
 */
import { dayNumber, todayIst } from '@/format/dates';

import type { Demo } from './demo';
import { createRandom } from './random';
import { recordReminder } from '../customers/refill';

const DAYS = 60;
const HELPFUL_PERCENT = 70;

/** Reminders of regular medicines. Most patients came some days later, the others only long after. */
export function demoReminders({ state, today, past }: Demo): void {
  const random = createRandom('reminders');
  const daysAgo = (date: string) => (dayNumber(today) ?? 0) - (dayNumber(date) ?? 0);
  for (const { branchId, customerId, createdAt, lines } of state.invoices.all()) {
    const [line] = lines;
    const bought = daysAgo(todayIst(createdAt));
    if (!customerId || !line || bought > DAYS || !random.chance(8)) continue;
    // The wait is added to the bill's age, so the reminder comes first: a bill of 10 days ago and
    // a wait of 3 give a reminder of 13 days ago.
    const waited = random.chance(HELPFUL_PERCENT) ? random.between(1, 4) : random.between(9, 16);
    recordReminder(past(bought + waited), branchId, customerId, {
      kind: 'Refill',
      productIds: [line.productId],
    });
  }
}
