import { roundBill } from '@/features/setup/settings/settings';

import type { Invoice, InvoiceLine } from './salesInvoice';
import { toPaise } from '../money/amounts';
import type { Settings } from '../setup/settings';

type SoldLine = Pick<InvoiceLine, 'net' | 'baseUnits' | 'returnedUnits'>;

type SoldBill = Pick<Invoice, 'payable' | 'deliveryCharge'> & { lines: readonly SoldLine[] };

/** What comes back of a sold line. */
interface Returned {
  line: SoldLine;
  units: number;
}

/** All amounts in paise. */
export interface ReturnPrice<Part extends Returned> {
  /** What comes back with its worth, and the worth of what had come back of the same line before. */
  parts: (Part & { net: number; netBefore: number })[];
  total: number;
  roundOff: number;
  refund: number;
}

/**
 * What a return is worth. A strip that comes back in parts gives, all in all, exactly what was paid for it: each
 * part is what all parts so far are worth less the earlier ones, and so is the rounded refund.
 */
export function priceReturn<Part extends Returned>(
  { payable, deliveryCharge, lines }: SoldBill,
  returned: readonly Part[],
  earlierRefunds: number,
  rounding: Settings['invoiceRounding'],
): ReturnPrice<Part> {
  const parts = returned.map((part) => {
    const { line, units } = part;
    const netBefore = worthOf(line, line.returnedUnits);
    return { ...part, net: worthOf(line, line.returnedUnits + units) - netBefore, netBefore };
  });
  const total = sumOf(parts.map(({ net }) => net));
  const back = total + sumOf(lines.map((line) => worthOf(line, line.returnedUnits)));
  // The business may have changed its rounding since.
  const isWhole = deliveryCharge === 0 && back === sumOf(lines.map(({ net }) => toPaise(net)));
  const due = isWhole ? toPaise(payable) : Math.min(toPaise(payable), roundBill(back, rounding));
  const refund = Math.max(0, due - earlierRefunds);
  return { parts, total, roundOff: refund - total, refund };
}

function worthOf({ net, baseUnits }: SoldLine, units: number): number {
  return Math.round((toPaise(net) * units) / baseUnits);
}

function sumOf(amounts: readonly number[]): number {
  return amounts.reduce((sum, amount) => sum + amount, 0);
}
