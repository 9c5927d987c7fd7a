import { randomUUID } from 'node:crypto';

import type { CountedLine, CountStatus } from '@/features/stock/counts/count';

import { requestAdjustment } from './adjustment';
import { exactQuantity } from './exactQuantity';
import { locationPath } from './location';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import type { User } from '../staff/user';

/** What somebody finds at one place, while sales and deliveries go on. */
export interface Count {
  id: string;
  branchId: string;
  locationId: string;
  status: CountStatus;
  startedAt: string;
  adjustmentId: string | null;
  lines: CountLine[];
}

interface CountLine {
  productId: string;
  batchId: string;
  expectedAtStart: number;
  counted: number | null;
  /** What should have lain there at the moment in which it was counted: whatever moves later is no difference. */
  expected: number;
}

/** Notes what should lie there now. */
export function startCount(service: Service, branch: Branch, locationId: string): Count {
  const { state, now } = service;
  const location = state.locations.get(locationId);
  if (location?.branchId !== branch.id || !location.isActive) refuse('count.location_invalid');
  if (state.counts.where({ locationId, status: 'Open' }).length > 0) {
    refuse('count.already_open', { values: { locationName: locationPath(state, locationId) } });
  }
  const expectedOf = expectedAt(state, locationId);
  const nameOf = (productId: string) => state.products.get(productId)?.name ?? '';
  const lines = state.stock
    .where({ locationId })
    .map(({ productId, batchId }) => {
      const expected = expectedOf(batchId);
      return { productId, batchId, expectedAtStart: expected, counted: null, expected };
    })
    .sort((a, b) => nameOf(a.productId).localeCompare(nameOf(b.productId), 'en', { numeric: true }));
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
export function saveCounted({ state }: Service, count: Count, found: CountedLine[]): Count {
  checkOpen(count);
  const expectedOf = expectedAt(state, count.locationId);
  const lines = new Map(count.lines.map((line) => [line.batchId, line]));
  for (const { productId, batchId, counted } of found) {
    if (typeof counted !== 'number' || !(counted >= 0) || exactQuantity(counted) !== counted) {
      refuse('count.quantity_invalid');
    }
    if (state.batches.get(batchId)?.productId !== productId) refuse('count.batch_invalid');
    const expected = expectedOf(batchId);
    const { expectedAtStart = expected } = lines.get(batchId) ?? {};
    lines.set(batchId, { productId, batchId, expectedAtStart, counted, expected });
  }
  return state.counts.put({ ...count, lines: [...lines.values()] });
}

/** Asks for one adjustment of all differences; somebody has to look at it, whoever counted. */
export function submitCount(service: Service, user: User, branch: Branch, count: Count): Count {
  checkOpen(count);
  const uncounted = count.lines.filter(({ counted }) => counted === null).length;
  if (uncounted > 0) {
    const batches = uncounted === 1 ? 'batch has' : 'batches have';
    const detail = `${uncounted} ${batches} not been counted yet. Enter 0 for any not found.`;
    refuse('count.incomplete', { detail });
  }
  const { locationId } = count;
  const lines = count.lines.flatMap((line) => {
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
  return service.state.counts.put({
    ...count,
    status: 'Submitted',
    adjustmentId: adjustment ? adjustment.id : null,
  });
}

export function cancelCount({ state }: Service, count: Count): Count {
  checkOpen(count);
  return state.counts.put({ ...count, status: 'Cancelled' });
}

/** Null until it is counted. */
export function differenceOf({ counted, expected }: CountLine): number | null {
  return counted === null ? null : exactQuantity(counted - expected);
}

function checkOpen({ status }: Count): void {
  if (status !== 'Open') refuse('count.not_open', { values: { status: status.toLowerCase() } });
}

/** What should lie at a place: the books, less what earlier counts have found missing and nobody has decided yet. */
function expectedAt(state: State, locationId: string): (batchId: string) => number {
  const undecided = state.counts
    .where({ locationId, status: 'Submitted' })
    .flatMap(({ adjustmentId }) => state.adjustments.get(adjustmentId ?? '') ?? [])
    .filter(({ status }) => status === 'Submitted')
    .flatMap(({ lines }) => lines);
  return (batchId) => {
    const inBooks = state.stock.get(`${batchId}-${locationId}`)?.quantity ?? 0;
    const ofBatch = undecided.filter((line) => line.batchId === batchId);
    return Math.max(0, exactQuantity(ofBatch.reduce((sum, { quantity }) => sum + quantity, inBooks)));
  };
}
