import { randomUUID } from 'node:crypto';

import { isUncounted, mayChange, type CountedLine, type CountStatus } from '@/features/stock/counts/count';

import { replaceAdjustment, requestAdjustment, type Adjustment } from './adjustment';
import { stockRowId } from './batch';
import { locationPath } from './location';
import { exactQuantity, isQuantity } from './quantity';
import { waitingStock } from './waitingStock';
import { forgetMoves, movesSince, withoutReported } from './whileCounting';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import type { User } from '../staff/user';

/** A count of what lies at one place, while sales and deliveries go on. */
export interface Count {
  id: string;
  branchId: string;
  locationId: string;
  status: CountStatus;
  startedAt: string;
  adjustmentId: string | null;
  lines: CountLine[];
}

export interface CountLine {
  productId: string;
  batchId: string;
  expectedAtStart: number;
  counted: number | null;
  /** What should have lain there at the moment in which it was counted: whatever moves later is no difference. */
  expected: number;
}

const { compare } = new Intl.Collator('en', { numeric: true });

/** Starts counting a place, and notes what should lie there now. */
export function startCount(service: Service, branch: Branch, locationId: string): Count {
  const { state, now } = service;
  const location = state.locations.get(locationId);
  if (location?.branchId !== branch.id || !location.isActive) refuse('count.location_invalid');
  if (state.counts.where({ locationId, status: 'Open' }).length > 0) {
    refuse('count.already_open', { values: { locationName: locationPath(state, locationId) } });
  }
  // Goods that the last count has found here must be counted again, also while they aren't in the books yet.
  const found = waitingDifferences(state, locationId)
    .flatMap((adjustment) => adjustment.lines)
    .flatMap(({ productId, batchId, quantity }) => (batchId && quantity > 0 ? [{ productId, batchId }] : []));
  const batches = new Map([...found, ...state.stock.where({ locationId })].map((row) => [row.batchId, row]));
  const lines = [...batches.values()]
    .map((row) => ({ ...row, productName: state.products.get(row.productId)?.name ?? '' }))
    .sort((a, b) => compare(a.productName, b.productName))
    .map(({ productId, batchId }) => {
      const expected = inBooks(state, locationId, batchId);
      return { productId, batchId, expectedAtStart: expected, counted: null, expected };
    });
  return state.counts.put({
    id: randomUUID(),
    branchId: branch.id,
    locationId,
    status: 'Open',
    startedAt: new Date(now()).toISOString(),
    adjustmentId: null,
    lines,
  });
}

/** Keeps what was found; a batch that nobody expected there becomes a line. */
export function saveCounted({ state, now }: Service, count: Count, found: CountedLine[]): Count {
  checkOpen(count);
  const lines = new Map(count.lines.map((line) => [line.batchId, line]));
  for (const { productId, batchId, counted, msAgo = 0 } of found) {
    if (!isQuantity(counted) || counted < 0) refuse('count.quantity_invalid');
    if (state.batches.get(batchId)?.productId !== productId) refuse('count.batch_invalid');
    const moment = now() - msAgo;
    const moves = movesSince(state, count.id, batchId, moment);
    const moved = moves.reduce((sum, { units }) => sum + units, 0);
    const expected = exactQuantity(inBooks(state, count.locationId, batchId) - moved);
    const { expectedAtStart = expected } = lines.get(batchId) ?? {};
    const line = { productId, batchId, expectedAtStart, counted, expected };
    const reported = moves.filter(({ isReported }) => isReported).map(({ units }) => units);
    lines.set(batchId, withoutReported(line, reported));
  }
  return state.counts.put({ ...count, lines: [...lines.values()] });
}

/**
 * Ends a count, and asks for one correction of all differences that nobody has reported yet; somebody has to look at
 * it, whoever counted. It takes the place of what an earlier count has asked for and nobody has decided yet.
 */
export function submitCount(service: Service, user: User, branch: Branch, count: Count): Count {
  checkOpen(count);
  const uncounted = count.lines.filter(isUncounted).length;
  if (uncounted > 0) {
    const batches = uncounted === 1 ? 'batch has' : 'batches have';
    const detail = `${uncounted} ${batches} not been counted yet. Enter 0 for any not found.`;
    refuse('count.incomplete', { detail });
  }
  const { locationId } = count;
  for (const earlier of waitingDifferences(service.state, locationId)) {
    replaceAdjustment(service, user, earlier);
  }
  const waiting = waitingStock(service.state, branch.id);
  const counted = count.lines.map((line) =>
    withoutReported(line, waiting.get(stockRowId({ ...line, locationId })) ?? []),
  );
  const lines = counted.flatMap((line) => {
    const quantity = differenceOf(line);
    const { productId, batchId } = line;
    return quantity ? [{ productId, batchId, locationId, quantity, newBatch: null, note: null }] : [];
  });
  const adjustment =
    lines.length > 0 &&
    requestAdjustment(
      service,
      user,
      branch,
      { branchId: branch.id, reason: 'CountDifference', notes: null, lines },
      { waits: true },
    );
  forgetMoves(service.state, count.id);
  return service.state.counts.put({
    ...count,
    lines: counted,
    status: 'Submitted',
    adjustmentId: adjustment ? adjustment.id : null,
  });
}

export function cancelCount({ state }: Service, count: Count): Count {
  checkOpen(count);
  forgetMoves(state, count.id);
  return state.counts.put({ ...count, status: 'Cancelled' });
}

/** What was found less what was expected; null until the line is counted. */
export function differenceOf({ counted, expected }: CountLine): number | null {
  return counted === null ? null : exactQuantity(counted - expected);
}

function checkOpen(count: Count): void {
  if (!mayChange(count)) refuse('count.not_open', { values: { status: count.status.toLowerCase() } });
}

function inBooks({ stock }: State, locationId: string, batchId: string): number {
  return stock.get(stockRowId({ batchId, locationId }))?.quantity ?? 0;
}

/** What earlier counts of a place have asked for and nobody has decided yet. */
function waitingDifferences({ counts, adjustments }: State, locationId: string): Adjustment[] {
  return counts
    .where({ locationId, status: 'Submitted' })
    .flatMap(({ adjustmentId }) => adjustments.get(adjustmentId ?? '') ?? [])
    .filter(({ status }) => status === 'Submitted');
}
