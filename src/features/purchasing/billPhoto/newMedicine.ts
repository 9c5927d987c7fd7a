import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import type { FormLines } from '@/components/forms/useFormLines';
import { unitsFromPack } from '@/features/catalog/imports/packSizes';
import { baseUnitGuess, comesInStrips, type BaseUnit } from '@/features/catalog/products/baseUnits';
import { activePacks, addPack, defaultPack, isPackSize } from '@/features/catalog/products/pack';
import { createProduct, type NewProduct, type Product } from '@/features/catalog/products/product';
import { PRESCRIPTION_SCHEDULES, type Schedule } from '@/features/catalog/products/schedules';
import { addRateRule } from '@/features/setup/taxMaster/gstRateRule';
import { addHsnCode } from '@/features/setup/taxMaster/hsnCode';
import { isIsoDate, todayIst } from '@/format/dates';
import { plainName } from '@/format/names';
import { optional } from '@/format/typed';
import { message, type Message } from '@/i18n/message';

import type { InvoiceFields } from '../receiptForm/receiptFields';
import type { ReceiptFormLine } from '../receiptForm/receiptLine';

/** A medicine of a bill that isn't in the catalogue yet, as the user completes it. */
export interface NewMedicineItem {
  /** The key of the form's line; that of the first one when the medicine came in several batches. */
  key: string;
  name: string;
  hsn: string;
  /** GST as printed. */
  ratePercent: string;
  baseUnit: BaseUnit;
  packName: string;
  /** How many base units are in the pack, in digits. */
  units: string;
  /** Null until it is chosen: bills don't print it, and each medicine has its own. */
  schedule: Schedule | null;
}

/** A new medicine of which is known how the law lets it be sold. */
export type ScheduledItem = NewMedicineItem & { schedule: Schedule };

export function isScheduled(item: NewMedicineItem): item is ScheduledItem {
  return item.schedule !== null;
}

/** The medicines on the form's lines that the catalogue lacks, each once, in however many batches it came. */
export function newMedicines(lines: readonly ReceiptFormLine[]): NewMedicineItem[] {
  const items = new Map<string, NewMedicineItem>();
  for (const line of lines) {
    const medicine = medicineOf(line);
    if (!medicine || !line.fromBill || items.has(medicine)) continue;
    const { name, hsn, pack } = line.fromBill;
    const baseUnit = baseUnitGuess(name, pack);
    const { name: packName, units } = packGuess(pack, baseUnit);
    const { key, ratePercent } = line;
    items.set(medicine, { key, name, hsn, ratePercent, baseUnit, packName, units, schedule: null });
  }
  return [...items.values()];
}

/** The lines after somebody has said that what one of them names is new, though it is like a product of ours. */
export function withNewMedicine(lines: readonly ReceiptFormLine[], key: string): readonly ReceiptFormLine[] {
  const name = plainName(lines.find((line) => line.key === key)?.fromBill?.name);
  return lines.map((line) =>
    line.fromBill && plainName(line.fromBill.name) === name
      ? { ...line, fromBill: { ...line.fromBill, isNew: true } }
      : line,
  );
}

/** The lines with the same new medicine in the same pack as one of them. */
function linesLike(lines: readonly ReceiptFormLine[], key: string): ReceiptFormLine[] {
  const medicine = medicineOf(lines.find((line) => line.key === key));
  return medicine ? lines.filter((line) => medicineOf(line) === medicine) : [];
}

function medicineOf(line: ReceiptFormLine | undefined): string | null {
  if (!line?.fromBill || line.product || !line.fromBill.isNew) return null;
  const { name, pack } = line.fromBill;
  // Without a name nobody knows whether two are the same.
  return name ? `${plainName(name)} ${unitsFromPack(pack) ?? plainName(pack)}` : line.key;
}

/** The name and the probable content of a bill's pack. */
export function packGuess(pack: string, baseUnit: BaseUnit): { name: string; units: string } {
  const units = unitsFromPack(pack);
  return units && comesInStrips(baseUnit)
    ? { name: `Strip of ${units}`, units }
    : { name: pack.trim() || 'Pack of 1', units: '1' };
}

/** The first thing that is missing before a photographed bill's new medicines can be added. */
export function missingIn(items: readonly NewMedicineItem[]): Message {
  if (!items.every(isScheduled)) return message('purchasing.billPhoto.needSchedule');
  const isIncomplete = items.some(({ name, units }) => !name.trim() || !isPackSize(units));
  return isIncomplete ? message('purchasing.billPhoto.needNameUnits') : null;
}

/** Where the tax master's new rates come from. */
interface RateSource {
  effectiveFrom: string;
  sourceReference: string;
  verifiedBy: string;
  verifiedOn: string;
}

/** Names the bill as the source of new HSN codes. These words stay in the tax master, so they are English. */
export function billAsSource(
  { invoiceDate, invoiceNumber }: Pick<InvoiceFields, 'invoiceDate' | 'invoiceNumber'>,
  supplierName: string | undefined,
  readBy: string | null | undefined,
): RateSource {
  const today = todayIst();
  const source = `Supplier bill ${invoiceNumber || '(no number)'}${supplierName ? ` (${supplierName})` : ''}`;
  return {
    effectiveFrom: isIsoDate(invoiceDate) && invoiceDate <= today ? invoiceDate : today,
    sourceReference: source.slice(0, 200),
    verifiedBy: (readBy || 'Staff').slice(0, 100),
    verifiedOn: today,
  };
}

interface Catalogue {
  api: ApiClient;
  lines: FormLines<ReceiptFormLine>;
  /** Null for who may not change the tax master. */
  rates: RateSource | null;
}

/**
 * Adds the medicines one after another and puts each on the lines that name it, so that what a failure leaves over
 * can be added again. Customers get the discount, in percent, on all of them. Gives the HSN codes that the tax master
 * got with them.
 */
export async function addMedicines(
  items: readonly ScheduledItem[],
  defaultDiscountPercent: number,
  { api, lines, rates }: Catalogue,
): Promise<string[]> {
  const newCodes = new Set<string>();
  for (const item of items) {
    const product = (await withPack(item)) ?? (await create(item));
    const packs = activePacks(product);
    const pack = packs.find(({ unitsPerPack }) => unitsPerPack === Number(item.units)) ?? defaultPack(packs);
    lines.update((all) => {
      const named = linesLike(all, item.key);
      return all.map((line) => {
        if (named.includes(line)) return { ...line, product, packId: pack?.id ?? '', fromBill: null };
        return line.product?.id === product.id ? { ...line, product } : line;
      });
    });
  }
  return [...newCodes];

  /** A medicine that is on the bill in two sizes is one product with two packs. */
  async function withPack({ name, baseUnit, packName, units }: NewMedicineItem): Promise<Product | null> {
    const products = lines.get().lines.map(({ product }) => product);
    const known = products.find(
      (product) => product && product.baseUnit === baseUnit && plainName(product.name) === plainName(name),
    );
    if (!known) return null;
    const unitsPerPack = Number(units);
    const hasPack = activePacks(known).some((pack) => pack.unitsPerPack === unitsPerPack);
    return hasPack ? known : addPack(api, known.id, { name: packName.trim(), unitsPerPack });
  }

  async function create(item: ScheduledItem): Promise<Product> {
    const medicine = newProduct(item, defaultDiscountPercent);
    try {
      return await createProduct(api, medicine);
    } catch (error) {
      const code = error instanceof ApiError ? (error.code ?? '') : '';
      if (!code.startsWith('product.hsn_')) throw error;
      const isAdded = code === 'product.hsn_unknown' && (await addCode(item));
      const withoutCode = { ...medicine, product: { ...medicine.product, hsnCode: null } };
      return createProduct(api, isAdded ? medicine : withoutCode);
    }
  }

  /** Adds an unknown HSN code with the GST that the bill charges; a medicine can do without. */
  async function addCode({ hsn, name, ratePercent }: NewMedicineItem): Promise<boolean> {
    const code = hsn.trim();
    const percent = Number(ratePercent);
    if (newCodes.has(code)) return true;
    if (!rates || !code || !(percent > 0)) return false;
    const rule = {
      treatment: 'Taxable' as const,
      ratePercent: percent,
      cessPercent: 0,
      effectiveTo: null,
      ...rates,
      notes: 'GST rate as printed on the supplier bill; check it with your GST practitioner.',
    };
    try {
      const { id } = await addHsnCode(api, { code, description: name.slice(0, 300) });
      await addRateRule(api, id, rule);
    } catch {
      return false;
    }
    newCodes.add(code);
    return true;
  }
}

function newProduct(item: ScheduledItem, defaultDiscountPercent: number): NewProduct {
  const { schedule } = item;
  return {
    product: {
      name: item.name.trim(),
      genericName: null,
      composition: null,
      dosageForm: null,
      manufacturerId: null,
      hsnCode: optional(item.hsn),
      schedule,
      requiresPrescription: PRESCRIPTION_SCHEDULES.includes(schedule),
      isNarcotic: false,
      allowLooseSale: false,
      storage: 'Ambient',
      notes: null,
      shelfCode: '',
      defaultDiscountPercent,
    },
    baseUnit: item.baseUnit,
    firstPack: { name: item.packName.trim(), unitsPerPack: Number(item.units) },
  };
}
