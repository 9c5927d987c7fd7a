import type { Settings } from '../setup/settings';

/** Sums are worked out in whole paise, so that they are exact; records and answers carry rupees. */
export function toPaise(rupees: number): number {
  return Math.round(rupees * 100);
}

export function toRupees(paise: number): number {
  return paise / 100;
}

/** The exact sum of amounts in rupees, in paise. */
export function sumInPaise(amounts: number[]): number {
  return amounts.reduce((sum, amount) => sum + toPaise(amount), 0);
}

export function isAmount(value: unknown): value is number {
  return typeof value === 'number' && Number.isFinite(value) && toRupees(toPaise(value)) === value;
}

/** The price of some base units, when a pack of so many costs so much: never above the pack's own price. */
export function priceOfUnits(units: number, packPaise: number, unitsPerPack: number): number {
  return Math.round((units * packPaise) / unitsPerPack);
}

/** A percentage has up to two decimals; as hundredths it multiplies exactly. */
export function percentOf(paise: number, percent: number): number {
  return Math.round((paise * Math.round(percent * 100)) / 10_000);
}

export interface Taxes {
  taxable: number;
  cgst: number;
  sgst: number;
  igst: number;
}

/** The GST that an amount contains: half for the centre and half for the state, or all of it across states. */
export function gstWithin(paise: number, ratePercent: number, isInterState: boolean): Taxes {
  const parts = 100 + ratePercent;
  if (isInterState) {
    const igst = Math.round((paise * ratePercent) / parts);
    return { taxable: paise - igst, cgst: 0, sgst: 0, igst };
  }
  const half = Math.round((paise * ratePercent) / (2 * parts));
  return { taxable: paise - 2 * half, cgst: half, sgst: half, igst: 0 };
}

/** The GST that comes on top of an amount, halved or not in the same way. */
export function gstOnTop(paise: number, ratePercent: number, isInterState: boolean): Omit<Taxes, 'taxable'> {
  if (isInterState) return { cgst: 0, sgst: 0, igst: percentOf(paise, ratePercent) };
  const half = Math.round((paise * Math.round(ratePercent * 100)) / 20_000);
  return { cgst: half, sgst: half, igst: 0 };
}

const RUPEE = 100;

export function roundBill(paise: number, rounding: Settings['invoiceRounding']): number {
  if (rounding === 'None') return paise;
  const round = rounding === 'DownToRupee' ? Math.floor : Math.round;
  return round(paise / RUPEE) * RUPEE;
}
