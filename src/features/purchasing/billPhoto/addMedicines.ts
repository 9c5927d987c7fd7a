import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import type { FormLines } from '@/components/forms/useFormLines';
import { activePacks, addPack, defaultPack } from '@/features/catalog/products/pack';
import { createProduct, type NewProduct, type Product } from '@/features/catalog/products/product';
import { PRESCRIPTION_SCHEDULES, type Schedule } from '@/features/catalog/products/schedules';
import { addRateRule } from '@/features/setup/taxMaster/gstRateRule';
import { addHsnCode } from '@/features/setup/taxMaster/hsnCode';
import { isIsoDate, todayIst } from '@/format/dates';
import { optional } from '@/format/typed';
import { plainName } from '@/format/words';

import { linesLike, type NewMedicineItem } from './newMedicine';
import type { InvoiceFields } from '../receiptForm/receiptFields';
import type { ReceiptFormLine } from '../receiptForm/receiptLine';

/** What goes for all medicines that are added together. */
export interface MedicineRules {
  schedule: Schedule;
  /** What customers get off; 0 for none. */
  defaultDiscountPercent: number;
}

/** Where the tax master's new rates come from. */
interface RateSource {
  effectiveFrom: string;
  sourceReference: string;
  verifiedBy: string;
  verifiedOn: string;
}

/** The bill as a source; these words stay in the tax master, whatever language its next reader has. */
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
 * can be added again. Gives the HSN codes that the tax master got with them.
 */
export async function addMedicines(
  items: readonly NewMedicineItem[],
  rules: MedicineRules,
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

  async function create(item: NewMedicineItem): Promise<Product> {
    const medicine = newProduct(item, rules);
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

function newProduct(item: NewMedicineItem, { schedule, defaultDiscountPercent }: MedicineRules): NewProduct {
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
