import { randomUUID } from 'node:crypto';

import {
  isRounding,
  latestFirst,
  LONGEST_INVOICE_NUMBER,
  mayChange,
  MOST_RECEIPT_LINES,
  type GoodsReceiptRequest,
  type ReceiptStatus,
} from '@/features/purchasing/receipts/goodsReceipt';
import { isReturned } from '@/features/purchasing/returns/purchaseReturn';
import { startYearOf } from '@/features/setup/years/financialYear';
import { isIsoDate } from '@/format/dates';
import type { Rupees } from '@/format/money';
import { optional } from '@/format/typed';

import { checkAwaited } from './purchaseOrder';
import { checkLine, type ReceiptLine } from './receiptLine';
import { isAmount, sumInPaise, toPaise, toRupees } from '../money/amounts';
import { ownRecord } from '../records/records';
import type { State } from '../records/state';
import { nextVersion } from '../server/nextVersion';
import { checkPart, refuse } from '../server/refuse';
import type { Branch } from '../setup/branch';
import { exactQuantity } from '../stock/quantity';
import type { Supplier } from '../suppliers/supplier';

/** A supplier's bill with the goods that came with it. Until it is posted, nothing has come in. */
export interface GoodsReceipt {
  id: string;
  branchId: string;
  version: number;
  /** The receipt's number; null until it is posted. */
  number: string | null;
  status: ReceiptStatus;
  /** When its goods came into stock; receipts of an older data file don't say it. */
  postedAt: string | null;
  supplierId: string;
  supplierInvoiceNumber: string;
  supplierInvoiceDate: string;
  supplierInvoiceTotal: Rupees | null;
  /** What the supplier's rounding has added; 0 until it is posted. */
  roundOff: Rupees;
  receivingLocationId: string;
  purchaseOrderId: string | null;
  notes: string | null;
  isInterState: boolean;
  /** The GSTIN under which the branch bought. */
  branchGstin: string | null;
  lines: ReceiptLine[];
}

/** Enters a supplier's bill as a draft. */
export function enterReceipt(
  state: State,
  branch: Branch,
  given: GoodsReceiptRequest,
  today: string,
): GoodsReceipt {
  const written = checkReceipt(state, branch, given, today);
  const supplier = state.suppliers.get(written.supplierId);
  if (!supplier?.isActive) refuse('receipt.supplier_inactive', { values: { supplierName: supplier?.name } });
  const draft = {
    id: randomUUID(),
    branchId: branch.id,
    version: 1,
    number: null,
    status: 'Draft' as const,
    postedAt: null,
  };
  return state.receipts.put({ ...draft, roundOff: 0, ...written });
}

export interface Correction {
  receipt: GoodsReceiptRequest;
  version: number;
}

export function correctReceipt(
  state: State,
  branch: Branch,
  draft: GoodsReceipt,
  correction: Correction,
  today: string,
): GoodsReceipt {
  if (!mayChange(draft)) refuse('receipt.not_draft');
  const version = nextVersion(draft, correction);
  const written = checkPart('receipt', () => checkReceipt(state, branch, correction.receipt, today, draft));
  return state.receipts.put({ ...draft, ...written, version });
}

export function discardReceipt({ receipts }: State, draft: GoodsReceipt): GoodsReceipt {
  if (!mayChange(draft)) refuse('receipt.not_draft');
  return receipts.put({ ...draft, status: 'Discarded', version: draft.version + 1 });
}

/** The receipts of a branch, by the day of their bill; of one day, what was entered last comes first. */
export function receiptsAt({ receipts }: State, branchId: string, status?: string): GoodsReceipt[] {
  return receipts
    .where({ branchId })
    .filter((receipt) => !status || receipt.status === status)
    .reverse()
    .sort(latestFirst);
}

/** What of a receipt the user writes: all but its life in the books. */
type Written = Omit<
  GoodsReceipt,
  'id' | 'branchId' | 'version' | 'number' | 'status' | 'postedAt' | 'roundOff'
>;

/** Checks a receipt and works out its sums; `edited` is the draft that it takes the place of. */
export function checkReceipt(
  state: State,
  branch: Branch,
  given: GoodsReceiptRequest,
  today: string,
  edited?: GoodsReceipt,
): Written {
  const supplier = ownRecord(state.suppliers, branch, given.supplierId) ?? refuse('supplier.not_found');
  if (edited && (edited.supplierId !== supplier.id || edited.branchId !== branch.id)) {
    refuse('receipt.header_fixed');
  }
  const { supplierInvoiceDate, supplierInvoiceTotal = null, lines } = given;
  const supplierInvoiceNumber = optional(given.supplierInvoiceNumber) ?? '';
  if (!supplierInvoiceNumber || supplierInvoiceNumber.length > LONGEST_INVOICE_NUMBER) {
    const values = { invoiceNumberMaxLength: LONGEST_INVOICE_NUMBER };
    refuse('receipt.invoice_number_invalid', { field: 'supplierInvoiceNumber', values });
  }
  if (!isIsoDate(supplierInvoiceDate) || supplierInvoiceDate > today) {
    refuse('receipt.invoice_date_future', { field: 'supplierInvoiceDate' });
  }
  if (supplierInvoiceTotal !== null && (!isAmount(supplierInvoiceTotal) || supplierInvoiceTotal < 0)) {
    refuse('receipt.invoice_total_invalid', { field: 'supplierInvoiceTotal' });
  }
  const bill = { supplierId: supplier.id, supplierInvoiceNumber, supplierInvoiceDate };
  const known = receiptsOf(state, bill).find(({ id }) => id !== edited?.id);
  if (known) refuseAgain(known);
  const purchaseOrderId = given.purchaseOrderId ?? null;
  if (edited && edited.purchaseOrderId !== purchaseOrderId) refuse('receipt.order_invalid');
  if (!edited && purchaseOrderId) checkAwaited(state, branch, supplier.id, purchaseOrderId);
  if (!Array.isArray(lines) || lines.length === 0 || lines.length > MOST_RECEIPT_LINES) {
    refuse('receipt.lines_invalid', { values: { maxLines: MOST_RECEIPT_LINES } });
  }
  const isInterState = isFromAnotherState(supplier, branch);
  const setting = { date: supplierInvoiceDate, today, supplier, isInterState };
  return {
    supplierId: supplier.id,
    supplierInvoiceNumber,
    supplierInvoiceDate,
    supplierInvoiceTotal,
    receivingLocationId: receivingPlace(state, branch, given.receivingLocationId),
    purchaseOrderId,
    notes: optional(given.notes),
    isInterState,
    branchGstin: branch.gstin,
    lines: lines.map((line, index) =>
      checkPart(`lines[${index}]`, () => checkLine(state, branch, line, { ...setting, number: index + 1 })),
    ),
  };
}

/**
 * The receipts of a bill that was entered before: same supplier, same number, same financial year, since suppliers
 * count from 1 again each April. A bill may be entered again once all its goods went back, and where the other draft
 * belongs to a branch that was closed since: nobody can find it there.
 */
export function receiptsOf(
  { receipts, branches }: State,
  {
    supplierId,
    supplierInvoiceNumber: number,
    supplierInvoiceDate: date,
  }: Pick<GoodsReceipt, 'supplierId' | 'supplierInvoiceNumber' | 'supplierInvoiceDate'>,
): GoodsReceipt[] {
  const plain = (text: string) => text.replace(/\s/g, '').toUpperCase();
  const stands = ({ status, branchId, lines }: GoodsReceipt) =>
    status === 'Draft' ? branches.get(branchId)?.isActive : status === 'Posted' && !lines.every(isReturned);
  return receipts
    .where({ supplierId })
    .filter(
      (receipt) =>
        plain(receipt.supplierInvoiceNumber) === plain(number) &&
        startYearOf(receipt.supplierInvoiceDate) === startYearOf(date) &&
        stands(receipt),
    );
}

/** Refuses a bill that is in the books already, and names its receipt. */
export function refuseAgain({ supplierInvoiceNumber, number }: GoodsReceipt): never {
  const entered = `Invoice ${supplierInvoiceNumber} from this supplier is already entered`;
  const detail = `${entered} ${number ? `as ${number}` : 'as a draft'}.`;
  return refuse('receipt.duplicate_invoice', { field: 'supplierInvoiceNumber', detail });
}

/** Whether a supplier's goods come from another state, and so with IGST in place of CGST and SGST. */
export function isFromAnotherState({ stateCode }: Supplier, branch: Branch): boolean {
  return stateCode !== null && stateCode !== branch.stateCode;
}

function receivingPlace({ locations }: State, branch: Branch, chosenId: string | null): string {
  if (chosenId) {
    const chosen = locations.get(chosenId);
    if (chosen?.branchId !== branch.id || !chosen.isActive) {
      refuse('receipt.location_invalid', { field: 'receivingLocationId' });
    }
    return chosenId;
  }
  const [usual] = locations.where({ branchId: branch.id, isActive: true, isDefaultReceiving: true });
  return usual?.id ?? refuse('receipt.location_required');
}

/** How many of a line's batch lie at the branch; null before the receipt is posted. */
export function unitsInStock({ stock }: State, branchId: string, batchId: string | null): number | null {
  if (batchId === null) return null;
  return exactQuantity(stock.where({ branchId, batchId }).reduce((sum, { quantity }) => sum + quantity, 0));
}

/** The sums of a receipt. What is owed is the printed total, unless it differs by more than rounding. */
export function totalsOf(
  receipt: Pick<GoodsReceipt, 'lines' | 'supplierInvoiceTotal' | 'status' | 'roundOff'>,
) {
  const { lines, supplierInvoiceTotal: printed, status } = receipt;
  const differenceFrom = (total: number) =>
    printed === null ? null : toRupees(toPaise(printed) - toPaise(total));
  const rounding = differenceFrom(billSums({ lines, roundOff: 0 }).total) ?? 0;
  const isRounded = status !== 'Posted' && isRounding(rounding);
  const sums = billSums({ lines, roundOff: isRounded ? rounding : receipt.roundOff });
  return { ...sums, difference: differenceFrom(sums.total) };
}

type TaxedLine = Pick<ReceiptLine, 'taxable' | 'cgst' | 'sgst' | 'igst' | 'cess' | 'total'>;

/**
 * The taxable value, the taxes, the rounding and the total of a bill's lines; or of the part of
 * them that went back.
 */
export function billSums({ lines, roundOff }: { lines: TaxedLine[]; roundOff: Rupees }) {
  const sumOf = (part: keyof TaxedLine) => toRupees(sumInPaise(lines.map((line) => line[part])));
  return {
    taxableTotal: sumOf('taxable'),
    cgstTotal: sumOf('cgst'),
    sgstTotal: sumOf('sgst'),
    igstTotal: sumOf('igst'),
    cessTotal: sumOf('cess'),
    roundOff,
    total: toRupees(toPaise(sumOf('total')) + toPaise(roundOff)),
  };
}
