import type { ApiClient } from '@/api/createApiClient';
import { withoutNulls } from '@/api/withoutNulls';
import type { StatusTone } from '@/components/display/statusTone';
import type { FormLine, LineProblems } from '@/components/forms/useFormLines';
import { formatQuantity, type Rupees } from '@/format/money';
import { parseDecimal } from '@/format/typed';
import { message } from '@/i18n/message';

import type { GoodsReceiptLine } from '../receipts/goodsReceipt';

/** A return as the list shows it. */
export interface PurchaseReturnSummary {
  id: string;
  /** The number of the debit note. */
  number: string;
  supplierName: string;
  /** The number of the receipt with which the goods came. */
  receiptNumber: string | null;
  /** YYYY-MM-DD */
  returnedOn: string;
  reason: ReturnReason;
  /** What the supplier is owed less, with GST. */
  total: Rupees;
}

/** Goods that went back to their supplier, with the debit note for them. */
export interface PurchaseReturn extends PurchaseReturnSummary {
  notes: string | null;
  receiptId: string | null;
  supplierInvoiceNumber: string | null;
  supplyType: 'IntraState' | 'InterState';
  taxableTotal: Rupees | null;
  cgstTotal: Rupees | null;
  sgstTotal: Rupees | null;
  igstTotal: Rupees | null;
  cessTotal: Rupees;
  /** The rounding of the supplier's bill, which goes back with the last of its goods. */
  roundOff?: Rupees;
  lines: PurchaseReturnLine[];
}

export interface PurchaseReturnLine {
  lineNumber: number;
  productName: string;
  batchNumber: string;
  expiryDate: string;
  /** In the product's base unit. */
  quantity: number;
  /** Where the units were taken from. */
  locationName: string | null;
  total: Rupees;
}

type ReturnDay = Pick<PurchaseReturnSummary, 'returnedOn'>;

/** Compares two returns, to sort the latest first. */
export function latestFirst(a: ReturnDay, b: ReturnDay): number {
  return b.returnedOn.localeCompare(a.returnedOn);
}

/** The reasons for a return with their looks, in the order in which they are offered. */
export const RETURN_REASON_LOOK = {
  Expired: { icon: 'clock-alert-outline', status: 'error' },
  NearExpiry: { icon: 'calendar-clock', status: 'warning' },
  Damaged: { icon: 'package-variant-remove', status: 'warning' },
  WrongItem: { icon: 'swap-horizontal', status: 'neutral' },
  Excess: { icon: 'package-up', status: 'neutral' },
  Recall: { icon: 'alert-octagon-outline', status: 'error' },
  Other: { icon: 'dots-horizontal-circle-outline', status: 'neutral' },
} as const satisfies Record<string, { icon: string; status: StatusTone }>;

export type ReturnReason = keyof typeof RETURN_REASON_LOOK;

/** The reason with which a return begins. */
export const USUAL_REASON: ReturnReason = 'Expired';

/** Whether a reason needs an explanation in the notes. */
export function needsNotes(reason: ReturnReason): boolean {
  return reason === 'Other';
}

/** The icon and colour of a reason, also of one that this app doesn't know yet. */
export function reasonLook(reason: string) {
  return RETURN_REASON_LOOK[Object.hasOwn(RETURN_REASON_LOOK, reason) ? (reason as ReturnReason) : 'Other'];
}

/** Stock of one supplier that has expired or soon will, by the invoices with which it came. */
export interface ExpiryReturnCandidate {
  supplierId: string;
  supplierName: string;
  /** What can be claimed. */
  value: Rupees;
  receipts: ExpiringReceipt[];
}

export interface ExpiringReceipt {
  receiptId: string;
  supplierInvoiceNumber: string;
  supplierInvoiceDate: string;
  value: Rupees;
  lines: ExpiringLine[];
}

export interface ExpiringLine {
  receiptLineNumber: number;
  productName: string;
  batchNumber: string;
  expiryDate: string;
  /** In the product's base unit. */
  returnable: number;
}

/** Compares two suppliers, to sort the one first from whom the most can be claimed. */
export function mostValuableFirst(a: ExpiryReturnCandidate, b: ExpiryReturnCandidate): number {
  return b.value - a.value;
}

/** The units to return, by the line numbers of the receipt. */
export type ReturnPrefill = Readonly<Record<number, string>>;

/** All units of a receipt that have expired or soon will, to begin a return with. */
export function prefillOf({ lines }: ExpiringReceipt): ReturnPrefill {
  return Object.fromEntries(
    lines.map(({ receiptLineNumber, returnable }) => [receiptLineNumber, String(returnable)]),
  );
}

/** The typed quantity of a receipt's line that goes back. */
export interface ReturnFormLine extends FormLine {
  receiptLineNumber: number;
  /** In the product's base unit. */
  units: string;
}

/**
 * The lines of a return: one for each batch of which something can go back, those that somebody came for
 * first.
 */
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

/** How many base units of a line can still go back: no more than are in stock. */
export function unitsLeft(line: GoodsReceiptLine): number {
  return Math.min(unreturned(line), line.unitsInStock ?? Infinity);
}

export function isReturned(line: Pick<GoodsReceiptLine, 'baseUnits' | 'returnedUnits'>): boolean {
  return unreturned(line) <= 0;
}

/** Whether nothing of a line is in stock any more, though not all has gone back. */
export function isSoldOut(line: GoodsReceiptLine): boolean {
  return unitsLeft(line) <= 0 && !isReturned(line);
}

/** How many base units of a line haven't gone back. Rounded to three decimals: 0.3 less 0.1 is 0.2. */
export function unreturned({
  baseUnits,
  returnedUnits,
}: Pick<GoodsReceiptLine, 'baseUnits' | 'returnedUnits'>): number {
  return Math.round((baseUnits - (returnedUnits ?? 0)) * 1000) / 1000;
}

/** What is wrong with a typed line of a purchase return: more can't go back than is left. */
export function problemsOf({ units }: ReturnFormLine, line: GoodsReceiptLine): LineProblems {
  const left = unitsLeft(line);
  const isFit = (parseDecimal(units) ?? 0) <= left;
  return isFit ? {} : { units: message('purchasing.returns.enterUpTo', { left: formatQuantity(left) }) };
}

/** The totals of the return so far. The credit is about as the server will work it out. */
export function returnTotals(typed: readonly ReturnFormLine[], received: readonly GoodsReceiptLine[]) {
  const totals = { units: 0, lines: 0, credit: 0 };
  return requestLines(typed).reduce(({ units, lines, credit }, { receiptLineNumber, quantity }) => {
    const line = received.find(({ lineNumber }) => lineNumber === receiptLineNumber);
    const worth = line && line.baseUnits > 0 ? (quantity * line.total) / line.baseUnits : 0;
    return { units: units + quantity, lines: lines + 1, credit: credit + worth };
  }, totals);
}

export interface PurchaseReturnRequest {
  receiptId: string;
  reason: ReturnReason;
  notes: string | null;
  lines: ReturnRequestLine[];
}

export interface ReturnRequestLine {
  receiptLineNumber: number;
  /** In the product's base unit. */
  quantity: number;
  /** Null for wherever the batch lies. */
  locationId: string | null;
}

/** The lines of which something goes back, as the server takes them. */
export function requestLines(lines: readonly ReturnFormLine[]): ReturnRequestLine[] {
  return lines
    .map(({ receiptLineNumber, units }) => ({
      receiptLineNumber,
      quantity: parseDecimal(units) ?? 0,
      locationId: null,
    }))
    .filter(({ quantity }) => quantity > 0);
}

export const RETURNS = '/api/v1/purchasing/returns';

export function fetchReturn(api: ApiClient, id: string): Promise<PurchaseReturn> {
  return api.get<PurchaseReturn>(`${RETURNS}/${id}`).then(withoutNulls);
}

export function createReturn(
  api: ApiClient,
  request: PurchaseReturnRequest,
  idempotencyKey: string,
): Promise<PurchaseReturn> {
  return api.post(RETURNS, request, { idempotencyKey });
}

export function fetchExpiryCandidates(api: ApiClient, branchId: string): Promise<ExpiryReturnCandidate[]> {
  return api.get(`${RETURNS}/expiry-candidates?branchId=${branchId}`);
}
