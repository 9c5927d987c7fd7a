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

/** What a pack costs. */
export function isRate(value: unknown): value is number {
  return hasDecimals(value, 4);
}

export function hasDecimals(value: unknown, decimals: number): value is number {
  return typeof value === 'number' && value >= 0 && Number(value.toFixed(decimals)) === value;
}

/** In paise. A rate has up to four decimals and a quantity three, so that they multiply exactly as whole numbers. */
export function priceOfPacks(quantity: number, ratePerPack: number): number {
  return Math.round((Math.round(quantity * 1000) * Math.round(ratePerPack * 10_000)) / 100_000);
}
