import { isUnanswered } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import { statusTable } from '@/components/display/statusTexts';
import type { PagedResult } from '@/components/lists/pagePaths';
import { doneAfterAll } from '@/data/outcomeOf';

import type { Location } from '../locations/location';

/** The states of a count. A submitted one has asked for a correction of its differences. */
export type CountStatus = 'Open' | 'Submitted' | 'Cancelled';

export const COUNT_STATUS = statusTable<CountStatus>({
  Open: { label: 'stock.countStatus.open', tone: 'info', icon: 'clipboard-list-outline' },
  Submitted: { label: 'stock.countStatus.submitted', tone: 'success', icon: 'clipboard-check-outline' },
  Cancelled: { label: 'stock.countStatus.cancelled', tone: 'neutral', icon: 'cancel', variant: 'outline' },
});

/** A count as the list shows it. */
export interface StockCountSummary {
  id: string;
  status: CountStatus;
  locationName: string;
  startedAt: string;
  /** How many batches there are to count. */
  lines: number;
  counted: number;
}

/** A count of one place: the quantities that were found beside those of the books. */
export interface StockCount extends Omit<StockCountSummary, 'lines' | 'counted'> {
  /** Made of the differences; null where there were none. */
  adjustmentId: string | null;
  /** One for each batch. */
  lines: StockCountLine[];
}

export interface StockCountLine {
  productId: string;
  productName: string;
  batchId: string;
  batchNumber: string;
  expiryDate: string;
  expectedAtStart: number;
  /** In base units; null until somebody has counted it. */
  counted: number | null;
  /** The counted units less those that the books said at that moment. */
  difference?: number | null;
}

export interface CountedLine {
  productId: string;
  batchId: string;
  newBatch: null;
  counted: number;
  /** How long ago it was counted: what has moved since is no difference. A device's own clock may be wrong. */
  msAgo?: number;
}

/** Whether a count can be continued, submitted or cancelled: only while it is open. */
export function mayChange({ status }: Pick<StockCountSummary, 'status'>): boolean {
  return status === 'Open';
}

/** What a line is over, or short when negative; null until it is counted. */
export function differenceOf({ counted, difference, expectedAtStart }: StockCountLine): number | null {
  if (counted == null) return null;
  return Number(difference ?? counted - expectedAtStart) || 0;
}

/**
 * Whether a line still has to be counted. Until all are, a count can't be submitted: what nobody has counted
 * isn't missing.
 */
export function isUncounted({ counted }: Pick<StockCountLine, 'counted'>): boolean {
  return counted == null;
}

export function differs(line: StockCountLine): boolean {
  return Boolean(differenceOf(line));
}

/** The filters for the lines of a count. */
export type CountFilter = 'todo' | 'diff' | 'all';

export const USUAL_FILTER: CountFilter = 'all';

/** The lines that a filter keeps. One that is typed into again (`recountedIds`) stays until that is saved. */
export function filterLines(
  lines: readonly StockCountLine[],
  filter: CountFilter,
  recountedIds: readonly string[],
): readonly StockCountLine[] {
  if (filter === 'all') return lines;
  if (filter === 'diff') return lines.filter(differs);
  return lines.filter((line) => isUncounted(line) || recountedIds.includes(line.batchId));
}

type Started = Pick<StockCountSummary, 'status' | 'startedAt'>;

/**
 * Compares two counts, to sort open ones first. They have to stay in reach, since their place can't be
 * counted anew meanwhile.
 */
export function openFirst(a: Started, b: Started): number {
  return Number(mayChange(b)) - Number(mayChange(a)) || b.startedAt.localeCompare(a.startedAt);
}

const COUNTS = '/api/v1/inventory/counts';

/** Loads the counts of a branch: the open ones first, then the newest. */
export function fetchCounts(api: ApiClient, branchId: string): Promise<PagedResult<StockCountSummary>> {
  return api.get(`${COUNTS}?branchId=${branchId}&pageSize=50`);
}

export function fetchCount(api: ApiClient, id: string): Promise<StockCount> {
  return api.get(`${COUNTS}/${id}`);
}

interface StartedCount {
  id: string;
  /** Said where a count had begun before: that is the one to go on with. */
  news?: string;
}

/**
 * Starts the count of a place. A place has one count at a time, so an open one that is found after a failure
 * is the one that was asked for.
 */
export function startCount(
  api: ApiClient,
  branchId: string,
  { id: locationId, path }: Pick<Location, 'id' | 'path'>,
  idempotencyKey: string,
): Promise<StartedCount> {
  return doneAfterAll<StartedCount>(
    () => api.post(COUNTS, { branchId, locationId, notes: null }, { idempotencyKey }),
    async (failure) => {
      const { items } = await fetchCounts(api, branchId);
      const open = items.find(({ status, locationName }) => status === 'Open' && locationName === path);
      return open && { id: open.id, news: isUnanswered(failure) ? undefined : failure.message };
    },
  );
}

/** Saves counted quantities. A batch that wasn't expected there becomes a line of the count. */
export function saveCounted(api: ApiClient, id: string, lines: CountedLine[]): Promise<StockCount> {
  return api.put(`${COUNTS}/${id}/lines`, { lines });
}

/** Ends a count, and asks for a correction of the differences. */
export function submitCount(api: ApiClient, id: string, idempotencyKey: string): Promise<StockCount> {
  return api.post(`${COUNTS}/${id}/submit`, {}, { idempotencyKey });
}

export function cancelCount(api: ApiClient, id: string, idempotencyKey: string): Promise<StockCount> {
  return api.post(`${COUNTS}/${id}/cancel`, {}, { idempotencyKey });
}
