/*
 * Gives the first branch one stock adjustment a day for 26 days, requested by the stock keeper at
 * 17:30 and mostly decided by the manager at 19:05. Requests and decisions go through the
 * functions of the stock module, with a service whose clock stands at that past moment. The users,
 * products and stock must be in the state before this runs. At the end the inbox is marked read up
 * to the requests that still wait.
 */
import type { AdjustmentRequestLine, AdjustmentReason } from '@/features/stock/adjustments/adjustment';

import type { Demo } from './demo';
import { BRANCHES } from './organizations';
import { createRandom } from './random';
import { SHOWCASE } from './showcase';
import {
  approveAdjustment,
  rejectAdjustment,
  requestAdjustment,
  withdrawAdjustment,
} from '../stock/adjustment';
import type { StockRow } from '../stock/batch';

/** One request a day; those of the last days still wait for the manager. */
const DAYS = 26;
const WAITING_DAYS = 3;
/**
 * This day and the withdrawn one are tested before the waiting days in the loop below. They have
 * to be larger than WAITING_DAYS, or a decided request would stay unread in the inbox.
 */
const REJECTED_DAYS_AGO = 8;
const WITHDRAWN_DAYS_AGO = 12;

const REASONS: { reason: AdjustmentReason; notes: string | null }[] = [
  { reason: 'Damage', notes: 'Strips crushed in the delivery crate' },
  { reason: 'CountDifference', notes: null },
  { reason: 'Lost', notes: null },
  { reason: 'Other', notes: 'Opened to show a customer the tablet' },
];

/** Some weeks of corrections that the stock keeper of the largest branch has asked for. */
export function demoAdjustments({ state, past }: Demo): void {
  const [branch] = BRANCHES;
  const keeper = state.users.get('stock');
  const manager = state.users.get('manager');
  if (!keeper || !manager) return;

  const random = createRandom('adjustments');
  // Products of the showcase are left out, so these corrections do not change their stock.
  const shown = new Set<string>(Object.values(SHOWCASE));
  // Rows with fewer than 10 are skipped, because one line can take away up to 4.
  const shelves = state.stock
    .where({ locationId: `${branch.id}-shop` })
    .filter(
      ({ productId, quantity }) => quantity >= 10 && !shown.has(state.products.get(productId)?.name ?? ''),
    );
  const lineOf = ({ productId, batchId, locationId }: StockRow, quantity: number): AdjustmentRequestLine => ({
    productId,
    batchId,
    locationId,
    quantity,
    newBatch: null,
    note: null,
  });

  // Counts down from the oldest day to yesterday, so requests are made in the order of time. Days
  // 12 and 8 are withdrawn and rejected, days 3, 2 and 1 stay open, and the other 21 are approved.
  for (let daysAgo = DAYS; daysAgo > 0; daysAgo -= 1) {
    const why = random.pick(REASONS);
    // A surplus is possible for a count difference alone, about half of the time; damaged, lost or
    // opened packs can only lower the stock.
    const found = why.reason === 'CountDifference' && random.chance(50);
    const lines = Array.from({ length: random.between(1, 3) }, () =>
      lineOf(random.pick(shelves), random.between(1, 4) * (found ? 1 : -1)),
    );
    const asked = past(daysAgo, '17:30');
    const adjustment = requestAdjustment(asked, keeper, branch, { branchId: branch.id, ...why, lines });
    const decided = past(daysAgo, '19:05');
    if (daysAgo === REJECTED_DAYS_AGO) {
      rejectAdjustment(
        decided,
        manager,
        adjustment,
        'Please count the shelf again, two boxes stood behind it',
      );
    } else if (daysAgo === WITHDRAWN_DAYS_AGO) {
      withdrawAdjustment(decided, keeper, adjustment);
    } else if (daysAgo > WAITING_DAYS) {
      approveAdjustment(decided, manager, adjustment);
    }
  }
  // Whoever has decided has read it.
  const waitingSince = past(WAITING_DAYS, '00:00').now();
  // This goes through the whole inbox, including messages that earlier subjects left there. The
  // cut is midnight at the start of the day 3 days ago, so the request of 17:30 that day stays
  // unread.
  for (const { id, occurredAt } of state.inbox.all()) {
    state.inbox.change(id, { read: Date.parse(occurredAt) < waitingSince });
  }
}
