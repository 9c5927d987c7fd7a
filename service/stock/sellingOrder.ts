import type { Batch } from './batch';
import { locationPath, type Location } from './location';
import { exactQuantity } from './quantity';
import type { State } from '../records/state';

/** The stock of one batch at one place, whether it has expired or not. */
export interface Lot {
  batch: Batch;
  location: Location;
  /** The location in full: two racks can each have a "Shelf 1". */
  path: string;
  units: number;
}

/**
 * What a branch has of some products, in the order in which it is sold: what expires first goes first, and what
 * somebody has asked to remove goes last.
 */
export function lotsAt(state: State, branchId: string, productIds: string[]) {
  const { stock, batches, locations } = state;
  const unwanted = unwantedAt(state, branchId);
  const lotsOf = (productId: string): Lot[] =>
    stock.where({ branchId, productId }).flatMap(({ batchId, locationId, quantity: units }) => {
      const batch = batches.get(batchId);
      const location = locations.get(locationId);
      const path = locationPath(state, locationId);
      return batch && location && units > 0 ? [{ batch, location, path, units }] : [];
    });
  const isUnwanted = ({ batch, location }: Lot) => Number(unwanted.has(`${batch.id}-${location.id}`));
  return new Map(
    productIds.map((id) => [
      id,
      lotsOf(id).sort((a, b) => isUnwanted(a) - isUnwanted(b) || inSellingOrder(a, b)),
    ]),
  );
}

/** What is reported as damaged or expired and waits for approval, by batch and location. */
function unwantedAt({ adjustments }: State, branchId: string): Set<string> {
  const waiting = adjustments
    .where({ branchId, status: 'Submitted' })
    .filter(({ reason }) => reason === 'Damage' || reason === 'ExpiryWriteOff');
  return new Set(
    waiting.flatMap(({ lines }) => lines.map(({ batchId, locationId }) => `${batchId}-${locationId}`)),
  );
}

function inSellingOrder(a: Lot, b: Lot): number {
  return (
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
 * of one lot while there is one: nobody sells half a strip of each of two batches.
 */
export function takeUnits(
  lots: Lot[],
  wanted: number,
  isGood: (lot: Lot) => boolean,
  unitsPerPack = 1,
): Taken {
  const counts = lots.map(() => 0);
  let missing = wanted;
  const take = (countOf: (units: number) => number) =>
    lots.forEach((lot, at) => {
      const taken = counts[at] ?? 0;
      const units = isGood(lot) ? Math.min(countOf(lot.units - taken), missing) : 0;
      counts[at] = exactQuantity(taken + units);
      missing = exactQuantity(missing - units);
    });
  if (unitsPerPack > 1) take((units) => Math.floor(units / unitsPerPack) * unitsPerPack);
  take((units) => units);

  const hasUnits = ({ units }: Lot) => units > 0;
  return {
    taken: lots.map((lot, at) => ({ ...lot, units: counts[at] ?? 0 })).filter(hasUnits),
    left: lots
      .map((lot, at) => ({ ...lot, units: exactQuantity(lot.units - (counts[at] ?? 0)) }))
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
