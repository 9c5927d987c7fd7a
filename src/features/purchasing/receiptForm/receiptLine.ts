import type { FormLine, LineKind, LineProblems } from '@/components/forms/useFormLines';
import type { Product } from '@/features/catalog/products/product';
import type { GstTreatment } from '@/features/setup/taxMaster/gstRateRule';
import { parseExpiry } from '@/format/expiry';
import { decimalText, parseDecimal } from '@/format/typed';
import { message } from '@/i18n/message';
import { newId } from '@/platform/newId';

import type { PurchaseOrderLine } from '../orders/purchaseOrder';
import type { GoodsReceiptLine, ReceiptRequestLine } from '../receipts/goodsReceipt';

/** One batch of one product on the bill, as typed. Money is per pack unless it says otherwise. */
export interface ReceiptFormLine extends FormLine {
  product: Product | null;
  /** Empty while there is none. */
  packId: string;
  batchNumber: string;
  expiry: string;
  /** Packs billed. */
  quantity: string;
  free: string;
  mrp: string;
  /** Typed by hand; while it is empty, the form's "% off MRP" fills it. */
  sell: string;
  /** Before GST. */
  rate: string;
  /** On the whole line, in rupees. */
  discount: string;
  /** Whether GST comes from the tax master or from the bill. */
  gstMode: 'master' | 'invoice';
  treatment: GstTreatment;
  ratePercent: string;
  /** What a photographed bill calls a medicine for which no product was found. */
  fromBill: BilledMedicine | null;
  /** As a photographed bill prints it; empty when it doesn't, or where the line was typed. */
  packOnBill: string;
}

export const LINE_KIND: LineKind<ReceiptFormLine> = {
  typed: ['batchNumber', 'expiry', 'quantity', 'free', 'mrp', 'sell', 'rate', 'discount', 'ratePercent'],
  // Whoever corrects a batch number leaves the MRP as it is.
  namesOf: ({ product, batchNumber, mrp }) =>
    [batchNumber.trim().toUpperCase(), mrp].map((text) => `${product?.id} ${text}`),
};

interface BilledMedicine {
  name: string;
  hsn: string;
  pack: string;
  /** It is none of our products; else somebody has to choose or say so. */
  isNew: boolean;
  /** What finds the products of ours that are like it; empty when there are none. */
  search: string;
}

/**
 * The most lines that begin unfolded. A line has a dozen fields, and with sixty open lines every digit would
 * wait for all of them.
 */
export const MOST_OPEN_LINES = 8;

export function blankLine(): ReceiptFormLine {
  return {
    key: newId(),
    product: null,
    packId: '',
    batchNumber: '',
    expiry: '',
    quantity: '',
    free: '',
    mrp: '',
    sell: '',
    rate: '',
    discount: '',
    gstMode: 'master',
    treatment: 'Taxable',
    ratePercent: '',
    fromBill: null,
    packOnBill: '',
  };
}

/** The GST of a line as the bill prints it. Goods charged at 0% are nil-rated, not taxable without a rate. */
export function printedGst(
  ratePercent: number,
  treatment: GstTreatment = 'Taxable',
): Pick<ReceiptFormLine, 'gstMode' | 'treatment' | 'ratePercent'> {
  return {
    gstMode: 'invoice',
    treatment: treatment === 'Taxable' && ratePercent === 0 ? 'NilRated' : treatment,
    ratePercent: decimalText(ratePercent),
  };
}

/** The form's line for a line of a draft that is edited. */
export function lineOf(line: GoodsReceiptLine, product: Product | undefined): ReceiptFormLine {
  const [, year, month] = /^(\d{4})-(\d{2})/.exec(line.expiryDate) ?? [];
  return {
    key: newId(),
    product: product ?? null,
    packId: line.packId,
    batchNumber: line.batchNumber,
    expiry: year ? `${month}/${year}` : '',
    quantity: decimalText(line.quantity),
    free: decimalText(line.freeQuantity || null),
    mrp: decimalText(line.mrp),
    sell: decimalText(line.sellPrice),
    rate: decimalText(line.ratePerPack),
    discount: decimalText(line.discount || null),
    ...printedGst(line.ratePercent, line.treatment),
    fromBill: null,
    packOnBill: '',
  };
}

/** The form's line for ordered goods, with as many packs as are still missing. */
export function orderedLine(
  { packId, outstandingUnits, unitsPerPack }: PurchaseOrderLine,
  product: Product | undefined,
): ReceiptFormLine {
  const packs = Math.ceil(Number(((outstandingUnits / unitsPerPack) * 1000).toFixed(6))) / 1000;
  return { ...blankLine(), product: product ?? null, packId, quantity: decimalText(packs) };
}

/** The value of a line before GST; null while it is unknown. */
export function lineValue({
  product,
  quantity,
  rate,
  discount,
}: Pick<ReceiptFormLine, 'product' | 'quantity' | 'rate' | 'discount'>): number | null {
  const price = parseDecimal(rate);
  if (!product || price === null) return null;
  const value = (parseDecimal(quantity) ?? 0) * price - (parseDecimal(discount) ?? 0);
  return Number.isNaN(value) ? null : Math.max(0, value);
}

/** The settings of the form from which the sell prices of all lines follow. */
export interface SellSetting {
  sellOn: boolean;
  /** Percent, as typed. */
  sellOff: string;
}

/** MRP and sell price as typed, for one pack. */
interface Prices {
  sell: string;
  mrp: string;
}

/** The typed percentage off MRP for the sell prices; null when it can't be one. */
export function sellPercent(sellOff: string): number | null {
  const percent = sellOff.trim() ? Number(sellOff) : NaN;
  return percent > 0 && percent < 100 ? percent : null;
}

/** The sell price of a line's pack: as typed, or MRP less the percentage. */
export function sellText({ sell, mrp }: Prices, sellOff: string): string {
  if (sell.trim()) return sell;
  const percent = sellPercent(sellOff);
  const price = Number(mrp);
  if (percent === null || !(price > 0)) return '';
  return (Math.round(price * (100 - percent)) / 100).toFixed(2);
}

/** Whether the sell price is possible; a line without one is sold at MRP. */
function isSellPrice(line: Prices, sellOff: string): boolean {
  const price = parseDecimal(sellText(line, sellOff));
  return price === null || (price > 0 && price <= (parseDecimal(line.mrp) ?? Infinity));
}

/** What is wrong with a typed line of a supplier's bill, in the order of its fields on screen. */
export function problemsOf(line: ReceiptFormLine, { sellOn, sellOff }: SellSetting): LineProblems {
  const [quantity, free, mrp, rate] = [line.quantity, line.free, line.mrp, line.rate].map(parseDecimal);
  const isNumber = (value: number | null | undefined) => value != null && !Number.isNaN(value);
  const isBlankOrNumber = (value: number | null | undefined) => !Number.isNaN(value ?? 0);
  const packs = (quantity ?? 0) + (free ?? 0);
  const isTaxedByBill = line.gstMode === 'invoice' && line.treatment === 'Taxable';
  return {
    ...(!line.product && { product: message('purchasing.receiptForm.needProduct') }),
    ...(line.product && !line.packId && { packId: message('errors.receipt.pack_invalid') }),
    ...(!line.batchNumber.trim() && { batchNumber: message('purchasing.receiptForm.needBatch') }),
    ...(!parseExpiry(line.expiry) && { expiry: message('purchasing.receiptForm.needExpiry') }),
    ...(!isBlankOrNumber(quantity)
      ? { quantity: message('purchasing.receiptForm.needQuantity') }
      : packs === 0 && { quantity: message('purchasing.receiptForm.needAnyQuantity') }),
    ...(!isBlankOrNumber(free) && { free: message('purchasing.receiptForm.needFree') }),
    ...(!((mrp ?? 0) > 0) && { mrp: message('purchasing.receiptForm.needMrp') }),
    ...(sellOn && !isSellPrice(line, sellOff) && { sell: message('purchasing.receiptForm.needSell') }),
    ...(!isNumber(rate) && { rate: message('purchasing.receiptForm.needRate') }),
    ...(!isBlankOrNumber(parseDecimal(line.discount)) && {
      discount: message('purchasing.receiptForm.needDiscount'),
    }),
    ...(isTaxedByBill &&
      !((parseDecimal(line.ratePercent) ?? 0) > 0) && {
        ratePercent: message('purchasing.receiptForm.needGst'),
      }),
  };
}

/** The line as the server takes it. Call it only after the checks. */
export function requestLine(line: ReceiptFormLine, { sellOn, sellOff }: SellSetting): ReceiptRequestLine {
  const isFromBill = line.gstMode === 'invoice';
  const taxed = line.treatment === 'Taxable' ? parseDecimal(line.ratePercent) : 0;
  return {
    productId: line.product?.id ?? '',
    packId: line.packId,
    batchNumber: line.batchNumber.trim(),
    expiryDate: parseExpiry(line.expiry) ?? '',
    mrp: parseDecimal(line.mrp) ?? 0,
    mrpPackId: null,
    quantity: parseDecimal(line.quantity) ?? 0,
    freeQuantity: parseDecimal(line.free) ?? 0,
    ratePerPack: parseDecimal(line.rate) ?? 0,
    discount: parseDecimal(line.discount) ?? 0,
    treatment: isFromBill ? line.treatment : null,
    ratePercent: isFromBill ? taxed : null,
    cessPercent: null,
    sellPrice: sellOn ? parseDecimal(sellText(line, sellOff)) : null,
  };
}

const FIELDS: Record<string, keyof ReceiptFormLine> = {
  productId: 'product',
  expiryDate: 'expiry',
  freeQuantity: 'free',
  sellPrice: 'sell',
  ratePerPack: 'rate',
};

/** The form's name for a field of the request. */
export function fieldOf(name: string): string {
  return FIELDS[name] ?? name;
}
