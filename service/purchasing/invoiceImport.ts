/*
 * Turns the CSV of a supplier's bill into the lines of a goods receipt and, unless it is a dry
 * run, enters them as a draft. For each row it finds a product and pack, reads the cells into a
 * request line and has that line checked. Faults of all rows gather in one shared array, which the
 * row readers fill themselves, so a row counts as faulty when the array has grown meanwhile.
 * Warnings are kept apart and stop nothing. Only a bill without faults gets as far as the checks
 * of the receipt as a whole.
 */
import type { ImportProblem } from '@/devices/imports/importProblem';
import { boxAndStrip } from '@/features/catalog/imports/packSizes';
import { isNameOf, medicineIn } from '@/features/catalog/products/medicineName';
import { activePacks, type ProductPack } from '@/features/catalog/products/pack';
import type {
  InvoiceColumn,
  ReceiptImportLine,
  ReceiptImportRequest,
  ReceiptImportResult,
} from '@/features/purchasing/invoiceImport/supplierInvoice';
import type { ReceiptRequestLine } from '@/features/purchasing/receipts/goodsReceipt';
import { todayIst } from '@/format/dates';
import { expiryToIsoDate, formatExpiry } from '@/format/expiry';
import { parseDecimal } from '@/format/typed';

import { checkReceipt, enterReceipt, isFromAnotherState, receiptsOf } from './goodsReceipt';
import { checkLine, type ReceiptLine } from './receiptLine';
import { barcodeOn, productWithBarcode } from '../catalog/barcode';
import { packsLike, writtenPackSize } from '../catalog/importUnits';
import { defaultPackOf } from '../catalog/pack';
import type { Product } from '../catalog/product';
import { importRows, listedDate, monthNamed, type ImportRow } from '../imports/importRows';
import { percentOf, toPaise, toRupees } from '../money/amounts';
import { ownRecord } from '../records/records';
import type { State } from '../records/state';
import { fieldMessage, refuse, warn } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import type { Supplier } from '../suppliers/supplier';
import { gstPercentOn } from '../tax/gstRateRule';

type Row = ImportRow<InvoiceColumn>;

interface Match {
  matchedBy: 'barcode' | 'name';
  product: Product;
  /**
   * Not necessarily the pack that bears the barcode: the code may find the product while the pack
   * cell picks another of its packs.
   */
  pack: ProductPack;
}

/** Which column of the file gave a field of the receipt's line. */
const COLUMNS_OF_FIELDS: Partial<Record<string, InvoiceColumn>> = {
  packId: 'pack',
  batchNumber: 'batch',
  expiryDate: 'expiry',
  quantity: 'quantity',
  freeQuantity: 'free_quantity',
  ratePerPack: 'rate',
  mrp: 'mrp',
  discount: 'discount_percent',
};

/** Makes a draft of an invoice that came as a file; a check only says what it would hold. */
export function importInvoice(
  { state, now }: Service,
  branch: Branch,
  request: ReceiptImportRequest & { dryRun: boolean },
): ReceiptImportResult {
  const { supplierInvoiceNumber, invoiceDate, supplierInvoiceTotal } = request;
  const supplier = ownRecord(state.suppliers, branch, request.supplierId) ?? refuse('supplier.not_found');
  const bill = { supplierId: supplier.id, supplierInvoiceNumber, supplierInvoiceDate: invoiceDate };
  // Looked up before the file is read, so a bill that is already known is answered with its
  // receipt, on a dry run too and whatever the file holds.
  const [known] = receiptsOf(state, bill);
  const nothing = { created: false, receiptId: null, alreadyImported: false, errors: [], lines: [] };
  if (known) return { ...nothing, receiptId: known.id, alreadyImported: true };

  const today = todayIst(now());
  const { lines, ...said } = readItems(state, branch, request, { supplier, today });
  const answer = { ...nothing, ...said, lines: lines.map(({ shown }) => shown) };
  // One fault anywhere keeps the whole bill from being entered, though the good lines are still
  // shown. A file without items ends here too.
  if (said.errors.length > 0 || lines.length === 0) return answer;

  const receipt = {
    branchId: branch.id,
    supplierId: supplier.id,
    supplierInvoiceNumber,
    supplierInvoiceDate: invoiceDate,
    receivingLocationId: null,
    supplierInvoiceTotal,
    notes: null,
    lines: lines.map(({ given }) => given),
    purchaseOrderId: null,
  };
  // The result is dropped: the call is there for what it refuses, so a dry run can also end in a
  // refusal of the invoice itself.
  if (request.dryRun) {
    checkReceipt(state, branch, receipt, today);
    return answer;
  }
  return { ...answer, created: true, receiptId: enterReceipt(state, branch, receipt, today).id };
}

/** The items of the file as lines of a receipt. It goes on after a fault to find them all. */
function readItems(
  state: State,
  branch: Branch,
  { csv, invoiceDate: date }: ReceiptImportRequest,
  { supplier, today }: { supplier: Supplier; today: string },
) {
  const errors: ImportProblem[] = [];
  const warnings: ImportProblem[] = [];
  const setting = { date, today, supplier, isInterState: isFromAnotherState(supplier, branch) };
  const lines = importRows<InvoiceColumn>(csv, errors).flatMap((row, index) => {
    // A longer array after the lookup means that this row has a fault, and it is then left out of
    // the lines.
    const faults = errors.length;
    const match = findProduct(state, branch, row);
    const given = lineOf(row, match);
    if (!match || errors.length > faults) return [];
    const { product } = match;
    // A supplier without a GSTIN counts with 0, whatever the product's rate. Otherwise the rate is
    // that of the invoice's date, and undefined means there is none.
    const ours = supplier.gstin ? gstPercentOn(state, product.organizationId, product.hsnCode, date) : 0;
    // A refusal inside this callback becomes a fault of the row, under the column that its field
    // came from. Outside, it would end the import at the first bad row.
    const line = row.check(COLUMNS_OF_FIELDS, () => {
      if (ours === undefined)
        refuse('receipt.gst_required', {
          detail: fieldMessage('hasNoVerifiedGstRate', { product: product.name }),
        });
      // Lines are counted from 1 without the header, whereas `row.line` is the line in the file:
      // the first item is 1 here and 2 in the answer.
      return checkLine(state, branch, given, { ...setting, number: index + 1 });
    });
    if (!line) return [];
    if (isOddDay(row.text('expiry'), line.expiryDate)) {
      const warning = warn('import.expiry_day', { taken: formatExpiry(line.expiryDate) });
      warnings.push({ line: row.line, column: 'expiry', ...warning });
    }
    // The printed rate is only compared. With 12 printed and 5 in the tax master the line keeps 5
    // and a warning is added.
    const printed = gstPercentIn(row.text('gst_percent'));
    if (printed !== null && printed !== ours) {
      const warning = supplier.gstin
        ? warn('import.gst_differs', { printed, ours })
        : warn('import.gst_unregistered', { printed, supplierName: supplier.name });
      warnings.push({ line: row.line, column: 'gst_percent', ...warning });
    }
    return [{ given, shown: shownLine(row, match, line) }];
  });
  return { lines, warnings, errors };
}

/** By barcode, else by the name of the product and its pack. */
function findProduct(state: State, branch: Branch, row: Row): Match | undefined {
  const code = row.text('barcode');
  const scanned = code ? productWithBarcode(state, branch, code) : undefined;
  const packId = scanned && barcodeOn(scanned, code)?.packId;
  // A code on a deactivated pack doesn't count as a match; the search then goes on by name.
  const scannedPack = scanned?.packs.find(({ id, isActive }) => id === packId && isActive);
  if (scanned?.isActive && scannedPack) {
    // From here the name on the row no longer matters: a pack cell that doesn't fit is a fault,
    // not a reason to search by name.
    const pack = row.read('pack', (text) => packSold(scanned, scannedPack, text));
    return pack && { matchedBy: 'barcode', product: scanned, pack };
  }

  const name = row.text('product_name');
  // The fault goes to the name, or to the barcode when that is all the row has.
  const product = row.read(name || !code ? 'product_name' : 'barcode', (text) => {
    const all = state.products.under(namesOf, nameOf(branch, name));
    const namesakes = all.filter(({ isActive }) => isActive);
    if (namesakes.length > 1) {
      refuse('duplicate', {
        detail: fieldMessage('youHaveProductsCalled', { products: namesakes.length, name }),
      });
    }
    const deactivated = all[0] ?? scanned;
    // This comes before the looser search, so that a deactivated product of exactly this name
    // isn't passed over for a similar one.
    if (!namesakes[0] && deactivated) {
      refuse('product.inactive', { values: { name: deactivated.name } });
    }
    return (
      namesakes[0] ??
      writtenOtherwise(state, branch, name) ??
      refuse('product.not_found', text ? { detail: fieldMessage('isnTInYourProducts', { item: text }) } : {})
    );
  });
  const pack = product && row.read('pack', (text) => packOf(product, text, isUnclear(product, text)));
  return product && pack && { matchedBy: 'name', product, pack };
}

/** The only product with this name in another way of writing: "PAN-40 MG TAB" for "TAB PAN 40". */
function writtenOtherwise({ products }: State, owner: Branch, name: string): Product | undefined {
  const family = products.under(familyOf, nameOf(owner, medicineIn(name)));
  // Two active products that fit give undefined instead of the first one, and the caller then
  // reports that the product wasn't found.
  const [known, another] = family.filter((product) => product.isActive && isNameOf(name, product));
  return another ? undefined : known;
}

/**
 * Key for the index of products; a lookup has to build its key with the same functions, or it
 * finds nothing.
 */
const familyOf = (product: Product) => [nameOf(product, medicineIn(product.name))];

const namesOf = (product: Product) => [nameOf(product, product.name)];

function nameOf({ organizationId }: Pick<Product, 'organizationId'>, name: string): string {
  // With the organization in front, the same name in another business isn't found. Lower case
  // makes names match however they are capitalized.
  return `${organizationId} ${name.toLowerCase()}`;
}

/** Whether a pack is written as "10X10", which suppliers do for a box and for its strips. */
function isUnclear(product: Product, name: string): boolean {
  const packs = activePacks(product);
  const isNamed = packs.some((pack) => pack.name.toLowerCase() === name.toLowerCase());
  // With a single active pack nothing can be mixed up, and a pack that is itself called "10X10" is
  // clear as well.
  return packs.length > 1 && !isNamed && boxAndStrip(name) !== null;
}

/** The pack with the barcode, unless the invoice names one of another size: a box may bear the code of its strips. */
function packSold(product: Product, scanned: ProductPack, name: string): ProductPack {
  // A pack that the cell identifies tells the size first, else the text itself. "as usual" gives
  // neither, so the scanned pack stands.
  const size = packNamed(product, name)?.unitsPerPack ?? writtenPackSize(name, product.baseUnit);
  const isSame = size === undefined || size === scanned.unitsPerPack;
  // Box or strip is only in question when the sizes differ; where they agree, the barcode has
  // settled it.
  return isSame ? scanned : packOf(product, name, isUnclear(product, name));
}

/** The pack of this name, or the only one of the size that the name tells: "10's" is a strip of 10. */
function packNamed(product: Product, name: string): ProductPack | undefined {
  const named = activePacks(product).find((pack) => pack.name.toLowerCase() === name.toLowerCase());
  const alike = packsLike(product, name, writtenPackSize(name, product.baseUnit));
  // Several packs of the same size give undefined, so that packOf refuses instead of picking one.
  return named ?? (alike.length === 1 ? alike[0] : undefined);
}

function packOf(product: Product, name: string, mayBeOther = false): ProductPack {
  // An empty cell means the default pack.
  const pack = name ? packNamed(product, name) : defaultPackOf(product);
  const names = activePacks(product)
    .map((known) => known.name)
    .join(', ');
  const values = { product: product.name, packs: names, pack: name };
  // `mayBeOther` refuses even a pack that was found, since the supplier may have counted the other
  // one and the quantity would be wrong.
  if (pack && !mayBeOther) return pack;
  const detail = fieldMessage(mayBeOther ? 'mayBeBoxOrStrip' : 'comesAsNotAs', values);
  return refuse('receipt.pack_invalid', { detail });
}

function lineOf(row: Row, match: Match | undefined): ReceiptRequestLine {
  const quantity = numberIn(row.text('quantity')) ?? 0;
  // An empty rate must not turn into 0, which is a meaningful rate: lastPurchases takes it for
  // goods that came free.
  const ratePerPack = numberIn(row.text('rate')) ?? NaN;
  const percent = numberIn(row.text('discount_percent').replace('%', '')) ?? 0;
  return {
    productId: match?.product.id ?? '',
    packId: match?.pack.id ?? '',
    batchNumber: row.text('batch').replace(/\s/g, ''),
    expiryDate: expiryIn(row.text('expiry')) ?? '',
    mrp: numberIn(row.text('mrp')) ?? 0,
    mrpPackId: null,
    sellPrice: null,
    quantity,
    freeQuantity: numberIn(row.text('free_quantity')) ?? 0,
    ratePerPack,
    discount: toRupees(percentOf(toPaise(quantity * ratePerPack), percent)),
    treatment: null,
    ratePercent: null,
    cessPercent: null,
  };
}

/** "1,250.50" as 1250.5; null for an empty cell. */
function numberIn(cell: string): number | null {
  // Commas count as grouping wherever they stand, so "1,25,000" is 125000.
  return parseDecimal(cell.replace(/[,₹\s]/g, ''));
}

/** "12%", or "6+6" where CGST and SGST are told apart; null when it says nothing that could be compared. */
function gstPercentIn(cell: string): number | null {
  const parts = cell.replace(/%/g, '').split('+').map(numberIn);
  // NaN for one unreadable part spoils the sum, so "6+" gives null and not half a rate; "2.5% +
  // 2.5%" gives 5.
  const percent = parts.reduce<number>((sum, part) => sum + (part ?? NaN), 0);
  return Number.isNaN(percent) ? null : percent;
}

/** The end of the month in "12/28", "12-2028", "Dec-28" or a whole date, which spreadsheets like to make of a month. */
function expiryIn(cell: string): string | null {
  // A whole date is tried first and loses its day: "01/12/2028" and "2028-12-31" both become
  // 12/2028.
  const [year, month] = listedDate(cell)?.split('-') ?? [];
  if (month) return expiryToIsoDate(`${month}/${year}`);
  // Letters or digits, separators and the year can't stand in for one another, and both ends are
  // anchored, so a cell full of blanks fails quickly.
  const [, first = '', last = ''] = /^([a-z]{3,}|\d{1,2})[\s/.-]+(\d{4}|\d{2})$/i.exec(cell) ?? [];
  return expiryToIsoDate(`${monthNamed(first) || first}/${last}`);
}

/** A whole date that is neither the first nor the last of its month: a spreadsheet may have made it of "Dec-28". */
function isOddDay(cell: string, expiryDate: string): boolean {
  const date = listedDate(cell);
  // `expiryDate` is already the end of its month, so comparing with it needs no count of days.
  // 2026-12-28 is odd, 2028-12-01 and 2028-12-31 are not.
  return date !== null && !date.endsWith('-01') && date !== expiryDate;
}

function shownLine(
  { line }: Row,
  { matchedBy, product, pack }: Match,
  checked: ReceiptLine,
): ReceiptImportLine {
  // Taken from the checked line and not from the cells, so the answer shows the values as the
  // check left them.
  const { batchNumber, expiryDate, quantity, freeQuantity, ratePerPack, ratePercent } = checked;
  return {
    line,
    matchedBy,
    productName: product.name,
    packName: pack.name,
    batchNumber,
    expiryDate,
    quantity,
    freeQuantity,
    ratePerPack,
    ratePercent,
  };
}
