import {
  MOST_RETURNED_LINES,
  type ReturnLineRequest,
  type ReturnQuote,
  type ReturnQuoteRequest,
} from '@/features/sales/returns/salesReturn';
import { roundBill } from '@/features/setup/settings/organizationSettings';
import { formatQuantity, type Paise } from '@/format/money';

import { duePoints } from './loyaltyPoints';
import type { Invoice, InvoiceLine } from './salesInvoice';
import { sumInPaise, toPaise, toRupees } from '../money/amounts';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { settingsOf, type Settings } from '../setup/settings';
import { exactQuantity, isQuantity } from '../stock/quantity';

type SoldLine = Pick<InvoiceLine, 'net' | 'baseUnits' | 'returnedUnits'>;

type SoldBill = Pick<Invoice, 'payable' | 'deliveryCharge'> & { lines: readonly SoldLine[] };

/** What comes back of a sold line. */
interface Returned {
  line: SoldLine;
  units: number;
}

/** What a return is worth. */
export interface ReturnPrice<Part extends Returned> {
  /** What comes back with its worth, and the worth of what had come back of the same line before. */
  parts: (Part & { net: Paise; netBefore: Paise })[];
  total: Paise;
  roundOff: Paise;
  refund: Paise;
}

/**
 * What a return is worth. A strip that comes back in parts gives, all in all, exactly what was paid
 * for it: each part is what all parts so far are worth less the earlier ones, and so is the rounded refund.
 */
export function priceReturn<Part extends Returned>(
  { payable, deliveryCharge, lines }: SoldBill,
  returned: readonly Part[],
  earlierRefunds: Paise,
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

/** Some units of a bill's line that a customer brings back. */
export interface ReturnedPart extends Returned {
  line: InvoiceLine;
  restock: boolean;
}

interface CheckedReturn extends ReturnPrice<ReturnedPart> {
  /** The part of the refund that was paid with points, and how many go back for it. */
  asPoints: Paise;
  points: number;
  /** The part of the refund that was paid with money. */
  money: Paise;
}

/** What comes back of a bill with its present worth; refused when it can't come back. */
export function checkReturn(
  { state }: Service,
  { organizationId }: Branch,
  invoice: Invoice,
  { lines }: ReturnQuoteRequest,
): CheckedReturn {
  if (invoice.status === 'Cancelled') {
    refuse('sales_return.invoice_cancelled', { values: { invoiceNumber: invoice.number } });
  }
  if (!Array.isArray(lines) || lines.length === 0 || lines.length > MOST_RETURNED_LINES) {
    refuse('sales_return.lines_invalid', { values: { maxLines: MOST_RETURNED_LINES } });
  }
  if (new Set(lines.map((line) => line.invoiceLineNumber)).size < lines.length) {
    refuse('sales_return.duplicate_line');
  }
  const returned = lines.map((line) => checkLine(line, invoice));
  const earlier = state.salesReturns.where({ invoiceId: invoice.id });
  const { invoiceRounding } = settingsOf(state, organizationId);
  const earlierRefunds = sumInPaise(earlier.map(({ refund }) => refund));
  const price = priceReturn(invoice, returned, earlierRefunds, invoiceRounding);
  const { points, worth: asPoints } = duePoints(invoice, earlier, price.refund);
  return { ...price, asPoints, points, money: price.refund - asPoints };
}

function checkLine({ invoiceLineNumber, units, restock }: ReturnLineRequest, invoice: Invoice): ReturnedPart {
  const { number, lines } = invoice;
  const line =
    lines.find(({ lineNumber }) => lineNumber === invoiceLineNumber) ??
    refuse('sales_return.line_not_found', { values: { number, lineNumber: invoiceLineNumber } });
  const { lineNumber, baseUnits, returnedUnits } = line;
  if (!isQuantity(units) || units <= 0) {
    refuse('sales_return.quantity_invalid', { values: { lineNumber } });
  }
  const left = exactQuantity(baseUnits - returnedUnits);
  if (units > left) {
    const values = { lineNumber, left: formatQuantity(left), baseUnits: formatQuantity(baseUnits) };
    refuse('sales_return.exceeds_sold', { values });
  }
  return { line, units, restock: restock !== false };
}

/** What a customer would get back for some goods now: `refund` is the part in money. */
export function quoteReturn(...asked: Parameters<typeof checkReturn>): ReturnQuote {
  const { total, roundOff, asPoints, money } = checkReturn(...asked);
  return {
    total: toRupees(total),
    roundOff: toRupees(roundOff),
    asPoints: toRupees(asPoints),
    refund: toRupees(money),
  };
}
