/*
 * Plays out some two weeks of stock transfers for the demo, oldest first. Each one picks its lines
 * from the sending branch's shop shelves as they stand at that moment and is sent at a set time in
 * the past. Some are then received or called back; the rest are left as sent.
 */
import type { TransferRequestLine } from '@/features/stock/transfers/transfer';

import type { Demo } from './demo';
import { BRANCHES } from './organizations';
import { createRandom } from './random';
import { SHOWCASE } from './showcase';
import type { Branch } from '../setup/branch';
import { callBackTransfer, receiveTransfer, sendTransfer } from '../stock/transfer';

/**
 * A line takes 30 at most, so a chosen shelf keeps at least half of this.
 */
const PLENTY = 60;

/** What has gone from branch to branch and from shelf to shelf; some of it is still on its way. */
export function demoTransfers({ state, past }: Demo): void {
  const [kothrud, baner, hadapsar] = BRANCHES;
  const random = createRandom('transfers');
  // Showcase products are left out, so these transfers don't touch their stock.
  const shown = new Set<string>(Object.values(SHOWCASE));

  /** Some boxes of which the branch has enough. */
  function linesFrom(
    branch: Branch,
    count: number,
    toLocationId: string | null = null,
  ): TransferRequestLine[] {
    const fromLocationId = `${branch.id}-shop`;
    const shelves = state.stock
      .where({ locationId: fromLocationId })
      .filter(
        ({ productId, quantity }) =>
          quantity >= PLENTY && !shown.has(state.products.get(productId)?.name ?? ''),
      );
    // Lines are neighbours from a random start: with 10 shelves and a count of 4 the start is at
    // most 6, which leaves room for all four.
    const first = random.between(0, shelves.length - count);
    return shelves.slice(first, first + count).map(({ productId, batchId }) => ({
      productId,
      batchId,
      fromLocationId,
      toLocationId,
      quantity: 10 * random.between(1, 3),
    }));
  }

  // When a branch sends to itself, the goods go to its "a1" location; between branches the target
  // location stays open.
  const send = (daysAgo: number, from: Branch, to: Branch, count: number, notes: string | null = null) =>
    sendTransfer(past(daysAgo, '12:20'), from, {
      fromBranchId: from.id,
      toBranchId: to.id,
      notes,
      lines: linesFrom(from, count, from === to ? `${from.id}-a1` : null),
    });

  const between = (daysAgo: number) => send(daysAgo, kothrud, kothrud, random.between(1, 3));

  receiveTransfer(past(15, '10:05'), send(16, kothrud, hadapsar, 4, 'For the weekend camp'), 'hadapsar-shop');
  between(13);
  // Sent at 12:20 and called back at 13:40 on the same day.
  callBackTransfer(past(11, '13:40'), send(11, kothrud, baner, 2));
  between(9);
  between(4);
  send(2, kothrud, hadapsar, 3, 'Running low there');
  between(1);
  send(1, hadapsar, kothrud, 2);
}
