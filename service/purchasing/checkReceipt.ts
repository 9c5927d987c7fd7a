/*
 * Checks a supplier's bill as a user typed it and works out the sums of its lines. checkReceipt
 * settles the head of the bill first, because each line needs its supplier and date, then sends
 * the lines one by one through checkLine, which gets their GST from gstOf. A failed check leaves
 * through refuse, so later steps can count on what earlier ones made sure of. enterReceipt runs
 * all this before it puts a new draft into the state.
 */
import { randomUUID } from 'node:crypto';

import type { GoodsReceiptRequest, ReceiptRequestLine } from '@/features/purchasing/receipts/goodsReceipt';
import { startYearOf } from '@/features/setup/years/financialYear';
import { isIsoDate } from '@/format/dates';
import { optional } from '@/format/typed';
import { translate } from '@/i18n/translate';

import { checkAwaited } from './order';
import { hasDecimals, isCount, isRate, priceOfPacks, unitsOf } from './packsAndRates';
import type { Receipt, ReceiptLine } from './receipt';
import { isAmount, percentOf, toPaise, toRupees } from '../money/amounts';
import { ownRecord } from '../records/ownRecords';
import type { State } from '../records/state';
import { checkPart, fieldMessage, refuse } from '../server/refuse';
import type { Branch } from '../setup/branch';
import { findBatch } from '../stock/findOrAddBatch';
import type { Supplier } from '../suppliers/supplier';
import { gstOnTop } from '../tax/gstAmounts';
import { rateOn } from '../tax/gstRateRule';

const MAX_LINES = 500;
const MAX_INVOICE_NUMBER_LENGTH = 50;

/** What of a receipt the user writes: all but its life in the books. */
type Written = Omit<Receipt, 'id' | 'branchId' | 'version' | 'number' | 'status' | 'roundOff'>;

/** Checks a receipt and works out its sums; `edited` is the draft that it takes the place of. */
export function checkReceipt(
  state: State,
  branch: Branch,
  given: GoodsReceiptRequest,
  today: string,
  edited?: Receipt,
): Written {
  const supplier = ownRecord(state.suppliers, branch, given.supplierId) ?? refuse('supplier.not_found');
  // An edit can't move a draft to another supplier or branch.
  if (edited && (edited.supplierId !== supplier.id || edited.branchId !== branch.id)) {
    refuse('receipt.header_fixed');
  }
  const { supplierInvoiceDate, supplierInvoiceTotal = null, lines } = given;
  const supplierInvoiceNumber = optional(given.supplierInvoiceNumber) ?? '';
  if (!supplierInvoiceNumber || supplierInvoiceNumber.length > MAX_INVOICE_NUMBER_LENGTH) {
    const values = { invoiceNumberMaxLength: MAX_INVOICE_NUMBER_LENGTH };
    refuse('receipt.invoice_number_invalid', { field: 'supplierInvoiceNumber', values });
  }
  // ISO dates sort as text in the order of time, so a plain comparison will do. A bill dated today
  // passes.
  if (!isIsoDate(supplierInvoiceDate) || supplierInvoiceDate > today) {
    refuse('receipt.invoice_date_future', { field: 'supplierInvoiceDate' });
  }
  // The total may be left out, which is kept as null; 0 is accepted.
  if (supplierInvoiceTotal !== null && (!isAmount(supplierInvoiceTotal) || supplierInvoiceTotal < 0)) {
    refuse('receipt.invoice_total_invalid', { field: 'supplierInvoiceTotal' });
  }
  const known = findReceiptOf(state, supplier.id, supplierInvoiceNumber, supplierInvoiceDate);
  // A draft being edited may find itself here, so its own id is no duplicate. A new bill has no id
  // to compare, and any match refuses it.
  if (known && known.id !== edited?.id) {
    const entered = `Invoice ${supplierInvoiceNumber} from this supplier is already entered`;
    const detail = `${entered} ${known.number ? `as ${known.number}` : 'as a draft'}.`;
    refuse('receipt.duplicate_invoice', { field: 'supplierInvoiceNumber', detail });
  }
  const purchaseOrderId = given.purchaseOrderId ?? null;
  // A missing order counts as null on both sides. An edit must keep the order that the draft had,
  // so checkAwaited runs only when a new bill names one.
  if (edited && edited.purchaseOrderId !== purchaseOrderId) refuse('receipt.order_invalid');
  if (!edited && purchaseOrderId) checkAwaited(state, branch, supplier.id, purchaseOrderId);
  if (!Array.isArray(lines) || lines.length === 0 || lines.length > MAX_LINES) {
    refuse('receipt.lines_invalid', { values: { maxLines: MAX_LINES } });
  }
  // The path given to checkPart counts from 0 and the number in messages from 1: the first line is
  // lines[0] and number 1. The branch's present GSTIN is stored with the bill.
  return {
    supplierId: supplier.id,
    supplierInvoiceNumber,
    supplierInvoiceDate,
    supplierInvoiceTotal,
    receivingLocationId: receivingPlace(state, branch, given.receivingLocationId),
    purchaseOrderId,
    notes: optional(given.notes),
    isInterState: isFromAnotherState(supplier, branch),
    branchGstin: branch.gstin,
    lines: lines.map((line, index) =>
      checkPart(`lines[${index}]`, () =>
        checkLine(state, branch, line, { date: supplierInvoiceDate, today, supplier, number: index + 1 }),
      ),
    ),
  };
}

/** The same bill entered before. Suppliers count from 1 again each April. */
export function findReceiptOf(
  { receipts }: State,
  supplierId: string,
  invoiceNumber: string,
  date: string,
): Receipt | undefined {
  // Spaces and case don't make another bill: "inv 12/a" and "INV12/A" are both compared as
  // "INV12/A".
  const plain = (text: string) => text.replace(/\s/g, '').toUpperCase();
  // A discarded receipt doesn't block its number, so the same bill can be entered again. Number 7
  // of 31 March 2026 and number 7 of 1 April 2026 fall into two financial years and count as two
  // bills.
  return receipts
    .where({ supplierId })
    .find(
      ({ status, supplierInvoiceNumber, supplierInvoiceDate }) =>
        status !== 'Discarded' &&
        plain(supplierInvoiceNumber) === plain(invoiceNumber) &&
        startYearOf(supplierInvoiceDate) === startYearOf(date),
    );
}

/**
 * A supplier whose state isn't known is treated as being in the branch's own state.
 */
function isFromAnotherState({ stateCode }: Supplier, branch: Branch): boolean {
  return stateCode !== null && stateCode !== branch.stateCode;
}

/**
 * A chosen place that is inactive or of another branch is refused, not replaced by the usual one.
 * The usual one is looked for only when nothing was chosen.
 */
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

interface LineSetting {
  /** Of the bill. */
  date: string;
  /**
   * Expiry is measured against this day, while the GST rate goes by the date of the bill.
   */
  today: string;
  supplier: Supplier;
  /** Counted from 1. */
  number: number;
}

/** Checks one line and works out its sums. */
export function checkLine(
  state: State,
  branch: Branch,
  given: ReceiptRequestLine,
  setting: LineSetting,
): ReceiptLine {
  const { number } = setting;
  const { productId, packId, expiryDate, mrp, quantity, freeQuantity, ratePerPack, discount } = given;
  const values = { n: number, number };
  const product =
    ownRecord(state.products, branch, productId) ??
    refuse('receipt.product_not_found', { field: 'productId', values });
  const pack =
    product.packs.find(({ id, isActive }) => id === packId && isActive) ??
    refuse('receipt.pack_invalid', {
      field: 'packId',
      detail: `Line ${number}: choose one of ${product.name}'s packs.`,
    });
  // The MRP is taken to be that of the pack bought, so a request that names a pack for it must
  // name the same one.
  if (given.mrpPackId && given.mrpPackId !== packId) refuse('receipt.mrp_pack_invalid', { values });
  if (!isAmount(mrp) || mrp <= 0) refuse('receipt.mrp_invalid', { field: 'mrp', values });
  // The sum asks only that something came, whether paid or free.
  if (!isCount(quantity) || !isCount(freeQuantity) || quantity + freeQuantity <= 0) {
    refuse('receipt.quantity_invalid', { field: 'quantity', values });
  }
  if (!isRate(ratePerPack)) refuse('receipt.rate_invalid', { field: 'ratePerPack', values });
  if (!isAmount(discount) || discount < 0) refuse('receipt.discount_invalid', { field: 'discount', values });
  // In paise, and for the paid packs only: 5 packs at ₹10 with 2 free make 5000.
  const gross = priceOfPacks(quantity, ratePerPack);
  // A discount as large as the whole line is allowed and leaves a taxable value of 0.
  if (toPaise(discount) > gross) {
    refuse('purchase_calculation.discount_exceeds_line', {
      field: 'discount',
      values: { gross: toRupees(gross) },
    });
  }
  const sellPrice = given.sellPrice ?? null;
  // The selling price may equal the MRP but not exceed it; null means that none was given.
  if (sellPrice !== null && (!isAmount(sellPrice) || sellPrice <= 0 || sellPrice > mrp)) {
    const detail = translate('en', 'purchasing.receiptForm.needSell');
    refuse('validation_failed', { field: 'sellPrice', detail });
  }
  const batchNumber = optional(given.batchNumber) ?? '';
  if (!isIsoDate(expiryDate)) {
    refuse('validation_failed', { field: 'expiryDate', detail: fieldMessage('enterTheExpiryAsOnThe') });
  }
  findBatch(state, product, { batchNumber, expiryDate, packId, mrp });
  // A batch that expires today is still accepted.
  if (expiryDate < setting.today) {
    const detail = fieldMessage('batchHasAlreadyExpired', { number, batchNumber });
    refuse('receipt.batch_expired', { field: 'expiryDate', detail });
  }

  const gst = gstOf(state, given, product, setting);
  // Tax is worked out after the discount: 5000 paise less a discount of ₹5 leave 4500.
  const taxable = gross - toPaise(discount);
  const { cgst, sgst, igst } = gstOnTop(
    taxable,
    gst.ratePercent,
    isFromAnotherState(setting.supplier, branch),
  );
  // Cess is taken on the same taxable value, not on the value with GST added.
  const cess = percentOf(taxable, gst.cessPercent);
  // The sums were added up in paise and become rupees only here. baseUnits includes the free
  // packs, which the sums leave out. No batch or location is tied to the line yet.
  return {
    productId,
    packId,
    batchNumber,
    expiryDate,
    mrp,
    sellPrice,
    quantity,
    freeQuantity,
    ratePerPack,
    discount,
    ...gst,
    taxable: toRupees(taxable),
    cgst: toRupees(cgst),
    sgst: toRupees(sgst),
    igst: toRupees(igst),
    cess: toRupees(cess),
    total: toRupees(taxable + cgst + sgst + igst + cess),
    baseUnits: unitsOf(quantity + freeQuantity, pack.unitsPerPack),
    returnedUnits: 0,
    locationId: null,
    batchId: null,
  };
}

/**
 * As the supplier charged it or, where the line leaves that open, as the tax master has it: then without a GSTIN there
 * is none.
 */
function gstOf(
  state: State,
  { treatment, ratePercent, cessPercent }: ReceiptRequestLine,
  { organizationId, hsnCode, name }: { organizationId: string; hsnCode: string | null; name: string },
  { date, supplier, number }: LineSetting,
): Pick<ReceiptLine, 'treatment' | 'ratePercent' | 'cessPercent'> {
  const rule = rateOn(state, organizationId, hsnCode ?? '', date)?.rule;
  // Without a GSTIN the rate is 0, which doesn't go with the treatment Taxable. A product that the
  // tax master has as Taxable at 12% is therefore entered as NilRated at 0%, while an untaxed
  // treatment is kept as it is.
  if (!treatment && !supplier.gstin) {
    const untaxed = rule && rule.treatment !== 'Taxable' ? rule.treatment : 'NilRated';
    return { treatment: untaxed, ratePercent: 0, cessPercent: 0 };
  }
  // With a GSTIN nothing can be assumed: if the tax master has no rule for the date, the user has
  // to give the rate.
  if (!treatment) {
    if (!rule) {
      refuse('receipt.gst_required', { field: 'ratePercent', values: { n: number, productName: name } });
    }
    return { treatment: rule.treatment, ratePercent: rule.ratePercent, cessPercent: rule.cessPercent };
  }
  const isTaxable = treatment === 'Taxable';
  const rate = ratePercent ?? 0;
  // Treatment and rate must agree: Taxable at 0% is refused, and so is an untaxed treatment at 5%.
  // A missing rate counts as 0, so Taxable needs one.
  if (!hasDecimals(rate, 2) || rate > 100 || isTaxable !== rate > 0) {
    refuse('receipt.gst_invalid', { field: 'ratePercent', values: { number } });
  }
  // The line's own cess goes first, even when it is 0; the tax master's is used only where the
  // line has none.
  return {
    treatment,
    ratePercent: rate,
    cessPercent: isTaxable ? (cessPercent ?? rule?.cessPercent ?? 0) : 0,
  };
}

/** The first line, counted from 1, with GST that its supplier may not charge: such a bill can't be posted. */
export function gstWithoutGstin(
  { suppliers }: State,
  { supplierId, lines }: Receipt,
): { number: number; supplierName: string } | undefined {
  // gstOf accepts a rate given with its treatment even if the supplier has no GSTIN, so a draft
  // can hold such lines.
  const supplier = suppliers.get(supplierId);
  // findIndex gives -1 when no line has GST, which becomes 0 and fails the test below. Rates of 0,
  // 0 and 12 give 3.
  const number = lines.findIndex(({ ratePercent }) => ratePercent > 0) + 1;
  return supplier && !supplier.gstin && number > 0 ? { number, supplierName: supplier.name } : undefined;
}

/** Enters a supplier's bill as a draft. */
export function enterReceipt(
  state: State,
  branch: Branch,
  given: GoodsReceiptRequest,
  today: string,
): Receipt {
  const written = checkReceipt(state, branch, given, today);
  const supplier = state.suppliers.get(written.supplierId);
  // Asked only for new bills: checkReceipt doesn't look at it, so a draft can still be checked
  // after its supplier became inactive.
  if (!supplier?.isActive) refuse('receipt.supplier_inactive', { values: { supplierName: supplier?.name } });
  const draft = { id: randomUUID(), branchId: branch.id, version: 1, number: null, status: 'Draft' as const };
  return state.receipts.put({ ...draft, roundOff: 0, ...written });
}
