import type { InvoiceLine } from './invoice';
import { roundBill, toPaise } from '../money/amounts';
import type { Settings } from '../setup/settings';

type SoldLine = Pick<InvoiceLine, 'net' | 'baseUnits' | 'returnedUnits'>;

/** What comes back of a sold line. */
interface Returned<Line extends SoldLine> {
  line: Line;
  units: number;
}

/** All amounts in paise. */
export interface ReturnPrice {
  /** Of each line that comes back, in their order. */
  nets: number[];
  total: number;
  roundOff: number;
  refund: number;
}

/**
 * What a return is worth. A strip that comes back in parts gives, all in all, exactly what was paid for it: each
 * part is what all parts so far are worth less the earlier ones, and so is the rounded refund.
 */
export function priceReturn<Line extends SoldLine>(
  sold: readonly Line[],
  returned: readonly Returned<Line>[],
  earlierRefunds: number,
  rounding: Settings['invoiceRounding'],
): ReturnPrice {
  const nets = returned.map(
    ({ line, units }) => worthOf(line, line.returnedUnits + units) - worthOf(line, line.returnedUnits),
  );
  const total = sumOf(nets);
  const before = sumOf(sold.map((line) => worthOf(line, line.returnedUnits)));
  // The business may have changed its rounding since.
  const refund = Math.max(0, roundBill(before + total, rounding) - earlierRefunds);
  return { nets, total, roundOff: refund - total, refund };
}

function worthOf({ net, baseUnits }: SoldLine, units: number): number {
  return Math.round((toPaise(net) * units) / baseUnits);
}

function sumOf(amounts: readonly number[]): number {
  return amounts.reduce((sum, amount) => sum + amount, 0);
}
