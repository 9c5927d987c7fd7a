const SMALLEST_PARTS = 1000;

/** Quantities have up to three decimals; without the rounding 0.3 less 0.1 leaves 0.19999999999999998. */
export function exactQuantity(units: number): number {
  return Math.round(units * SMALLEST_PARTS) / SMALLEST_PARTS;
}

/** Seven digits. Whatever is more was never counted: it is a barcode in the wrong field. */
const MOST = 9_999_999;

/** A number that somebody may have counted, below zero for what is taken away. */
export function isQuantity(units: unknown): units is number {
  return typeof units === 'number' && Math.abs(units) <= MOST && exactQuantity(units) === units;
}
