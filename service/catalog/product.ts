/*
 * Keeps the products of an organization and shapes them for answers and lists. Changes are checked
 * first, then stored by changeProduct, which raises the version and gives back the answer form;
 * moveShelf writes to the records itself but raises the version too. Forms and bulk changes send
 * the version they were based on, and nextVersion refuses them when it is out of date. What can be
 * derived, such as pack names of barcodes, is worked out at answer time and not stored.
 */
import { randomUUID } from 'node:crypto';

import type { ProductBarcode as BarcodeAnswer } from '@/features/catalog/products/barcode';
import { BASE_UNIT_ICONS, type BaseUnit } from '@/features/catalog/products/baseUnits';
import {
  isIncomplete,
  MOST_CHANGED,
  type BulkChange,
  type NewProduct,
  type Product as ProductAnswer,
  type ProductInput,
  type ProductSummary,
} from '@/features/catalog/products/product';
import type { Schedule } from '@/features/catalog/products/schedules';

import { checkChoice, checkHsnCode, checkProduct, checkShelfCode } from './checkProduct';
import { withControl, withNewControl } from './controlledSubstances';
import { withFormerSchedule, type FormerSchedule } from './formerSchedules';
import { checkMaker } from './manufacturer';
import { defaultPackOf, newPack } from './pack';
import { ownRecord, ownRecords } from '../records/records';
import type { State } from '../records/state';
import { nextVersion } from '../server/nextVersion';
import { checkPart, fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { approveAgain } from '../substitutes/groupApproval';
import { saysOther } from '../substitutes/saysOther';
import { hsnCodeId } from '../tax/hsnCode';

/**
 * The stored record. It leaves out the fields that productAnswer works out, and its barcodes point
 * to a pack by id.
 */
export interface Product extends Omit<ProductAnswer, 'hsnDescription' | 'incomplete' | 'barcodes'> {
  organizationId: string;
  barcodes: ProductBarcode[];
  /** The earliest first. */
  formerSchedules: FormerSchedule[];
}

/** A barcode of a product. It stays with its pack, also when the pack gets another name. */
export interface ProductBarcode extends Omit<BarcodeAnswer, 'packName'> {
  packId: string;
}

type Owner = Pick<Product, 'organizationId'>;

const SCHEDULE_NAMES: Record<Schedule, string> = {
  NotScheduled: 'Not scheduled',
  ScheduleG: 'Schedule G',
  ScheduleH: 'Schedule H',
  ScheduleH1: 'Schedule H1',
  ScheduleX: 'Schedule X',
};

export function scheduleName({ schedule }: Product): string {
  return SCHEDULE_NAMES[schedule];
}

const UNIT_WORDS: Record<BaseUnit, [one: string, many: string]> = {
  Tablet: ['tablet', 'tablets'],
  Capsule: ['capsule', 'capsules'],
  Piece: ['piece', 'pieces'],
  Bottle: ['bottle', 'bottles'],
  Tube: ['tube', 'tubes'],
  Vial: ['vial', 'vials'],
  Ampoule: ['ampoule', 'ampoules'],
  Sachet: ['sachet', 'sachets'],
  Millilitre: ['ml', 'ml'],
  Gram: ['g', 'g'],
};

/**
 * Only a count of exactly 1 takes the singular: 0 and 0.5 give "tablets". Millilitres and grams
 * read the same either way.
 */
export function unitWord({ baseUnit }: Product, count = 1): string {
  const [one, many] = UNIT_WORDS[baseUnit];
  return count === 1 ? one : many;
}

/** The product with what follows from its packs and from the tax master. */
export function productAnswer({ hsnCodes }: State, product: Product): ProductAnswer {
  // The former schedules are kept on the record but left out of the answer.
  const { formerSchedules: _former, ...shown } = product;
  const { organizationId, hsnCode, packs, barcodes } = shown;
  // Pack names and the tax description are looked up for each answer, so a renamed pack shows at
  // once on its barcodes. A code that the tax master lacks gives null, a barcode without its pack
  // an empty name.
  return {
    ...shown,
    incomplete: isIncomplete(product),
    hsnDescription: hsnCodes.get(hsnCodeId(organizationId, hsnCode))?.description ?? null,
    barcodes: barcodes.map(({ packId, ...barcode }) => ({
      ...barcode,
      packName: packs.find(({ id }) => id === packId)?.name ?? '',
    })),
  };
}

/** The product as lists show it. */
export function productSummary(product: Product): ProductSummary {
  const { id, version, name, genericName, manufacturerName, baseUnit, shelfCode } = product;
  const { schedule, requiresPrescription, isActive } = product;
  return {
    id,
    version,
    name,
    genericName,
    manufacturerName,
    baseUnit,
    defaultPackName: defaultPackOf(product)?.name ?? null,
    shelfCode,
    schedule,
    requiresPrescription,
    isActive,
    incomplete: isIncomplete(product),
  };
}

export function createProduct(state: State, { organizationId }: Owner, given: NewProduct): ProductAnswer {
  const product = checkPart('product', () => checkProduct(state, { organizationId }, given.product));
  // With no other packs, newPack makes this one the default.
  const firstPack = checkPart('firstPack', () => newPack(given.firstPack, []));
  checkChoice(BASE_UNIT_ICONS, given.baseUnit, 'product.base_unit_invalid');
  // The order of the fields matters: a manufacturer among the checked fields replaces the nulls
  // above them, while the fields below them, such as source and isActive, can't be set by the
  // form.
  const created = state.products.put({
    id: randomUUID(),
    organizationId,
    version: 1,
    manufacturerId: null,
    manufacturerName: null,
    ...withControl(product),
    pharmacistConfirmationRequired: false,
    baseUnit: given.baseUnit,
    isActive: true,
    source: 'Manual',
    packs: [firstPack],
    barcodes: [],
    formerSchedules: [],
  });
  return productAnswer(state, created);
}

/** Changes a product as a form wants it. Refused when somebody else has changed the product since. */
export function editProduct(
  { state, now }: Pick<Service, 'state' | 'now'>,
  product: Product,
  given: { product: ProductInput; version: number },
): ProductAnswer {
  // Called only for its refusal; the version itself goes up in changeProduct.
  nextVersion(product, given);
  const changes = checkPart('product', () => checkProduct(state, product, given.product, product));
  // A label that is filled in only now contradicts nothing.
  const said = product.composition ? changes : { ...changes, composition: null };
  // Compares with the product as it was, so this has to come before the change is stored.
  if (saysOther(product, said)) approveAgain(state, product);
  const edited = { ...product, ...withNewControl(product, changes) };
  return changeProduct(state, product, withFormerSchedule(product, edited, now()));
}

/** Keeps a change as the product's next version. */
export function changeProduct(state: State, product: Product, changes: Partial<Product>): ProductAnswer {
  // The version comes last, so changes can't set it: version 4 becomes 5 whatever they hold. The
  // object passed in stays at the old version, so a caller that changes a product twice must read
  // it again in between, or the first change is lost.
  return productAnswer(state, state.products.put({ ...product, ...changes, version: product.version + 1 }));
}

/** Sets one thing on many products: on all of them, or on none when one can't have it or was changed meanwhile. */
export function changeProducts(
  state: State,
  owner: Owner,
  { products, hsnCode, manufacturerId, shelfCode }: BulkChange,
): { updated: number } {
  const invalid = (sentence: string) => refuse('validation_failed', { errors: { products: [sentence] } });
  if (products.length > MOST_CHANGED) {
    invalid(fieldMessage('chooseAtMostProductsAtA', { maxProducts: MOST_CHANGED }));
  }
  // Three entries with two different ids give a set of 2, which is refused. A product listed twice
  // would pass the version check both times, as no change is stored until all are checked.
  if (new Set(products.map(({ id }) => id)).size < products.length) {
    invalid(fieldMessage('chooseEachProductOnce'));
  }
  // An empty value counts as not chosen, so this way can set a field but not clear it.
  if (!hsnCode && !manufacturerId && !shelfCode) invalid(fieldMessage('chooseAnHsnCodeAManufacturer'));

  // Checked once for all products. A field that wasn't chosen spreads nothing and so leaves the
  // products' own value; a manufacturer brings both id and name, which have to change together.
  const changes: Partial<Product> = {
    ...(hsnCode && { hsnCode: checkHsnCode(state, owner, hsnCode) }),
    ...(manufacturerId && checkMaker(state, owner, manufacturerId)),
    ...(shelfCode && { shelfCode: checkShelfCode(shelfCode) }),
  };
  // This pass only looks up and compares versions. The writing waits for the loop below, so a
  // refusal at the last product leaves the first ones untouched.
  const chosen = products.map((given) => {
    const product = ownRecord(state.products, owner, given.id) ?? refuse('product.not_found');
    nextVersion(product, given);
    return product;
  });
  for (const product of chosen) changeProduct(state, product, changes);
  return { updated: chosen.length };
}

/** Gives all products of one shelf the code of another one. */
export function moveShelf(
  { products }: State,
  owner: Owner,
  given: { from?: string; to?: string },
): { updated: number } {
  // A code that is left out is treated as empty text, and a check that yields no code ends in a
  // refusal, so neither side can be null below.
  const codeOf = (typed = '') => checkShelfCode(typed) ?? refuse('product.shelf_code_invalid');
  const [from, to] = [codeOf(given.from), codeOf(given.to)];
  // Shelf codes are raised to capitals for the comparison, so products stored under "b2" move
  // along with those under "B2".
  const moved = ownRecords(products, owner).filter(({ shelfCode }) => shelfCode?.toUpperCase() === from);
  if (moved.length === 0) refuse('product.shelf_empty', { values: { from } });
  // Each product counts up from its own version, so an edit based on the one before is refused.
  for (const { id, version } of moved) products.change(id, { shelfCode: to, version: version + 1 });
  return { updated: moved.length };
}
