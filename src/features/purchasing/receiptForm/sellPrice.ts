import { parseDecimal } from '@/format/typed';

/** What the form decides for the prices of all its lines. */
export interface SellSetting {
  sellOn: boolean;
  /** Percent, as typed. */
  sellOff: string;
}

/** Both as typed, for one pack. */
interface Prices {
  sell: string;
  mrp: string;
}

/** The percent off MRP that fills the sell prices; null when it can't be one. */
export function sellPercent(sellOff: string): number | null {
  const percent = sellOff.trim() ? Number(sellOff) : NaN;
  return percent > 0 && percent < 100 ? percent : null;
}

/** What a line's pack is sold for: as typed, or so much off its MRP. */
export function sellText({ sell, mrp }: Prices, sellOff: string): string {
  if (sell.trim()) return sell;
  const percent = sellPercent(sellOff);
  const price = Number(mrp);
  if (percent === null || !(price > 0)) return '';
  return (Math.round(price * (100 - percent)) / 100).toFixed(2);
}

/** Without a price it is sold at MRP. */
export function isSellPrice(line: Prices, sellOff: string): boolean {
  const price = parseDecimal(sellText(line, sellOff));
  return price === null || (price > 0 && price <= (parseDecimal(line.mrp) ?? Infinity));
}
