import { BASE_UNIT_ICONS } from '@/features/catalog/products/baseUnits';
import { DOSAGE_FORM_ICONS } from '@/features/catalog/products/dosageForms';
import { LONGEST_SHELF_CODE } from '@/features/catalog/products/product';
import type { ProductInput } from '@/features/catalog/products/productChanges';
import { PRESCRIPTION_SCHEDULES, SCHEDULE_META } from '@/features/catalog/products/schedules';
import { STORAGE_META } from '@/features/catalog/products/storage';
import { optional } from '@/format/typed';

import type { Product } from './product';
import { ownRecord } from '../records/ownRecords';
import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { refuse, type ErrorCode } from '../server/refuse';
import { settingsOf } from '../setup/settings';
import { hsnCodeId } from '../tax/hsnCode';

type Owner = Pick<Product, 'organizationId'>;

const SHELF_CODE = /^[A-Z\d ./-]*$/;

/** What is said about a product, as it is kept. An edited one may keep a maker and a code that no new one gets. */
export function checkProduct(state: State, owner: Owner, given: ProductInput, edited?: Product) {
  const { dosageForm, schedule, storage, hsnCode, manufacturerId, requiresPrescription } = given;
  const name = checkName(given.name, 'product');
  if (dosageForm) checkChoice(DOSAGE_FORM_ICONS, dosageForm, 'product.dosage_form_invalid');
  if (storage) checkChoice(STORAGE_META, storage, 'product.storage_invalid');
  checkChoice(SCHEDULE_META, schedule, 'product.schedule_invalid');
  if (PRESCRIPTION_SCHEDULES.includes(schedule) && !requiresPrescription) {
    refuse('product.prescription_required_for_schedule', { field: 'requiresPrescription' });
  }
  return {
    name,
    genericName: optional(given.genericName),
    composition: optional(given.composition),
    dosageForm,
    ...(manufacturerId !== edited?.manufacturerId && checkMaker(state, owner, manufacturerId)),
    hsnCode: hsnCode === edited?.hsnCode ? hsnCode : checkHsnCode(state, owner, hsnCode),
    schedule,
    requiresPrescription,
    isNarcotic: given.isNarcotic,
    allowLooseSale: given.allowLooseSale,
    storage,
    notes: optional(given.notes),
    shelfCode: checkShelfCode(given.shelfCode),
    defaultDiscountPercent: checkDiscount(given.defaultDiscountPercent),
  };
}

export function checkBaseUnit(baseUnit: Product['baseUnit']): Product['baseUnit'] {
  checkChoice(BASE_UNIT_ICONS, baseUnit, 'product.base_unit_invalid');
  return baseUnit;
}

/** The maker that a product gets; a retired one gets no more products. */
export function checkMaker({ manufacturers }: State, owner: Owner, id: string | null) {
  if (!id) return { manufacturerId: null, manufacturerName: null };
  const field = 'manufacturerId';
  const { name, isActive } =
    ownRecord(manufacturers, owner, id) ?? refuse('manufacturer.not_found', { field });
  if (!isActive) refuse('manufacturer.inactive', { field });
  return { manufacturerId: id, manufacturerName: name };
}

/** A code has to be in the tax master, with as many digits as the business prints on its invoices. */
export function checkHsnCode(state: State, { organizationId }: Owner, code: string | null): string | null {
  if (!code) return null;
  const { hsnDigitsOnInvoice: digits } = settingsOf(state, organizationId);
  if (!state.hsnCodes.get(hsnCodeId(organizationId, code))) {
    refuse('product.hsn_unknown', { field: 'hsnCode', values: { code } });
  }
  return code.length < digits
    ? refuse('product.hsn_too_short', { field: 'hsnCode', values: { code, digits } })
    : code;
}

/** Shelf codes are kept in capitals: "aa1" is "AA1". */
export function checkShelfCode(typed: string | null): string | null {
  const code = optional(typed)?.toUpperCase() ?? '';
  if (!SHELF_CODE.test(code) || code.length > LONGEST_SHELF_CODE) {
    refuse('product.shelf_code_invalid', { field: 'shelfCode' });
  }
  return code || null;
}

export function checkDiscount(percent: number | null): number | null {
  if (!percent) return null;
  const isGood = percent > 0 && percent <= 100 && Number(percent.toFixed(2)) === percent;
  return isGood ? percent : refuse('product.default_discount_invalid', { field: 'defaultDiscountPercent' });
}

function checkChoice(offered: object, chosen: string, code: ErrorCode): void {
  if (!Object.hasOwn(offered, chosen)) refuse(code);
}
