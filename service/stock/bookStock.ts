import { formatQuantity } from '@/format/money';
import { translate } from '@/i18n/translate';

import { stockRowId } from './batch';
import { locationPath } from './location';
import { exactQuantity } from './quantity';
import { noteCorrections, noteMoves } from './whileCounting';
import { announce } from '../notifications/announce';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** Units of a batch that are put down at a place, or taken from it when negative. */
export interface StockLine {
  batchId: string;
  locationId: string;
  units: number;
}

/**
 * Why the books are corrected: where a count has shown that they were wrong, nothing moves on the shelf; where somebody
 * has written goods off or found some, the shelf may have known it before.
 */
type Correction = 'counted' | 'reported';

/**
 * Adds and removes the stock of all lines, or refuses them all when there is too little for one; then every
 * device of the branch knows.
 */
export function bookStock(service: Service, lines: StockLine[], correction?: Correction): void {
  const { state } = service;
  const movements = checkStock(state, lines);
  for (const { units, inStock, ...place } of movements) {
    const quantity = exactQuantity(inStock + units);
    if (quantity > 0) state.stock.put({ ...place, quantity });
    else state.stock.remove(place.id);
  }
  if (correction === 'counted') noteCorrections(state, movements);
  else noteMoves(service, movements, correction === 'reported');
  for (const branchId of new Set(movements.map((line) => line.branchId))) {
    const here = movements.filter((line) => line.branchId === branchId);
    const productIds = [...new Set(here.map(({ productId }) => productId))];
    announce(service, { type: 'stock.changed', branchId, payload: { productIds } });
  }
}

/** Refuses lines that can't be booked as the stock is now; gives what they would change. */
export function checkStock(state: State, lines: StockLine[]) {
  const movements = sumByPlace(lines).map((line) => {
    const location = state.locations.get(line.locationId) ?? refuse('stock.location_invalid');
    const { productId } = state.batches.get(line.batchId) ?? refuse('stock.batch_invalid');
    const { branchId, name: locationName } = location;
    if (!state.branches.get(branchId)?.isActive) refuse('stock.branch_inactive');
    if (line.units > 0 && !location.isActive) refuse('stock.location_inactive', { values: { locationName } });
    const id = stockRowId(line);
    return { ...line, id, branchId, productId, inStock: state.stock.get(id)?.quantity ?? 0 };
  });
  const shortages = movements.filter(({ units, inStock }) => exactQuantity(inStock + units) < 0);
  if (shortages.length > 0) {
    refuse('stock.insufficient', { detail: shortages.map((line) => shortage(state, line)).join('\n') });
  }
  return movements;
}

/** Two lines of one batch and place need what they take together. */
function sumByPlace(lines: StockLine[]): StockLine[] {
  const sums = new Map<string, StockLine>();
  for (const { batchId, locationId, units } of lines) {
    const key = `${batchId} ${locationId}`;
    sums.set(key, { batchId, locationId, units: exactQuantity((sums.get(key)?.units ?? 0) + units) });
  }
  return [...sums.values()].filter(({ units }) => units !== 0);
}

function shortage(
  state: State,
  { batchId, locationId, units, inStock }: StockLine & { inStock: number },
): string {
  const batch = state.batches.get(batchId);
  return translate('en', 'errors.stock.insufficient_line', {
    available: formatQuantity(inStock),
    needed: formatQuantity(-units),
    product: state.products.get(batch?.productId ?? '')?.name ?? '',
    batch: batch?.batchNumber ?? '',
    location: locationPath(state, locationId),
  });
}
