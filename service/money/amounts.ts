import { formatInr, type Paise, type Rupees } from '@/format/money';

export function toPaise(rupees: Rupees): Paise {
  return Math.round(rupees * 100);
}

export function toRupees(paise: Paise): Rupees {
  return paise / 100;
}

/** An amount as a sentence names it, without the rupee sign. */
export function paiseText(paise: Paise): string {
  return formatInr(toRupees(paise), { symbol: false });
}

/** The exact sum of amounts. */
export function sumInPaise(amounts: Rupees[]): Paise {
  return amounts.reduce((sum, amount) => sum + toPaise(amount), 0);
}

/** Nine digits before the point. Whatever is more was never paid: it is a barcode in the wrong field. */
const MOST = 999_999_999.99;

/** Whether a value is an amount without fractions of a paisa. It may be negative. */
export function isAmount(value: unknown): value is Rupees {
  return typeof value === 'number' && Math.abs(value) <= MOST && toRupees(toPaise(value)) === value;
}

/** The price of some base units, when a pack of `unitsPerPack` costs `packPrice`. Never more than the pack. */
export function priceOfUnits(units: number, packPrice: Paise, unitsPerPack: number): Paise {
  return Math.round((units * packPrice) / unitsPerPack);
}

/** A percentage of an amount. The percentage may have two decimals. */
export function percentOf(amount: Paise, percent: number): Paise {
  return Math.round((amount * Math.round(percent * 100)) / 10_000);
}
