const SMALLEST_PARTS = 1000;

/** Rounds a quantity to its three decimals: without that, 0.3 less 0.1 leaves 0.19999999999999998. */
export function exactQuantity(units: number): number {
  return Math.round(units * SMALLEST_PARTS) / SMALLEST_PARTS;
}

/** Seven digits. Whatever is more was never counted: it is a barcode in the wrong field. */
const MOST = 9_999_999;

/** Whether a value can be a quantity: a number with up to three decimals, negative for what is taken away. */
export function isQuantity(units: unknown): units is number {
  return typeof units === 'number' && Math.abs(units) <= MOST && exactQuantity(units) === units;
}
