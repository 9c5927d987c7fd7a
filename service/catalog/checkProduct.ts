/*
 * Checks what was typed about a product and turns it into the form in which it is stored: texts
 * trimmed to a value or nothing, codes looked up, choices compared with the lists that the app
 * offers. checkProduct goes through the whole form, and the smaller checks can also be called
 * alone for a single field. A failed check ends in refuse, so a returned value has passed.
 */
import { DOSAGE_FORM_ICONS } from '@/features/catalog/products/dosageForms';
import { LONGEST_SHELF_CODE, SHELF_CODE, type ProductInput } from '@/features/catalog/products/product';
import { PRESCRIPTION_SCHEDULES, SCHEDULE_META } from '@/features/catalog/products/schedules';
import { STORAGE_META } from '@/features/catalog/products/storage';
import { optional } from '@/format/typed';

import { checkMaker } from './manufacturer';
import type { Product } from './product';
import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { refuse, type ErrorCode } from '../server/refuse';
import { settingsOf } from '../setup/settings';
import { hsnCodeId, isLinkable } from '../tax/hsnCode';

type Owner = Pick<Product, 'organizationId'>;

/**
 * Checks the details of a product, and gives them as they are kept. An edited product may keep a maker and a
 * code that no new one gets.
 */
export function checkProduct(state: State, owner: Owner, given: ProductInput, edited?: Product) {
  const { dosageForm, schedule, storage, hsnCode, manufacturerId, requiresPrescription } = given;
  const name = checkName(given.name, 'product');
  // Dosage form and storage may be left empty, but the schedule below is always checked.
  if (dosageForm) checkChoice(DOSAGE_FORM_ICONS, dosageForm, 'product.dosage_form_invalid');
  if (storage) checkChoice(STORAGE_META, storage, 'product.storage_invalid');
  checkChoice(SCHEDULE_META, schedule, 'product.schedule_invalid');
  // The schedule is not allowed to switch the prescription on silently; the form has to say so
  // itself.
  if (PRESCRIPTION_SCHEDULES.includes(schedule) && !requiresPrescription) {
    refuse('product.prescription_required_for_schedule', { field: 'requiresPrescription' });
  }
  // With an unchanged maker the result has no maker fields at all, so merging it into the edited
  // product keeps the old ones. For a new product edited is undefined, so maker and code are both
  // checked.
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

/**
 * Checks a product's HSN code: it has to be in the tax master, with as many digits as the business prints on
 * its invoices.
 */
export function checkHsnCode(state: State, { organizationId }: Owner, code: string | null): string | null {
  // No code is allowed, and skips both the lookup and the digit rule.
  if (!code) return null;
  const { hsnDigitsOnInvoice: digits } = settingsOf(state, organizationId);
  if (!state.hsnCodes.get(hsnCodeId(organizationId, code))) {
    refuse('product.hsn_unknown', { field: 'hsnCode', values: { code } });
  }
  // A code can be in the tax master and still be too short for the invoices, so this is a separate
  // refusal that names the digits needed.
  return isLinkable(code, digits)
    ? code
    : refuse('product.hsn_too_short', { field: 'hsnCode', values: { code, digits } });
}

export function checkShelfCode(typed: string | null): string | null {
  // Capitals are made before the pattern is tested, so a1 is kept as A1. A blank entry is tested
  // as an empty text and kept as null.
  const code = optional(typed)?.toUpperCase() ?? '';
  if (!SHELF_CODE.test(code) || code.length > LONGEST_SHELF_CODE) {
    refuse('product.shelf_code_invalid', { field: 'shelfCode' });
  }
  return code || null;
}

export function checkDiscount(percent: number | null): number | null {
  // Zero means no discount and is kept as null.
  if (!percent) return null;
  // Rounding to two decimals must not change the number: 12.5 passes, 12.345 is refused. 100 is
  // still allowed.
  const isGood = percent > 0 && percent <= 100 && Number(percent.toFixed(2)) === percent;
  return isGood ? percent : refuse('product.default_discount_invalid', { field: 'defaultDiscountPercent' });
}

export function checkChoice(offered: object, chosen: string, code: ErrorCode): void {
  // Looks at the object's own keys, so an inherited name such as toString is not taken for a
  // choice.
  if (!Object.hasOwn(offered, chosen)) refuse(code);
}
