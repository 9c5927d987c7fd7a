import type { Adjustment } from './adjustment';
import { stockRowId } from './batch';
import type { State } from '../records/state';

/**
 * What waits for an approval in a branch, by the id of the stock row that it would change: the units that each
 * correction adds, or removes when negative. The books don't know of it yet, but the shelf may.
 */
export function waitingStock({ adjustments }: State, branchId: string): ReadonlyMap<string, number[]> {
  return adjustments.digest({ branchId, status: 'Submitted' }, byStockRow);
}

function byStockRow(waiting: Adjustment[]): ReadonlyMap<string, number[]> {
  const changes = new Map<string, number[]>();
  for (const line of waiting.flatMap(({ lines }) => lines)) {
    const rowId = stockRowId(line);
    changes.set(rowId, [...(changes.get(rowId) ?? []), line.quantity]);
  }
  return changes;
}
