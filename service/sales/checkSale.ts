import { MOST_LINES } from '@/features/billing/bill/bill';
import { needsRegistration } from '@/features/billing/bill/prescriptionNeeds';
import type { PaidSale, SaleRequest, SaleRequestLine } from '@/features/billing/bill/saleRequest';
import { needsPharmacist } from '@/features/catalog/products/schedules';
import type { Paise } from '@/format/money';
import { optional } from '@/format/typed';
import type { TextOptions } from '@/i18n/translate';

import { scheduleName, unitWord, type Product } from '../catalog/product';
import { isAmount, paiseText, toPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';
import { fieldMessage, refuse } from '../server/refuse';
import type { Branch } from '../setup/branch';
import { isRegistered } from '../setup/gstRegistration';
import { checkNumbering } from '../setup/numbering';
import type { Batch } from '../stock/batch';
import { isQuantity } from '../stock/quantity';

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

const SOURCES = { Voice: 'by voice', Prescription: 'from a prescription' };

/** The lines of a sale with their products. Refuses what can't be sold at all, naming the line. */
export function checkSale(
  { lines, prescription, deliveryCharge = 0 }: SaleRequest,
  rules: SaleRules,
): SaleLine[] {
  if (!Array.isArray(lines) || lines.length === 0 || lines.length > MOST_LINES) {
    refuse('sales.lines_invalid', { values: { maxLines: MOST_LINES } });
  }
  if (!isAmount(toRupees(toPaise(deliveryCharge))) || deliveryCharge < 0) {
    const message = fieldMessage('predicate', { propertyName: 'Delivery charge' });
    refuse('validation_failed', { errors: { deliveryCharge: [message] } });
  }
  const checked = lines.map((line, index) => checkLine(line, index + 1, rules));
  const products = checked.map(({ product }) => product);
  const isNamed = optional(prescription?.doctorName) && optional(prescription?.patientName);
  if (products.some((product) => product.requiresPrescription) && !isNamed) {
    refuse('sales.prescription_required');
  }
  if (products.some(needsRegistration) && !optional(prescription?.doctorRegistrationNumber)) {
    refuse('sales.registration_required');
  }
  return checked;
}

function checkLine(line: SaleRequestLine, number: number, rules: SaleRules): SaleLine {
  // The texts of the refusals have three different placeholders for the line's number.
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

/** Refuses a sale whose price, `payable`, is no longer the one for which the cashier has taken money. */
export function checkTotal({ expectedPayable }: Pick<PaidSale, 'expectedPayable'>, payable: Paise): void {
  const expected = toPaise(expectedPayable);
  if (expected !== payable) {
    refuse('sales.total_changed', { values: { now: paiseText(payable), was: paiseText(expected) } });
  }
}

/**
 * Refuses a scheduled medicine that a machine has heard or read, unless whoever sells it may dispense
 * prescriptions.
 */
export function checkDispensing(lines: SaleLine[], canDispense: boolean): void {
  for (const { number: n, product, source } of canDispense ? [] : lines) {
    if (!source || !needsPharmacist(product)) continue;
    refuse('sales.pharmacist_confirmation_required', {
      values: {
        n,
        productName: product.name,
        scheduleName: scheduleName(product),
        sourceWords: SOURCES[source],
      },
    });
  }
}

/** Refuses when the branch couldn't issue a bill today; asked before money is taken. */
export function checkBranchCanBill(state: State, branch: Branch, today: string): void {
  if (!isRegistered(state, branch, today)) {
    refuse('sales.branch_not_registered', { values: { branchName: branch.name } });
  }
  checkNumbering(state, 'SI', branch, today);
}
