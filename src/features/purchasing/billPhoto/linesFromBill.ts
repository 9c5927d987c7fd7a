import type { ApiClient } from '@/api/createApiClient';
import { fewAtATime } from '@/api/fewAtATime';
import { readTable } from '@/devices/imports/csvTable';
import { boxAndStrip, unitsFromPack } from '@/features/catalog/imports/packSizes';
import { comesInStrips } from '@/features/catalog/products/baseUnits';
import { confidentPick } from '@/features/catalog/products/confidentPick';
import { isLike, isNameOf, medicineIn } from '@/features/catalog/products/medicineName';
import { activePacks, defaultPack } from '@/features/catalog/products/pack';
import { fetchProduct, searchProducts, type Product } from '@/features/catalog/products/product';

import { blankLine, printedGst, type ReceiptFormLine } from '../receiptForm/receiptLine';

/** The columns of a bill's table as the server names them. */
const HEADERS = {
  name: 'product',
  pack: 'pack',
  hsn: 'hsn',
  batch: 'batch',
  expiry: 'expiry',
  quantity: 'qty',
  free: 'free',
  mrp: 'mrp',
  rate: 'rate',
  discount: 'disc%',
  gst: 'gst%',
};

/** One item as it is printed on a bill; what isn't there is empty. */
type BillTableLine = Record<keyof typeof HEADERS, string>;

/** The items of a bill; none when its table can't be read. */
export function billLines(csv: string | null | undefined): BillTableLine[] {
  const table = readTable(csv ?? '', '');
  if ('error' in table) return [];
  const headers = table.headers.map((header) => header.toLowerCase());
  const columns = Object.entries(HEADERS).map(([name, header]) => [name, headers.indexOf(header)] as const);
  return table.rows.map(
    ({ fields }) =>
      Object.fromEntries(columns.map(([name, at]) => [name, (fields[at] ?? '').trim()])) as BillTableLine,
  );
}

interface Found {
  product: Product | null;
  /** What finds those that could be meant, also where the search has failed; empty for a new medicine. */
  search: string;
}

const LONGEST_SEARCH = 80;
const MOST_CANDIDATES = 5;
/** All strengths and kinds of one medicine. */
const LARGEST_FAMILY = 30;

/** The items of a bill as lines of the form, each with its product where that is beyond doubt. */
export async function linesFromBill(
  api: ApiClient,
  bill: readonly BillTableLine[],
): Promise<ReceiptFormLine[]> {
  const titleOf = ({ name, pack }: BillTableLine) => `${name}\n${pack}`;
  const items = [...new Map(bill.map((line) => [titleOf(line), line])).values()].filter(({ name }) => name);
  const found = await fewAtATime(items, (item) => findProduct(api, item));
  const byTitle = new Map(items.map((item, at) => [titleOf(item), found[at]]));
  return bill.map((line) => lineFromBill(line, byTitle.get(titleOf(line))));
}

async function findProduct(api: ApiClient, { name, pack }: BillTableLine): Promise<Found> {
  const search = name.slice(0, LONGEST_SEARCH);
  const found = await searchProducts(api, search, { pageSize: MOST_CANDIDATES }).catch(() => null);
  if (!found) return { product: null, search };
  const pick = confidentPick(name, found);
  // The pack tells whether "CREMAFFIN SYP" is that of 225 ml, and that "LIV 52" of 100 ml is no tablet.
  const isOther = comesInStrips(pick?.baseUnit) && /\d\s*(?:ml|gm?)\b/i.test(pack);
  if (pick && !isOther && [name, `${name} ${pack}`].some((printed) => isNameOf(printed, pick))) {
    return { product: await fetchProduct(api, pick.id), search: '' };
  }
  if (found.some((product) => isLike(name, product))) return { product: null, search };

  const medicine = medicineIn(name);
  const family = medicine
    ? await searchProducts(api, medicine, { pageSize: LARGEST_FAMILY, byEar: true }).catch(() => null)
    : [];
  const isNew = family?.every((product) => !isLike(name, product));
  return { product: null, search: isNew ? '' : medicine };
}

function lineFromBill(line: BillTableLine, found: Found | undefined): ReceiptFormLine {
  const { name, hsn, pack } = line;
  const product = found?.product ?? null;
  return {
    ...blankLine(),
    ...lineValues(line),
    product,
    packId: product ? packIdOnBill(product, pack) : '',
    packOnBill: pack,
    fromBill: product ? null : { name, hsn, pack, isNew: !found?.search, search: found?.search ?? '' },
  };
}

type LineValues = Pick<
  ReceiptFormLine,
  'batchNumber' | 'expiry' | 'quantity' | 'free' | 'mrp' | 'rate' | 'discount'
> &
  Partial<ReturnType<typeof printedGst>>;

/** The texts of a bill's item as the receipt form has them: its discount in rupees, not in percent. */
export function lineValues(line: BillTableLine): LineValues {
  const [quantity, rate, gst] = [line.quantity, line.rate, line.gst].map(plainNumber);
  const percent = Number(plainNumber(line.discount));
  const discount =
    quantity && rate && percent > 0
      ? (Math.round(Number(quantity) * Number(rate) * percent) / 100).toFixed(2)
      : '';
  return {
    batchNumber: line.batch.replace(/\s/g, '').toUpperCase(),
    expiry: expiryText(line.expiry),
    quantity: quantity ?? '',
    free: Number(plainNumber(line.free)) > 0 ? plainNumber(line.free) : '',
    mrp: plainNumber(line.mrp),
    rate: rate ?? '',
    discount,
    ...(gst && printedGst(Number(gst))),
  };
}

/** "₹1,250.50" as "1250.5", "5%" as "5"; empty for what is no number. */
function plainNumber(text: string): string {
  const digits = text.replace(/[₹,%\s]/g, '');
  const value = digits ? Number(digits) : NaN;
  return Number.isFinite(value) ? String(value) : '';
}

const MONTH_AND_YEAR = /^(0?[1-9]|1[0-2])\s*[/.-]\s*(\d{4}|\d{2})$/;

/** An expiry as the form writes it, "03/2026"; one that can't be read stays as it is printed. */
export function expiryText(text: string | null | undefined): string {
  const printed = (text ?? '').trim();
  const [, month, year] = MONTH_AND_YEAR.exec(printed) ?? [];
  return month && year ? `${month.padStart(2, '0')}/${year.padStart(4, '20')}` : printed;
}

/**
 * The id of the pack that a bill means, or of the usual one. Empty when the bill names a size that the product doesn't
 * have, since ten strips of 15 aren't ten strips of 10, or when it may mean one of several.
 */
export function packIdOnBill(product: Product, printed: string | undefined): string {
  const packs = activePacks(product);
  if (packs.length > 1 && boxAndStrip(printed)) return '';
  const units = unitsFromPack(printed);
  const pack = units ? packs.find(({ unitsPerPack }) => unitsPerPack === Number(units)) : defaultPack(packs);
  return pack?.id ?? '';
}

/** How many units the pack holds that the bill names for a line; null when it doesn't tell. */
export function unitsOnBill({ packOnBill }: Pick<ReceiptFormLine, 'packOnBill'>): number | null {
  return Number(unitsFromPack(packOnBill)) || null;
}

const VALUES = {
  packName: 'packId',
  batch: 'batchNumber',
  expiry: 'expiry',
  quantity: 'quantity',
  mrp: 'mrp',
  rate: 'rate',
} as const satisfies Record<string, keyof ReceiptFormLine>;

type BillValue = keyof typeof VALUES;

/** All that a photographed bill didn't tell of a line, by the names of their texts. */
export function missingValues(line: ReceiptFormLine): BillValue[] {
  return (Object.keys(VALUES) as BillValue[]).filter((name) => !line[VALUES[name]]);
}

/**
 * Adds the lines of a bill to those of the form. Empty lines make room for them, and so do lines of an order
 * whose products are on the bill.
 */
export function withBill(
  lines: readonly ReceiptFormLine[],
  fromBill: readonly ReceiptFormLine[],
): readonly ReceiptFormLine[] {
  const billed = new Set(fromBill.map(({ product }) => product?.id));
  const isBlank = ({ product, fromBill: medicine, batchNumber, quantity }: ReceiptFormLine) =>
    !product && !medicine && !batchNumber.trim() && !quantity.trim();
  const isOrderedOnly = ({ product, batchNumber, mrp, rate }: ReceiptFormLine) =>
    product && billed.has(product.id) && !batchNumber.trim() && !mrp.trim() && !rate.trim();
  const all = [...lines.filter((line) => !isBlank(line) && !isOrderedOnly(line)), ...fromBill];
  return all.length > 0 ? all : lines;
}
