import type { ApiClient } from '@/api/createApiClient';
import { fewAtATime } from '@/api/fewAtATime';
import { unitsFromPack } from '@/features/catalog/imports/packSizes';
import { meantProduct } from '@/features/catalog/products/meantProduct';
import {
  activePacks,
  defaultPack,
  fetchProduct,
  searchProducts,
  type Product,
} from '@/features/catalog/products/product';

import { lineValues, type BillTableLine } from './billTable';
import { blankLine, type ReceiptFormLine } from '../receiptForm/receiptLine';

interface Found {
  product: Product | null;
  /** Several products could be meant. */
  isUnclear: boolean;
}

const LONGEST_SEARCH = 80;
const MOST_CANDIDATES = 5;

/** The items of a bill as lines of the form, each with its product where that is beyond doubt. */
export async function linesFromBill(
  api: ApiClient,
  bill: readonly BillTableLine[],
): Promise<ReceiptFormLine[]> {
  const names = [...new Set(bill.map(({ name }) => name))].filter(Boolean);
  const products = await fewAtATime(names, (name) => findProduct(api, name));
  return bill.map((line) => lineFromBill(line, products[names.indexOf(line.name)]));
}

async function findProduct(api: ApiClient, name: string): Promise<Found> {
  const found = await searchProducts(api, name.slice(0, LONGEST_SEARCH), { pageSize: MOST_CANDIDATES });
  const pick = meantProduct(name, found);
  return {
    product: pick ? await fetchProduct(api, pick.id) : null,
    isUnclear: !pick && found.some(({ isActive }) => isActive !== false),
  };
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
    fromBill: product ? null : { name, hsn, pack, isUnclear: found?.isUnclear ?? false },
  };
}

/**
 * The id of the pack that a bill means, or of the usual one. Empty when the bill names a size that the product doesn't
 * have: ten strips of 15 aren't ten strips of 10.
 */
export function packIdOnBill(product: Product, printed: string | undefined): string {
  const packs = activePacks(product);
  const units = unitsFromPack(printed);
  const pack = units ? packs.find(({ unitsPerPack }) => unitsPerPack === Number(units)) : defaultPack(packs);
  return pack?.id ?? '';
}

/** How many units the pack holds that the bill names for a line; null when it doesn't tell. */
export function unitsOnBill({ packOnBill }: Pick<ReceiptFormLine, 'packOnBill'>): number | null {
  return Number(unitsFromPack(packOnBill)) || null;
}

/** The form's lines with those of a bill. What was only waiting for the bill makes way for it. */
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
