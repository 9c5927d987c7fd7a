import { formatInr } from '@/format/money';

/** Sums are worked out in whole paise, so that they are exact; records and answers carry rupees. */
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

/** Rupees and whole paise, below zero for what is taken away. */
export function isAmount(value: unknown): value is number {
  return typeof value === 'number' && Math.abs(value) <= MOST && toRupees(toPaise(value)) === value;
}

/** The price of some base units, when a pack of so many costs so much: never above the pack's own price. */
export function priceOfUnits(units: number, packPaise: number, unitsPerPack: number): number {
  return Math.round((units * packPaise) / unitsPerPack);
}

/** A percentage has up to two decimals; as hundredths it multiplies exactly. */
export function percentOf(paise: number, percent: number): number {
  return Math.round((paise * Math.round(percent * 100)) / 10_000);
}
