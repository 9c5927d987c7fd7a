import type { State } from '../records/state';
import { exactQuantity, isQuantity } from '../stock/quantity';

/**
 * How many base units some packs hold. Packs have three decimals, so 2.334 packs of 3 are 7 tablets and not
 * 7.002.
 */
export function unitsOf(packs: number, unitsPerPack: number): number {
  const units = exactQuantity(packs * unitsPerPack);
  const whole = Math.round(units);
  return Math.abs(units - whole) <= unitsPerPack / 1000 ? whole : units;
}

/**
 * Whether a value can be a number of packs or base units: not negative, and no finer than they are counted.
 */
export function isCount(value: unknown): value is number {
  return isQuantity(value) && value >= 0;
}

/** What a line of an order or receipt is called, and how much is in its pack. */
export function lineNames({ products }: State, line: { productId: string; packId: string }) {
  const product = products.get(line.productId);
  const pack = product?.packs.find(({ id }) => id === line.packId);
  return {
    productName: product?.name ?? '',
    packName: pack?.name ?? '',
    unitsPerPack: pack?.unitsPerPack ?? 1,
  };
}
