const SMALLEST_PARTS = 1000;

/** Quantities have up to three decimals; without the rounding 0.3 less 0.1 leaves 0.19999999999999998. */
export function exactQuantity(units: number): number {
  return Math.round(units * SMALLEST_PARTS) / SMALLEST_PARTS;
}
