import { randomUUID } from 'node:crypto';

import type { StockLine } from './bookStock';
import type { CountLine } from './count';
import { exactQuantity } from './quantity';
import type { State } from '../records/state';
import type { Service } from '../server/service';

/** Units of a batch that came to a place, or left it when negative, while somebody counted there. */
export interface CountMove {
  id: string;
  countId: string;
  batchId: string;
  units: number;
  movedAt: string;
  /** What somebody has written off or found: the shelf may have known it long before the books. */
  isReported: boolean;
}

/**
 * Notes stock that moves while a place is being counted, until the count is finished: what is counted before
 * a sale may reach the service long after it.
 */
export function noteMoves({ state, now }: Service, moved: StockLine[], isReported = false): void {
  const movedAt = new Date(now()).toISOString();
  for (const { batchId, locationId, units } of moved) {
    for (const { id: countId } of state.counts.where({ locationId, status: 'Open' })) {
      state.countMoves.put({ id: randomUUID(), countId, batchId, units, movedAt, isReported });
    }
  }
  if (isReported) changeLines(state, moved, (line, units) => withoutReported(line, [units]));
}

/** What came to the place of a count, and left it, after a moment in which somebody counted. */
export function movesSince({ countMoves }: State, countId: string, batchId: string, moment: number) {
  return countMoves.where({ countId, batchId }).filter(({ movedAt }) => Date.parse(movedAt) > moment);
}

/**
 * A line that asks for nothing that is reported already, or else it would be booked twice. What is reported explains a
 * difference, but makes none: it may still lie on the shelf.
 */
export function withoutReported(line: CountLine, reported: number[]): CountLine {
  const { counted } = line;
  if (counted === null) return line;
  const expected = reported.reduce((before, units) => {
    const direction = Math.sign(units);
    const explained = Math.min(Math.abs(units), Math.max(0, direction * (counted - before)));
    return exactQuantity(before + direction * explained);
  }, line.expected);
  return { ...line, expected };
}

export function forgetMoves({ countMoves }: State, countId: string): void {
  for (const { id } of countMoves.where({ countId })) countMoves.remove(id);
}

/** Tells running counts that the books were corrected: the shelf holds what it held before. */
export function noteCorrections(state: State, corrected: StockLine[]): void {
  changeLines(state, corrected, (line, units) => ({ ...line, expected: line.expected + units }));
}

/** Changes the lines of running counts for the batches of which units were booked, and writes each count once. */
function changeLines(
  { counts }: State,
  booked: StockLine[],
  change: (line: CountLine, units: number) => CountLine,
): void {
  for (const locationId of new Set(booked.map((line) => line.locationId))) {
    const here = booked.filter((line) => line.locationId === locationId);
    const unitsOf = new Map(here.map(({ batchId, units }) => [batchId, units]));
    for (const count of counts.where({ locationId, status: 'Open' })) {
      const lines = count.lines.map((line) => {
        const units = unitsOf.get(line.batchId);
        return units === undefined ? line : change(line, units);
      });
      counts.put({ ...count, lines });
    }
  }
}
