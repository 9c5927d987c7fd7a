import type { State } from '../records/state';
import { exactQuantity, isQuantity } from '../stock/quantity';

/**
 * Packs are counted with three decimals: 2.334 packs of 3 are the 7 tablets of which somebody worked that out,
 * not 7.002.
 */
export function unitsOf(packs: number, unitsPerPack: number): number {
  const units = exactQuantity(packs * unitsPerPack);
  const whole = Math.round(units);
  return Math.abs(units - whole) <= unitsPerPack / 1000 ? whole : units;
}

/** Packs, or base units: neither negative nor finer than it is counted. */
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
