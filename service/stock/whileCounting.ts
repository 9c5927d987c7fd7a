import { randomUUID } from 'node:crypto';

import type { StockLine } from './bookStock';
import type { State } from '../records/state';
import type { Service } from '../server/service';

/** Units of a batch that came to a place, or left it when negative, while somebody counted there. */
export interface CountMove {
  id: string;
  countId: string;
  batchId: string;
  units: number;
  movedAt: string;
}

/**
 * Notes stock that moves while a place is being counted, until the count is finished: what is counted before
 * a sale may reach the service long after it.
 */
export function noteMove({ state, now }: Service, { batchId, locationId, units }: StockLine): void {
  const movedAt = new Date(now()).toISOString();
  for (const { id: countId } of state.counts.where({ locationId, status: 'Open' })) {
    state.countMoves.put({ id: randomUUID(), countId, batchId, units, movedAt });
  }
}

export function movedSince({ countMoves }: State, countId: string, batchId: string, moment: number): number {
  const later = countMoves.where({ countId, batchId }).filter(({ movedAt }) => Date.parse(movedAt) > moment);
  return later.reduce((sum, { units }) => sum + units, 0);
}

export function forgetMoves({ countMoves }: State, countId: string): void {
  for (const { id } of countMoves.where({ countId })) countMoves.remove(id);
}

/** Tells running counts that the books were corrected: the shelf holds what it held before. */
export function noteCorrection({ counts }: State, { batchId, locationId, units }: StockLine): void {
  for (const count of counts.where({ locationId, status: 'Open' })) {
    const lines = count.lines.map((line) =>
      line.batchId === batchId ? { ...line, expected: line.expected + units } : line,
    );
    counts.put({ ...count, lines });
  }
}
