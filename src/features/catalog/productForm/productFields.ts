import type { FormInputs } from '@/components/fields/useFieldFaults';
import { newBatchFaults } from '@/features/stock/batches/newBatch';
import { decimalText, optional, parseDecimal, typedCount } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';
import type { Routes } from '@/navigation/routes';

import type { BaseUnit } from '../products/baseUnits';
import { discountError } from '../products/discountError';
import type { DosageForm } from '../products/dosageForms';
import type { NewPack } from '../products/pack';
import type { ProductInput } from '../products/product';
import { PRESCRIPTION_SCHEDULES, type Schedule } from '../products/schedules';
import type { Storage } from '../products/storage';

/** What the form is opened with: a product to edit, or what a new one starts from. */
type FormStart = Routes['ProductForm'];

/** A product as it is typed. */
export interface ProductFields {
  name: string;
  genericName: string;
  composition: string;
  dosageForm: DosageForm | '';
  manufacturerId: string;
  hsnCode: string;
  hsnDescription: string;
  schedule: Schedule;
  /** The user's own choice, also while the schedule leaves none. */
  requiresPrescription: boolean;
  isNarcotic: boolean;
  allowLooseSale: boolean;
  storage: Storage;
  notes: string;
  shelfCode: string;
  defaultDiscount: string;
  baseUnit: BaseUnit;
  /** The first pack of a new product. */
  packName: string;
  unitsPerPack: string;
  /** The stock of a new product. */
  openingPacks: string;
  batchNumber: string;
  expiry: string;
  mrp: string;
}

/** The properties of each card of the product form. */
export interface FormPart {
  fields: ProductFields;
  change: (changes: Partial<ProductFields>) => void;
  /** The server's messages by its own names of the fields: "product.name", "firstPack.unitsPerPack". */
  errors: Record<string, string | undefined>;
  inputs: FormInputs<keyof ProductFields>;
}

export function fieldsOf(start: FormStart): ProductFields {
  const product = start?.product;
  return {
    name: product?.name ?? start?.name ?? '',
    genericName: product?.genericName ?? '',
    composition: product?.composition ?? '',
    dosageForm: product?.dosageForm ?? '',
    manufacturerId: product?.manufacturerId ?? '',
    hsnCode: product?.hsnCode ?? '',
    hsnDescription: product?.hsnDescription ?? '',
    schedule: product?.schedule ?? 'NotScheduled',
    requiresPrescription: product?.requiresPrescription ?? false,
    isNarcotic: product?.isNarcotic ?? false,
    allowLooseSale: product?.allowLooseSale ?? false,
    storage: product?.storage ?? 'Ambient',
    notes: product?.notes ?? '',
    shelfCode: product?.shelfCode ?? '',
    defaultDiscount: decimalText(product?.defaultDiscountPercent || null),
    baseUnit: product?.baseUnit ?? 'Tablet',
    packName: '',
    unitsPerPack: '',
    openingPacks: '',
    batchNumber: '',
    expiry: '',
    mrp: '',
  };
}

/** Why a medicine needs a prescription whatever the user chooses; null when the choice is free. */
export function prescriptionForcedBy({
  schedule,
  isNarcotic,
}: Pick<ProductFields, 'schedule' | 'isNarcotic'>): 'schedule' | 'narcotic' | null {
  if (PRESCRIPTION_SCHEDULES.includes(schedule)) return 'schedule';
  return isNarcotic ? 'narcotic' : null;
}

export function needsPrescription(fields: ProductFields): boolean {
  return prescriptionForcedBy(fields) !== null || fields.requiresPrescription;
}

/** What is wrong with a typed product and its first pack, by the server's names of the fields. */
export function faultsOf(fields: ProductFields, isNew: boolean): Record<string, MessageDescriptor> {
  const { name, defaultDiscount, packName, unitsPerPack } = fields;
  const discountFault = discountError(defaultDiscount);
  return {
    ...(!name.trim() && { 'product.name': message('errors.product.name_required') }),
    ...(discountFault && { 'product.defaultDiscountPercent': discountFault }),
    ...(isNew && !packName.trim() && { 'firstPack.name': message('errors.product_pack.name_required') }),
    ...(isNew &&
      !typedCount(unitsPerPack) && { 'firstPack.unitsPerPack': message('catalog.form.errPackSize') }),
  };
}

type OpeningField = 'openingPacks' | 'batchNumber' | 'expiry' | 'mrp';

export type OpeningFaults = Partial<Record<OpeningField, MessageDescriptor>>;

/** What is wrong with a new product's typed opening stock, by field. Without a quantity there is none. */
export function openingFaults(fields: Pick<ProductFields, OpeningField>): OpeningFaults {
  if (!fields.openingPacks.trim()) return {};
  const packs = parseDecimal(fields.openingPacks) || 0;
  const isWhole = packs > 0 && Number.isInteger(packs);
  return {
    ...(!isWhole && { openingPacks: message('catalog.form.errOpeningPacks') }),
    ...newBatchFaults(fields),
  };
}

/** The typed product as the server takes it. */
export function toProductInput(fields: ProductFields): ProductInput {
  const { schedule, isNarcotic, allowLooseSale, storage } = fields;
  return {
    name: fields.name.trim(),
    genericName: optional(fields.genericName),
    composition: optional(fields.composition),
    dosageForm: fields.dosageForm || null,
    manufacturerId: fields.manufacturerId || null,
    hsnCode: fields.hsnCode || null,
    schedule,
    requiresPrescription: needsPrescription(fields),
    isNarcotic,
    allowLooseSale,
    storage,
    notes: optional(fields.notes),
    shelfCode: fields.shelfCode.trim(),
    defaultDiscountPercent: parseDecimal(fields.defaultDiscount) ?? 0,
  };
}

export function toFirstPack({ packName, unitsPerPack }: ProductFields): NewPack {
  return { name: packName.trim(), unitsPerPack: typedCount(unitsPerPack) };
}
