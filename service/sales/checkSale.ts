import { needsRegistration } from '@/features/catalog/products/schedules';
import type { TextOptions } from '@/i18n/translate';

import { unitWord, type Product } from '../catalog/product';
import { refuse } from '../server/refuse';
import type { Batch } from '../stock/batch';
import { isQuantity } from '../stock/quantity';

export interface SaleRequestLine {
  productId: string;
  /** Null for loose units, absent when the product has no pack to sell. */
  packId?: string | null;
  quantity: number;
  batchId?: string | null;
  discountPercent?: number | null;
  source?: 'Voice' | 'Prescription';
}

export interface SaleRequest {
  branchId: string;
  customerId: string | null;
  lines: SaleRequestLine[];
  prescription: {
    doctorName: string;
    doctorRegistrationNumber: string | null;
    patientName: string;
  } | null;
  deliveryCharge?: number;
  /** Whether the sell price counts or MRP; absent for the business's own rule. */
  atSellPrice?: boolean;
}

/** A line that may be sold, if there is enough of it. */
export interface SaleLine {
  /** From 1: what refusals, warnings and quotes call the line. */
  number: number;
  product: Product;
  saleUnitName: string;
  unitsPerSaleUnit: number;
  /** In the product's base unit. */
  units: number;
  batch: Batch | undefined;
  discountPercent: number;
  source: SaleRequestLine['source'];
}

interface SaleRules {
  today: string;
  /** The most that the cashier may give away. */
  maxDiscountPercent: number;
  productOf: (id: string) => Product | undefined;
  batchOf: (id: string) => Batch | undefined;
}

const MAX_LINES = 300;

export const SOURCES = { Voice: 'by voice', Prescription: 'from a prescription' };

/** Refuses what can't be sold at all, line by line. */
export function checkSale({ lines, prescription }: SaleRequest, rules: SaleRules): SaleLine[] {
  if (!Array.isArray(lines) || lines.length === 0 || lines.length > MAX_LINES) {
    refuse('sales.lines_invalid', { values: { maxLines: MAX_LINES } });
  }
  const checked = lines.map((line, index) => checkLine(line, index + 1, rules));
  const products = checked.map(({ product }) => product);
  const { doctorName, patientName, doctorRegistrationNumber } = prescription ?? {};
  if (products.some((product) => product.requiresPrescription) && !(doctorName && patientName)) {
    refuse('sales.prescription_required');
  }
  if (products.some(needsRegistration) && !doctorRegistrationNumber) refuse('sales.registration_required');
  return checked;
}

function checkLine(line: SaleRequestLine, number: number, rules: SaleRules): SaleLine {
  const place = { line: number, n: number, number };
  const product = rules.productOf(line.productId) ?? refuse('sales.product_not_found', { values: place });
  const values = { ...place, name: product.name, productName: product.name };
  if (!product.isActive) refuse('sales.product_inactive', { values });
  if (!product.hsnCode) refuse('sales.hsn_missing', { values });
  if (line.source && !SOURCES[line.source]) refuse('sales.line_source_invalid', { values });

  const { discountPercent, batchId, source } = line;
  return {
    number,
    product,
    ...checkQuantity(line, product, values),
    discountPercent: checkDiscount(discountPercent ?? 0, product, rules.maxDiscountPercent, number),
    batch: batchId ? checkBatch(batchId, product, rules, values) : undefined,
    source,
  };
}

function checkQuantity({ packId, quantity }: SaleRequestLine, product: Product, values: TextOptions) {
  const isLoose = packId === null;
  const pack = product.packs.find(({ id, isActive }) => isActive && id === packId);
  if (!isLoose && !pack) refuse('sales.pack_invalid', { values });
  const { name: saleUnitName, unitsPerPack: unitsPerSaleUnit } = pack ?? {
    name: unitWord(product),
    unitsPerPack: 1,
  };
  if (!isQuantity(quantity) || quantity <= 0 || !(isLoose || Number.isInteger(quantity))) {
    refuse('sales.quantity_invalid', { values: { ...values, packName: saleUnitName } });
  }
  if (isLoose && !product.allowLooseSale) refuse('sales.loose_not_allowed', { values });
  return { saleUnitName, unitsPerSaleUnit, units: quantity * unitsPerSaleUnit };
}

/** What the business itself takes off a product is no favour of the cashier's. */
function checkDiscount(discount: number, product: Product, max: number, line: number): number {
  if (!(discount >= 0 && discount <= 100)) refuse('sales.discount_invalid');
  const limit = Math.max(max, product.defaultDiscountPercent ?? 0);
  return discount > limit
    ? refuse('sales.discount_above_limit', { values: { line, discount, limit } })
    : discount;
}

function checkBatch(id: string, product: Product, { batchOf, today }: SaleRules, values: TextOptions): Batch {
  const batch = batchOf(id);
  if (batch?.productId !== product.id) return refuse('sales.batch_invalid', { values });
  if (batch.expiryDate < today) {
    refuse('sales.batch_expired', { values: { ...values, batch: batch.batchNumber } });
  }
  return batch;
}
