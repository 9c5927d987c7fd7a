import { randomUUID } from 'node:crypto';

import { mayReturn, MOST_RECEIPT_LINES } from '@/features/purchasing/receipts/goodsReceipt';
import {
  isReturned,
  latestFirst,
  needsNotes,
  RETURN_REASON_LOOK,
  unreturned,
  type PurchaseReturnRequest,
  type ReturnReason,
  type ReturnRequestLine,
} from '@/features/purchasing/returns/purchaseReturn';
import { todayIst } from '@/format/dates';
import { formatQuantity, type Rupees } from '@/format/money';
import { optional } from '@/format/typed';

import { pricedAnew } from './batchPrices';
import { billSums, type GoodsReceipt } from './goodsReceipt';
import { isCount } from './packs';
import type { ReceiptLine } from './receiptLine';
import { purchaseEntry } from './supplierAccount';
import { toPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { nextDocumentNumber } from '../setup/numbering';
import { bookStock, type StockLine } from '../stock/bookStock';
import { exactQuantity } from '../stock/quantity';
import { lotsAt, takeUnits, type Lot } from '../stock/sellingOrder';

/** Goods that went back to their supplier, and what that took off the bill with which they came. */
export interface PurchaseReturn {
  id: string;
  branchId: string;
  /** The number of the debit note. */
  number: string;
  supplierId: string;
  receiptId: string;
  returnedOn: string;
  reason: ReturnReason;
  notes: string | null;
  isInterState: boolean;
  /** What the rounding of the supplier's bill adds: it goes back with the last of the goods. */
  roundOff: Rupees;
  lines: ReturnedLine[];
}

/** The units of one receipt line that went back, with what the supplier gives for them. */
export interface ReturnedLine
  extends Worth, Pick<ReceiptLine, 'productId' | 'batchNumber' | 'expiryDate' | 'treatment' | 'ratePercent'> {
  receiptLineNumber: number;
  /** In the product's base unit. */
  quantity: number;
  locationIds: string[];
}

type Worth = Pick<ReceiptLine, 'taxable' | 'cgst' | 'sgst' | 'igst' | 'cess' | 'total'>;

/** Sends goods back to their supplier: the stock leaves at once, and the supplier is owed less. */
export function returnGoods(
  service: Service,
  receipt: GoodsReceipt,
  branch: Branch,
  request: PurchaseReturnRequest,
): PurchaseReturn {
  const { state, now } = service;
  const { reason, lines } = request;
  const notes = optional(request.notes);
  if (!mayReturn(receipt)) refuse('purchase_return.receipt_not_posted');
  if (!Object.hasOwn(RETURN_REASON_LOOK, reason))
    refuse('purchase_return.reason_invalid', { field: 'reason' });
  if (needsNotes(reason) && !notes) refuse('purchase_return.notes_required', { field: 'notes' });
  if (!Array.isArray(lines) || lines.length === 0 || lines.length > MOST_RECEIPT_LINES) {
    refuse('purchase_return.lines_invalid', { values: { maxLines: MOST_RECEIPT_LINES } });
  }

  const shelves = createShelves(state, receipt);
  const returned = lines.map((line) => returnLine(state, receipt.id, line, shelves.take));
  const today = todayIst(now());
  const { lines: received = [] } = state.receipts.get(receipt.id) ?? {};
  for (const { batchId } of received.filter(isReturned)) {
    const batch = state.batches.get(batchId ?? '');
    if (batch) state.batches.put(pricedAnew(state, batch));
  }
  const made = state.purchaseReturns.put({
    id: randomUUID(),
    branchId: branch.id,
    number: nextDocumentNumber(state, 'PR', branch, today),
    supplierId: receipt.supplierId,
    receiptId: receipt.id,
    returnedOn: today,
    reason,
    notes,
    isInterState: receipt.isInterState,
    roundOff: received.every(isReturned) ? receipt.roundOff : 0,
    lines: returned,
  });
  state.supplierLedger.put({
    // A return lowers the debt of its own bill, not of an older one.
    ...purchaseEntry(state, receipt),
    id: made.id,
    type: 'PurchaseReturn',
    date: today,
    dueDate: null,
    amount: -billSums(made).total,
    reference: made.number,
  });
  bookStock(service, shelves.taken);
  return made;
}

/** What has gone back from a branch, the latest first. */
export function returnsFrom({ purchaseReturns }: State, branchId: string): PurchaseReturn[] {
  return purchaseReturns.where({ branchId }).reverse().sort(latestFirst);
}

function returnLine(
  state: State,
  receiptId: string,
  { receiptLineNumber, quantity, locationId }: ReturnRequestLine,
  take: Shelves['take'],
): ReturnedLine {
  // Read anew for each line: the lines before this one have changed it.
  const receipt = state.receipts.get(receiptId) ?? refuse('receipt.not_found');
  const line =
    receipt.lines[receiptLineNumber - 1] ??
    refuse('purchase_return.line_not_found', {
      values: { number: receipt.number, lineNumber: receiptLineNumber },
    });
  const values = { lineNumber: receiptLineNumber };
  if (!isCount(quantity) || quantity === 0) refuse('purchase_return.quantity_invalid', { values });
  const left = unreturned(line);
  if (quantity > left) {
    const counts = { left: formatQuantity(left), baseUnits: formatQuantity(line.baseUnits) };
    refuse('purchase_return.exceeds_received', { values: { ...values, ...counts } });
  }
  if (locationId && state.locations.get(locationId)?.branchId !== receipt.branchId) {
    refuse('purchase_return.location_invalid');
  }
  const lines = receipt.lines.with(receiptLineNumber - 1, {
    ...line,
    returnedUnits: exactQuantity(line.returnedUnits + quantity),
  });
  state.receipts.put({ ...receipt, lines });
  const { productId, batchNumber, expiryDate, treatment, ratePercent } = line;
  return {
    receiptLineNumber,
    productId,
    batchNumber,
    expiryDate,
    treatment,
    ratePercent,
    quantity,
    locationIds: take(line, quantity, locationId),
    ...worthOf(line, quantity),
  };
}

/**
 * What some units of a bill's line are worth when they go back, after those that went back earlier. All
 * returns of a line together are worth exactly what the line came to.
 */
export function worthOf(line: ReceiptLine, units: number): Worth {
  const { baseUnits, returnedUnits } = line;
  const share = (part: keyof Worth, of: number) => Math.round((toPaise(line[part]) * of) / baseUnits);
  const paise = (part: keyof Worth) => share(part, returnedUnits + units) - share(part, returnedUnits);
  const parts = ['taxable', 'cgst', 'sgst', 'igst', 'cess'] as const;
  const [taxable = 0, cgst = 0, sgst = 0, igst = 0, cess = 0] = parts.map((part) => toRupees(paise(part)));
  const total = toRupees(parts.reduce((sum, part) => sum + paise(part), 0));
  return { taxable, cgst, sgst, igst, cess, total };
}

interface Shelves {
  /** Takes units of a line's batch, from where the line was put first; gives the places. */
  take: (line: ReceiptLine, units: number, onlyFrom: string | null) => string[];
  taken: StockLine[];
}

function createShelves(state: State, { branchId, receivingLocationId, lines }: GoodsReceipt): Shelves {
  const productIds = [...new Set(lines.map(({ productId }) => productId))];
  let lots = [...lotsAt(state, branchId, productIds).values()].flat();
  const taken: StockLine[] = [];

  const take: Shelves['take'] = ({ batchId, locationId }, units, onlyFrom) => {
    const place = onlyFrom ?? locationId ?? receivingLocationId;
    const isAtPlace = ({ location }: Lot) => location.id === place;
    const isGood = (lot: Lot) => lot.batch.id === batchId && (!onlyFrom || isAtPlace(lot));
    const nearestFirst = [...lots].sort((a, b) => Number(isAtPlace(b)) - Number(isAtPlace(a)));
    const found = takeUnits(nearestFirst, units, isGood);
    lots = found.left;
    const from = found.taken.map((lot) => ({ locationId: lot.location.id, units: lot.units }));
    // What isn't there any more is asked of the line's own place, where the booking then refuses it.
    if (found.missing > 0) from.push({ locationId: place, units: found.missing });
    taken.push(...from.map((line) => ({ batchId: batchId ?? '', ...line, units: -line.units })));
    return from.map((line) => line.locationId);
  };
  return { take, taken };
}
