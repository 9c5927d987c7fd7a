import { activePacks, type ProductPack } from '@/features/catalog/products/pack';
import {
  isPackPrice,
  type GoodsReceiptLine,
  type ReceiptRequestLine,
} from '@/features/purchasing/receipts/goodsReceipt';
import { HIGHEST_CESS_PERCENT, TREATMENTS } from '@/features/setup/taxMaster/gstRateRule';
import type { Rupees, Paise } from '@/format/money';
import { optional } from '@/format/typed';
import { translate } from '@/i18n/translate';

import { isCount, unitsOf } from './packs';
import { unitsIn } from '../catalog/pack';
import type { Product } from '../catalog/product';
import { isAmount, percentOf, toPaise, toRupees } from '../money/amounts';
import { ownRecord } from '../records/records';
import type { State } from '../records/state';
import { fieldMessage, refuse } from '../server/refuse';
import type { Branch } from '../setup/branch';
import { findBatch } from '../stock/batch';
import type { Supplier } from '../suppliers/supplier';
import { gstOnTop } from '../tax/gstAmounts';
import { rateOn } from '../tax/gstRateRule';

/** One batch on a supplier's bill, with its sums. */
export interface ReceiptLine extends Omit<
  GoodsReceiptLine,
  'lineNumber' | 'productName' | 'packName' | 'unitsPerPack' | 'locationName'
> {
  cessPercent: number;
  /** Null until the receipt is posted. */
  batchId: string | null;
}

interface LineSetting {
  /** The day of the supplier's bill. */
  date: string;
  today: string;
  supplier: Supplier;
  /** The goods come with IGST, in place of CGST and SGST. */
  isInterState: boolean;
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
  const pack = receivedPack(product, packId, number);
  if (given.mrpPackId && given.mrpPackId !== packId) refuse('receipt.mrp_pack_invalid', { values });
  if (!isAmount(mrp) || mrp <= 0) refuse('receipt.mrp_invalid', { field: 'mrp', values });
  if (!isCount(quantity) || !isCount(freeQuantity) || quantity + freeQuantity <= 0) {
    refuse('receipt.quantity_invalid', { field: 'quantity', values });
  }
  if (!isPackPrice(ratePerPack)) refuse('receipt.rate_invalid', { field: 'ratePerPack', values });
  if (!isAmount(discount) || discount < 0) refuse('receipt.discount_invalid', { field: 'discount', values });
  const gross = priceOfPacks(quantity, ratePerPack);
  if (toPaise(discount) > gross) {
    refuse('purchase_calculation.discount_exceeds_line', {
      field: 'discount',
      values: { gross: toRupees(gross) },
    });
  }
  const sellPrice = given.sellPrice ?? null;
  if (sellPrice !== null && (!isAmount(sellPrice) || sellPrice <= 0 || sellPrice > mrp)) {
    const detail = translate('en', 'purchasing.receiptForm.needSell');
    refuse('validation_failed', { field: 'sellPrice', detail });
  }
  const batchNumber = optional(given.batchNumber) ?? '';
  findBatch(state, product, { batchNumber, expiryDate, packId, mrp });
  if (expiryDate < setting.today) {
    const detail = fieldMessage('batchHasAlreadyExpired', { number, batchNumber });
    refuse('receipt.batch_expired', { field: 'expiryDate', detail });
  }

  const gst = gstOf(state, given, product, setting);
  const taxable = gross - toPaise(discount);
  const { cgst, sgst, igst } = gstOnTop(taxable, gst.ratePercent, setting.isInterState);
  const cess = percentOf(taxable, gst.cessPercent);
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

/** The pack in which a line's goods came; refused once it has been replaced, since its size may have been wrong. */
export function receivedPack(product: Product, packId: string, number: number): ProductPack {
  const detail = fieldMessage('chooseOneOfItsPacks', { n: number, productName: product.name });
  return (
    activePacks(product).find(({ id }) => id === packId) ??
    refuse('receipt.pack_invalid', { field: 'packId', detail })
  );
}

/** A price has up to four decimals and a quantity three, so that they multiply exactly as whole numbers. */
function priceOfPacks(quantity: number, ratePerPack: Rupees): Paise {
  return Math.round((Math.round(quantity * 1000) * Math.round(ratePerPack * 10_000)) / 100_000);
}

/**
 * What a pack of a batch has really cost by all `lines` that brought some of it, without GST: free packs and
 * the discount make all of them cheaper.
 */
export function costOfPack(product: Product, packId: string, lines: ReceiptLine[]): Rupees {
  const sumOf = (part: 'taxable' | 'baseUnits') => lines.reduce((sum, line) => sum + line[part], 0);
  return (sumOf('taxable') * unitsIn(product, packId)) / sumOf('baseUnits');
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
  if (!treatment && !supplier.gstin) {
    const untaxed = rule && rule.treatment !== 'Taxable' ? rule.treatment : 'NilRated';
    return { treatment: untaxed, ratePercent: 0, cessPercent: 0 };
  }
  if (!treatment) {
    if (!rule) {
      refuse('receipt.gst_required', { field: 'ratePercent', values: { n: number, productName: name } });
    }
    return { treatment: rule.treatment, ratePercent: rule.ratePercent, cessPercent: rule.cessPercent };
  }
  const isTaxable = treatment === 'Taxable';
  const rate = ratePercent ?? 0;
  const cess = isTaxable ? (cessPercent ?? rule?.cessPercent ?? 0) : 0;
  const isKnown = TREATMENTS.includes(treatment) && cess >= 0 && cess <= HIGHEST_CESS_PERCENT;
  if (!isKnown || !isPercent(rate) || isTaxable !== rate > 0) {
    refuse('receipt.gst_invalid', { field: 'ratePercent', values: { number } });
  }
  return { treatment, ratePercent: rate, cessPercent: cess };
}

function isPercent(value: unknown): value is number {
  return typeof value === 'number' && value >= 0 && value <= 100 && Number(value.toFixed(2)) === value;
}
