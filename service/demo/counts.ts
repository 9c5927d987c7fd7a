/*
 * Makes three stock counts at the first branch, from the oldest to the newest: one submitted and
 * approved, one cancelled and one still open. They are started, saved and closed through the
 * functions of the count module, with the stock already in place.
 */
import type { CountedLine } from '@/features/stock/counts/count';

import type { Demo } from './demo';
import { BRANCHES } from './organizations';
import { SHOWCASE } from './showcase';
import { approveAdjustment } from '../stock/adjustment';
import { cancelCount, saveCounted, startCount, submitCount, type Count } from '../stock/count';

/** The fridge was counted and one pack was missing; the store room is half done. */
export function demoCounts({ state, past }: Demo): void {
  const [branch] = BRANCHES;
  const keeper = state.users.get('stock');
  const manager = state.users.get('manager');
  if (!keeper || !manager) return;

  // Fills in the expected quantity for the first part of the lines, less one for the missing
  // batch. A share of 0.5 of 7 lines gives 3.5, which slice cuts to 3.
  const found = ({ lines }: Count, share = 1, missing?: string): CountedLine[] =>
    lines.slice(0, lines.length * share).map(({ productId, batchId, expectedAtStart }) => ({
      productId,
      batchId,
      newBatch: null,
      counted: expectedAtStart - (batchId === missing ? 1 : 0),
    }));

  const fridge = startCount(past(14, '15:00'), branch, `${branch.id}-cold`);
  const shown = new Set<string>(Object.values(SHOWCASE));
  // More than one must be expected, so that the batch does not drop to zero. Without such a line
  // nothing is short.
  const missing = fridge.lines.find(
    ({ productId, expectedAtStart }) =>
      expectedAtStart > 1 && !shown.has(state.products.get(productId)?.name ?? ''),
  );
  const submitted = submitCount(
    past(14, '15:40'),
    keeper,
    branch,
    saveCounted(past(14, '15:30'), fridge, found(fridge, 1, missing?.batchId)),
  );
  // The missing pack reaches the stock through this adjustment, which needs the manager's approval
  // like a requested one.
  const adjustment = state.adjustments.get(submitted.adjustmentId ?? '');
  if (adjustment) {
    approveAdjustment(past(14, '19:05'), manager, adjustment);
    // The inbox is in the order of what happened, and this has been dealt with long ago.
    for (const { id } of state.inbox.where({ occurredAt: adjustment.requestedAt })) state.inbox.remove(id);
  }

  // Started and cancelled at the same moment, with nothing counted.
  cancelCount(past(6), startCount(past(6), branch, `${branch.id}-a1`));
  const storeRoom = startCount(past(1, '18:30'), branch, `${branch.id}-room`);
  // Saved but not submitted, so this count stays open.
  saveCounted(past(1, '18:50'), storeRoom, found(storeRoom, 0.5));
}
