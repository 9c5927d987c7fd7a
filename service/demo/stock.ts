/*
 * Sets up the places of each branch and fills them with batches, stock and reorder levels.
 * Showcase products get fixed shelves and are kept at the showcase branch without fail; the others
 * draw theirs by chance. All draws come from one stream in product order, so a new product or draw
 * changes those after it. Locations are stored first, and the stock of one product is split over
 * two places only after all stock exists.
 */
import { dayText } from '@/format/dates';

import type { Demo } from './demo';
import { BRANCHES } from './organizations';
import { usualPrice } from './products';
import { createRandom, type Random } from './random';
import { SHOWCASE } from './showcase';
import { defaultPackOf } from '../catalog/pack';
import type { Product } from '../catalog/product';
import type { Branch } from '../setup/branch';
import { stockRowId, type Batch, type StockRow } from '../stock/batch';
import { bookStock } from '../stock/bookStock';
import type { Location } from '../stock/location';
import type { ReorderLevel } from '../stock/reorderLevel';

interface Shelf {
  /** Months until it expires at the end of a month: 0 for this one, -1 for the last one. */
  expiresInMonths: number;
  /**
   * Single units such as tablets, not packs.
   */
  units: number;
  /** The price in percent of the product's usual one. */
  pricePercent?: number;
  sellPercent?: number;
}

const FULL_SHELF: Shelf[] = [{ expiresInMonths: 18, units: 1200 }];

/** What lies on the shelves of the showcase, where that is not simply plenty. */
const SHOWCASE_SHELVES: Record<string, Shelf[]> = {
  [SHOWCASE.lastStrip]: [{ expiresInMonths: 14, units: 10 }],
  [SHOWCASE.short]: [{ expiresInMonths: 9, units: 4 }],
  [SHOWCASE.soldOut]: [],
  [SHOWCASE.expired]: [{ expiresInMonths: -1, units: 60 }],
  [SHOWCASE.nearExpiry]: [{ expiresInMonths: 0, units: 40 }, ...FULL_SHELF],
  [SHOWCASE.twoBatches]: [
    { expiresInMonths: 7, units: 10 },
    { expiresInMonths: 20, units: 600, pricePercent: 110 },
  ],
  [SHOWCASE.belowMrp]: [{ expiresInMonths: 16, units: 300, sellPercent: 88 }],
};

/**
 * Widened to plain strings, so that includes accepts any product name.
 */
const SHOWCASE_NAMES: string[] = Object.values(SHOWCASE);
const SHOWCASE_BRANCH = 'kothrud';

/** How many of a hundred products a branch keeps, the largest branch first. */
const RANGES = [88, 64, 52];

/**
 * The parent is given by its code, since ids are only formed per branch in placesOf.
 */
type Place = Pick<Location, 'name' | 'kind' | 'code'> & { inside?: string; isRetired?: boolean };

const PLACES: Place[] = [
  { name: 'Shop floor', kind: 'Store', code: 'SHOP' },
  { name: 'Store room', kind: 'Room', code: 'ROOM' },
  { name: 'Fridge', kind: 'Fridge', code: 'COLD' },
];

/** The showcase's branch has put racks on its shop floor. */
const RACKS: Place[] = [
  { name: 'Rack A', kind: 'Rack', code: 'A', inside: 'SHOP' },
  { name: 'Shelf 1', kind: 'Shelf', code: 'A1', inside: 'A' },
  { name: 'Shelf 2', kind: 'Shelf', code: 'A2', inside: 'A' },
  { name: 'Old counter', kind: 'Bin', code: 'OLD', isRetired: true },
];

/** Places, batches with their prices, where they lie, and from when on they have to be ordered again. */
export function demoStock({ state, today, past }: Demo): void {
  const random = createRandom('stock');
  // The put function is passed without its object, here and below, so it must not rely on "this".
  BRANCHES.flatMap(placesOf).forEach(state.locations.put);
  for (const product of state.products.all()) {
    const { batches, stock, reorderLevels } = stockOf(product, today, random);
    batches.forEach(state.batches.put);
    stock.forEach(state.stock.put);
    reorderLevels.forEach(state.reorderLevels.put);
  }

  const [spread] = state.products.where({ name: SHOWCASE.twoPlaces });
  for (const { batchId, locationId } of state.stock.where({
    productId: spread?.id,
    branchId: SHOWCASE_BRANCH,
  })) {
    // Taken out of one place and put into the other, so the total stays the same: of 1200 units
    // 1000 remain and 200 lie on shelf A1.
    const moved = { batchId, units: 200 };
    bookStock(past(20), [
      { ...moved, locationId, units: -moved.units },
      { ...moved, locationId: `${SHOWCASE_BRANCH}-a1` },
    ]);
  }
}

function placesOf({ id: branchId }: Branch): Location[] {
  // Branch kothrud and code SHOP give kothrud-shop. Without a code it returns null, so a place
  // inside no other has no parent. stockOf builds the same ids by hand, so the codes have to match
  // there.
  const idOf = (code: string | null = null) => code && `${branchId}-${code.toLowerCase()}`;
  const places = branchId === SHOWCASE_BRANCH ? [...PLACES, ...RACKS] : PLACES;
  // The first place of the list receives deliveries by default. The demo sales look for exactly
  // this location, so the shop floor has to stay in front.
  return places.map(({ inside, isRetired = false, ...place }, index) => ({
    id: idOf(place.code) ?? '',
    branchId,
    version: 1,
    ...place,
    parentId: idOf(inside),
    isActive: !isRetired,
    isDefaultReceiving: index === 0,
  }));
}

function stockOf(product: Product, today: string, random: Random) {
  const isShown = SHOWCASE_NAMES.includes(product.name);
  const isShownAt = ({ id }: Branch) => isShown && id === SHOWCASE_BRANCH;
  // An empty list counts as given: the sold-out product keeps no shelves instead of falling back
  // to the full one.
  const shelves = isShown ? (SHOWCASE_SHELVES[product.name] ?? FULL_SHELF) : usualShelves(product, random);
  const batches = shelves.map((shelf, index) => batchOf(product, shelf, index, today, random));

  // A showcase product is kept at its own branch without a draw. At the other branches it needs
  // the same luck as any product.
  const keepers = BRANCHES.filter(
    (branch, position) => isShownAt(branch) || random.chance(RANGES[position] ?? 0),
  );
  const stock = keepers.flatMap((branch) =>
    batches.map(({ id: batchId }, index): StockRow => {
      // Drawn per batch, so two batches of a product can lie in different places. For refrigerated
      // products the result is ignored, as they go to the fridge.
      const usualPlace = !isShownAt(branch) && random.chance(12) ? 'room' : 'shop';
      const locationId = `${branch.id}-${product.storage === 'Refrigerated' ? 'cold' : usualPlace}`;
      // Each branch gets the full number of the shelf, not a share of it.
      const quantity = shelves[index]?.units ?? 0;
      const id = stockRowId({ batchId, locationId });
      return { id, branchId: branch.id, locationId, productId: product.id, batchId, quantity };
    }),
  );
  // Levels are in units too: with strips of 10 the minimum is 20 and the order 100.
  const packUnits = defaultPackOf(product)?.unitsPerPack ?? 1;
  const reorderLevels = keepers
    .filter((branch) => isShownAt(branch) || random.chance(30))
    .map(({ id: branchId }): ReorderLevel => ({
      id: `${branchId}-${product.id}`,
      branchId,
      productId: product.id,
      minimumQuantity: 2 * packUnits,
      reorderQuantity: 10 * packUnits,
    }));
  return { batches, stock, reorderLevels };
}

/** One or two batches; a few are old, and a few nearly sold. */
function usualShelves(product: Product, random: Random): Shelf[] {
  const packUnits = defaultPackOf(product)?.unitsPerPack ?? 1;
  // About 4 in 100 products are nearly sold, with one or two packs in their newest batch.
  const packs = random.chance(4) ? random.between(1, 2) : random.between(4, 30);
  const newest = { expiresInMonths: random.between(10, 30), units: packs * packUnits };
  if (!random.chance(35)) return [newest];
  // About a third of the products also have a remainder of 1 to 4 packs. Two in a hundred of these
  // expired last month, and one in three costs 4% less.
  const older = {
    expiresInMonths: random.chance(2) ? -1 : random.between(1, 9),
    units: random.between(1, 4) * packUnits,
    pricePercent: random.pick([100, 100, 96]),
  };
  // The order decides the ids: the older batch ends in b1, the newest in b2.
  return [older, newest];
}

function batchOf(
  product: Product,
  { expiresInMonths, pricePercent = 100, sellPercent }: Shelf,
  index: number,
  today: string,
  random: Random,
): Batch {
  const pack = defaultPackOf(product) ?? product.packs[0];
  // The price of a whole pack: 2.50 a unit, 10 units and 110 percent give 27.50. Without any pack
  // it is the price of one unit.
  const mrp = inSteps(usualPrice(product) * (pack?.unitsPerPack ?? 1) * (pricePercent / 100));
  const letters = random.pick(['AX', 'BN', 'CT', 'DK', 'GP', 'HL', 'KR', 'MV']);
  return {
    id: `${product.id}-b${index + 1}`,
    productId: product.id,
    batchNumber: `${letters}${random.between(1000, 9999)}`,
    expiryDate: monthEnd(today, expiresInMonths),
    packId: pack?.id ?? '',
    mrp,
    sellPrice: sellPercent ? inSteps((mrp * sellPercent) / 100) : null,
    // Of opening stock nobody knows any more what it was bought for.
    cost: random.chance(90) ? inSteps((mrp * random.between(62, 78)) / 100) : null,
  };
}

/** Prices end in full ten paise. */
function inSteps(price: number): number {
  // Rounds to tenths of a rupee, so 12.34 becomes 12.30. The lower bound of 1 keeps a tiny price
  // at 0.10 instead of zero.
  return Math.max(1, Math.round(price * 10)) / 10;
}

/** The last day of the month so many months from now. */
export function monthEnd(today: string, months: number): string {
  // The month read from the text starts at 1 but Date.UTC counts from 0, so it already points at
  // the next month, and day 0 steps back to the last day before it. In April, 0 months give 30
  // April and 9 months run over into 31 January of the next year.
  const [year = 0, month = 0] = today.split('-').map(Number);
  return dayText(Date.UTC(year, month + months, 0) / 86_400_000);
}
