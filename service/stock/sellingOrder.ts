import type { Batch } from './batch';
import { locationPath, type Location } from './location';
import { exactQuantity } from './quantity';
import { waitingStock } from './waitingStock';
import type { State } from '../records/state';

/** The stock of one batch at one place, whether it has expired or not. */
export interface Lot {
  batch: Batch;
  location: Location;
  /** The location in full: two racks can each have a "Shelf 1". */
  path: string;
  units: number;
  /** How many of the units are reported as broken, expired or lost, and wait to be removed. */
  reported: number;
}

/**
 * What a branch has of some products, in the order in which it is sold: what expires first goes first, and what
 * somebody has asked to remove goes last.
 */
export function lotsAt(state: State, branchId: string, productIds: string[]) {
  const { stock, batches, locations } = state;
  const waiting = waitingStock(state, branchId);
  const lotsOf = (productId: string): Lot[] =>
    stock.where({ branchId, productId }).flatMap(({ id, batchId, locationId, quantity: units }) => {
      const batch = batches.get(batchId);
      const location = locations.get(locationId);
      const path = locationPath(state, locationId);
      const toRemove = (waiting.get(id) ?? []).reduce((sum, change) => sum + Math.max(0, -change), 0);
      const reported = Math.min(units, exactQuantity(toRemove));
      return batch && location && units > 0 ? [{ batch, location, path, units, reported }] : [];
    });
  return new Map(productIds.map((id) => [id, lotsOf(id).sort(inSellingOrder)]));
}

function inSellingOrder(a: Lot, b: Lot): number {
  const isReported = ({ units, reported }: Lot) => Number(units === reported);
  return (
    isReported(a) - isReported(b) ||
    a.batch.expiryDate.localeCompare(b.batch.expiryDate) ||
    Number(b.location.isDefaultReceiving) - Number(a.location.isDefaultReceiving)
  );
}

interface Taken {
  taken: Lot[];
  /** What is left for the next line of the same product. */
  left: Lot[];
  /** 0 when everything was there. */
  missing: number;
}

/**
 * Takes units from the lots that are good for it, in their order, and tells how many are missing. Each whole pack comes
 * of one lot while there is one: nobody sells half a strip of each of two batches. What is reported as broken or lost
 * is taken only when nothing else is left.
 */
export function takeUnits(
  lots: Lot[],
  wanted: number,
  isGood: (lot: Lot) => boolean,
  unitsPerPack = 1,
): Taken {
  const counts = lots.map(() => 0);
  let missing = wanted;
  const take = (unitsIn: (lot: Lot) => number, unitsPerPart?: number) =>
    lots.forEach((lot, at) => {
      const taken = counts[at] ?? 0;
      const offered = exactQuantity(unitsIn(lot) - taken);
      const inParts = unitsPerPart ? Math.floor(offered / unitsPerPart) * unitsPerPart : offered;
      const units = isGood(lot) ? Math.min(inParts, missing) : 0;
      counts[at] = exactQuantity(taken + units);
      missing = exactQuantity(missing - units);
    });
  for (const unitsIn of [({ units, reported }: Lot) => units - reported, ({ units }: Lot) => units]) {
    if (unitsPerPack > 1) take(unitsIn, unitsPerPack);
    take(unitsIn);
  }

  const hasUnits = ({ units }: Lot) => units > 0;
  return {
    taken: lots.map((lot, at) => ({ ...lot, units: counts[at] ?? 0 })).filter(hasUnits),
    left: lots
      .map((lot, at) => {
        const units = exactQuantity(lot.units - (counts[at] ?? 0));
        return { ...lot, units, reported: Math.min(units, lot.reported) };
      })
      .filter(hasUnits),
    missing,
  };
}

/** How many base units of some lots can be sold today: expired stock can't. */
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
