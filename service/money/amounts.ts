import { formatInr } from '@/format/money';

/** Rupees as whole paise, in which sums are exact. Records and answers hold rupees. */
export function toPaise(rupees: number): number {
  return Math.round(rupees * 100);
}

export function toRupees(paise: number): number {
  return paise / 100;
}

/** An amount as a sentence names it, without the rupee sign. */
export function paiseText(paise: number): string {
  return formatInr(toRupees(paise), { symbol: false });
}

/** The exact sum of amounts in rupees, in paise. */
export function sumInPaise(amounts: number[]): number {
  return amounts.reduce((sum, amount) => sum + toPaise(amount), 0);
}

/** Nine digits before the point. Whatever is more was never paid: it is a barcode in the wrong field. */
const MOST = 999_999_999.99;

/** Whether a value is an amount in rupees without fractions of a paisa. It may be negative. */
export function isAmount(value: unknown): value is number {
  return typeof value === 'number' && Math.abs(value) <= MOST && toRupees(toPaise(value)) === value;
}

/**
 * The price in paise of some base units, when a pack of `unitsPerPack` costs `packPaise`. Never more than the
 * pack.
 */
export function priceOfUnits(units: number, packPaise: number, unitsPerPack: number): number {
  return Math.round((units * packPaise) / unitsPerPack);
}

/** A percentage of an amount, in whole paise. The percentage may have two decimals. */
export function percentOf(paise: number, percent: number): number {
  return Math.round((paise * Math.round(percent * 100)) / 10_000);
}
