import type { Batch } from './batch';
import { locationPath, type Location } from './location';
import { exactQuantity } from './quantity';
import type { State } from '../records/state';

/** What can be sold of one batch at one place. */
export interface Lot {
  batch: Batch;
  location: Location;
  /** The location in full: two racks can each have a "Shelf 1". */
  path: string;
  units: number;
}

/** What a branch has of some products, in the order in which it is sold: what expires first goes first. */
export function lotsAt(state: State, branchId: string, productIds: string[]) {
  const { stock, batches, locations } = state;
  const lotsOf = (productId: string): Lot[] =>
    stock.where({ branchId, productId }).flatMap(({ batchId, locationId, quantity: units }) => {
      const batch = batches.get(batchId);
      const location = locations.get(locationId);
      const path = locationPath(state, locationId);
      return batch && location && units > 0 ? [{ batch, location, path, units }] : [];
    });
  return new Map(productIds.map((id) => [id, lotsOf(id).sort(inSellingOrder)]));
}

function inSellingOrder(a: Lot, b: Lot): number {
  return (
    a.batch.expiryDate.localeCompare(b.batch.expiryDate) ||
    Number(b.location.isDefaultReceiving) - Number(a.location.isDefaultReceiving)
  );
}

interface Taken {
  taken: Lot[];
  /** What the next line of the same product finds. */
  left: Lot[];
  /** 0 when everything was there. */
  missing: number;
}

/** Takes units from the lots that are good for it, in their order, and tells how many are missing. */
export function takeUnits(lots: Lot[], wanted: number, isGood: (lot: Lot) => boolean): Taken {
  const taken: Lot[] = [];
  const left: Lot[] = [];
  let missing = wanted;
  for (const lot of lots) {
    const units = isGood(lot) ? Math.min(lot.units, missing) : 0;
    if (units > 0) taken.push({ ...lot, units });
    if (lot.units > units) left.push({ ...lot, units: exactQuantity(lot.units - units) });
    missing = exactQuantity(missing - units);
  }
  return { taken, left, missing };
}

/** What can be sold today: expired stock can't. */
export function sellableUnits(lots: Lot[], today: string): number {
  return exactQuantity(
    lots.reduce((sum, { batch, units }) => sum + (batch.expiryDate >= today ? units : 0), 0),
  );
}

/** Whether a branch has anything of a product that can be sold today. */
export function isSellable(
  { stock, batches }: State,
  branchId: string,
  productId: string,
  today: string,
): boolean {
  return stock
    .where({ branchId, productId })
    .some(({ batchId, quantity }) => quantity > 0 && (batches.get(batchId)?.expiryDate ?? '') >= today);
}
