import type { FormLine, LineProblems } from '@/components/forms/useFormLines';
import { formatQuantity } from '@/format/money';
import { parseDecimal } from '@/format/typed';
import { message } from '@/i18n/message';

import type { ExpiringReceipt, ReturnRequestLine } from './purchaseReturn';
import type { GoodsReceiptLine } from '../receipts/goodsReceipt';

/** How much of a receipt's line goes back, as typed. */
export interface ReturnFormLine extends FormLine {
  receiptLineNumber: number;
  /** In the product's base unit. */
  units: string;
}

/** What of a line can still go back: no more than lies there. */
export function unitsLeft(line: GoodsReceiptLine): number {
  return Math.min(unreturned(line), line.unitsInStock ?? Infinity);
}

export function isReturned(line: GoodsReceiptLine): boolean {
  return unreturned(line) <= 0;
}

/** Nothing of it lies there any more, though not all has gone back. */
export function isSoldOut(line: GoodsReceiptLine): boolean {
  return unitsLeft(line) <= 0 && !isReturned(line);
}

/** Quantities have three decimals: 0.3 less 0.1 is 0.2. */
function unreturned({ baseUnits, returnedUnits }: GoodsReceiptLine): number {
  return Math.round((baseUnits - (returnedUnits ?? 0)) * 1000) / 1000;
}

/** The units to return, by the number of the receipt's line. */
export type ReturnPrefill = Readonly<Record<number, string>>;

/** All that has expired of an invoice, or soon will. */
export function prefillOf({ lines }: ExpiringReceipt): ReturnPrefill {
  return Object.fromEntries(
    lines.map(({ receiptLineNumber, returnable }) => [receiptLineNumber, String(returnable)]),
  );
}

/** One line for each batch of which something can go back; first those that somebody came for. */
export function returnLines(
  lines: readonly GoodsReceiptLine[],
  prefill: ReturnPrefill = {},
): ReturnFormLine[] {
  const isWanted = ({ lineNumber }: GoodsReceiptLine) => lineNumber in prefill;
  return lines
    .filter((line) => unitsLeft(line) > 0)
    .sort((a, b) => Number(isWanted(b)) - Number(isWanted(a)))
    .map(({ lineNumber }) => ({
      key: String(lineNumber),
      receiptLineNumber: lineNumber,
      units: prefill[lineNumber] ?? '',
    }));
}

export function problemsOf({ units }: ReturnFormLine, line: GoodsReceiptLine): LineProblems {
  const left = unitsLeft(line);
  const isFit = (parseDecimal(units) ?? 0) <= left;
  return isFit ? {} : { units: message('purchasing.returns.enterUpTo', { left: formatQuantity(left) }) };
}

/** The lines of which something goes back. */
export function requestLines(lines: readonly ReturnFormLine[]): ReturnRequestLine[] {
  return lines
    .map(({ receiptLineNumber, units }) => ({
      receiptLineNumber,
      quantity: parseDecimal(units) ?? 0,
      locationId: null,
    }))
    .filter(({ quantity }) => quantity > 0);
}

/** What the return comes to so far; the credit in rupees, as the server will about work it out. */
export function returnTotals(typed: readonly ReturnFormLine[], received: readonly GoodsReceiptLine[]) {
  const totals = { units: 0, lines: 0, credit: 0 };
  return requestLines(typed).reduce(({ units, lines, credit }, { receiptLineNumber, quantity }) => {
    const line = received.find(({ lineNumber }) => lineNumber === receiptLineNumber);
    const worth = line && line.baseUnits > 0 ? (quantity * line.total) / line.baseUnits : 0;
    return { units: units + quantity, lines: lines + 1, credit: credit + worth };
  }, totals);
}
