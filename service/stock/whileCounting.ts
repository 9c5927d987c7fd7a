import { randomUUID } from 'node:crypto';

import type { StockLine } from './bookStock';
import type { Count, CountLine } from './count';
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
  /** When somebody asked for it, where it had to be approved first: the shelf may have known it since then. */
  reportedAt?: string;
}

/**
 * Notes stock that moves while a place is being counted, until the count is finished: what is counted before
 * a sale may reach the service long after it.
 */
export function noteMove(
  { state, now }: Service,
  { batchId, locationId, units }: StockLine,
  reportedAt?: string,
): void {
  const movedAt = new Date(now()).toISOString();
  for (const count of state.counts.where({ locationId, status: 'Open' })) {
    const move = { id: randomUUID(), countId: count.id, batchId, units, movedAt, reportedAt };
    state.countMoves.put(move);
    if (reportedAt) {
      changeLine(state, count, batchId, (line) => withoutReported(line, reportedBefore([move], line)));
    }
  }
}

/** What came to the place of a count, and left it, after a moment in which somebody counted. */
export function movesSince({ countMoves }: State, countId: string, batchId: string, moment: number) {
  return countMoves.where({ countId, batchId }).filter(({ movedAt }) => Date.parse(movedAt) > moment);
}

/** The units of the moves that somebody had asked for before the line was counted. */
export function reportedBefore(
  moves: CountMove[],
  { countedAt = '' }: Pick<CountLine, 'countedAt'>,
): number[] {
  return moves.filter(({ reportedAt }) => reportedAt && reportedAt <= countedAt).map(({ units }) => units);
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
export function noteCorrection(state: State, { batchId, locationId, units }: StockLine): void {
  for (const count of state.counts.where({ locationId, status: 'Open' })) {
    changeLine(state, count, batchId, (line) => ({ ...line, expected: line.expected + units }));
  }
}

function changeLine(
  { counts }: State,
  count: Count,
  batchId: string,
  change: (line: CountLine) => CountLine,
): void {
  counts.put({
    ...count,
    lines: count.lines.map((line) => (line.batchId === batchId ? change(line) : line)),
  });
}
