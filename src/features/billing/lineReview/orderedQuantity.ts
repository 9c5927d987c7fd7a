import { activePacks, defaultPack, type ProductPack } from '@/features/catalog/products/pack';
import type { Product } from '@/features/catalog/products/product';
import { parseDecimal } from '@/format/typed';
import { t } from '@/i18n/translate';

import type { ReadingDraftLine, ReadingLine } from '../prescription/prescriptionReading';
import { writtenQuantity } from '../prescription/prescriptionTexts';
import { UNIT_WORDS, type UnitKey } from '../voiceOrder/orderWords';

/** A heard or read amount of a product in the form in which a bill can take it. */
export interface LineDraft {
  /** Whether `quantity` counts packs or single base units. */
  mode: 'pack' | 'loose';
  packId: string | null;
  /** As the user would type it; empty when only the user can tell. */
  quantity: string;
  /** What the user should know about it. */
  note: string | null;
}

/** A line that was checked and is to go on the bill. */
export interface AddedLine extends Omit<LineDraft, 'note'> {
  product: Product;
  source?: 'Voice' | 'Prescription';
}

type SoldProduct = Pick<Product, 'packs' | 'baseUnit' | 'allowLooseSale'>;

interface Amount {
  quantity?: number | null;
  /** A unit of spoken orders, or the product's own. */
  unit?: string | null;
}

/** What a pack may be called when somebody asks for "a pack". */
const PACK_NAMES = ['box', 'pack', 'carton'];

/** What tablets and capsules are counted in: "30 tablets" of a syrup are not 30 bottles. */
const SOLID_UNITS = ['tablet', 'capsule', 'piece', 'unit'];

/** Turns an amount into packs or loose units of a product; where it doesn't fit, the user enters how many. */
export function draftFor(product: SoldProduct, { quantity, unit }: Amount): LineDraft {
  const packs = activePacks(product);
  const pack = packNamed(packs, unit) ?? defaultPack(packs);
  if (quantity == null) return inPacks(pack, 1, t('voice.draft.quantityNotHeard'));

  const isSolid = unit === 'tablet' || unit === 'capsule';
  const isOwnUnit = unit === ownUnit(product) && unit !== 'strip';
  if (isSolid && !SOLID_UNITS.includes(ownUnit(product))) return leftOpen('wholePacks', pack);
  if (isSolid || isOwnUnit) return draftUnits(product, quantity, unit);
  if (pack && isInside(pack, unit)) return leftOpen('packsWhole', pack);
  return draftPacks(product, pack, quantity);
}

/** The quantity of a read product: the server's own, else the written one. */
export function draftQuantity(
  product: Product,
  line: Pick<ReadingLine, 'quantity'> | null,
  draft: ReadingDraftLine | null,
): LineDraft {
  const packs = activePacks(product);
  const usual = defaultPack(packs);
  if (draft?.quantity != null && draft.quantityMode === 'Packs') {
    const pack = packs.find(({ id }) => id === draft.packId) ?? usual;
    return draftFor({ ...product, packs: pack ? [pack] : [] }, { quantity: draft.quantity });
  }
  if (draft?.quantity != null && draft.quantityMode === 'BaseUnits') {
    return draftFor(product, { quantity: draft.quantity, unit: ownUnit(product) });
  }

  const leftOpen = (note: string): LineDraft => ({
    mode: 'pack',
    packId: usual?.id ?? null,
    quantity: '',
    note,
  });
  const written = line?.quantity;
  if (written?.value == null) return leftOpen(t('prescriptions.quantity.missing'));
  const unit = !written.unit || written.unit === 'unit' ? ownUnit(product) : written.unit;
  // "100 ml" of a syrup is one bottle, not a hundred.
  const isCountable = unit === ownUnit(product) || Object.hasOwn(UNIT_WORDS, unit);
  return !draft && written.value > 0 && isCountable
    ? draftFor(product, { quantity: written.value, unit })
    : leftOpen(t('prescriptions.quantity.unmapped', { quantity: writtenQuantity(written) }));
}

/** Whether a line can be sold as it stands: whole packs, or loose units of what may be sold loose. */
export function quantityOk(
  { mode, quantity }: Pick<LineDraft, 'mode' | 'quantity'>,
  product: Pick<Product, 'allowLooseSale'> | null,
): boolean {
  const number = parseDecimal(quantity) ?? 0;
  return number > 0 && (mode === 'loose' ? Boolean(product?.allowLooseSale) : Number.isInteger(number));
}

/** The product's base unit as amounts name it. */
function ownUnit({ baseUnit }: Pick<Product, 'baseUnit'>): string {
  return baseUnit?.toLowerCase() ?? 'unit';
}

function draftUnits(product: SoldProduct, quantity: number, unit: string): LineDraft {
  if (product.allowLooseSale) return loose(product, quantity);
  const pack = defaultPack(activePacks(product));
  const packs = quantity / (pack?.unitsPerPack ?? NaN);
  if (!pack || !Number.isInteger(packs)) return leftOpen('wholePacks', pack);
  const amounts = { units: amountText(quantity, unit), count: packs, pack: pack.name };
  return inPacks(pack, packs, pack.unitsPerPack > 1 ? t('voice.draft.wholePacksExact', amounts) : null);
}

function draftPacks(product: SoldProduct, pack: ProductPack | undefined, quantity: number): LineDraft {
  if (Number.isInteger(quantity)) return inPacks(pack, quantity);
  const units = toThousandths(quantity * (pack?.unitsPerPack ?? NaN));
  if (!pack || !product.allowLooseSale || !Number.isInteger(units)) return leftOpen('packsWhole', pack);
  const amounts = { heard: quantity, pack: pack.name, units: amountText(units, ownUnit(product)) };
  return loose(product, units, t('voice.draft.soldLoose', amounts));
}

/** "Strip of 10" rather than "Box of 10 strips" for a strip. */
function packNamed(packs: ProductPack[], unit: Amount['unit']): ProductPack | undefined {
  const words = wordsFor(unit);
  return (
    packs.find(({ name }) => words.some((word) => name.toLowerCase().startsWith(word))) ??
    packs.find(({ name }) => words.some((word) => name.toLowerCase().includes(word)))
  );
}

/** Two strips are not two boxes of ten strips, and ten pieces may be ten tablets or ten strips. */
function isInside({ name, unitsPerPack }: ProductPack, unit: Amount['unit']): boolean {
  const [title = '', contents = ''] = name.toLowerCase().split(' of ');
  const isIn = (text: string) => wordsFor(unit).some((word) => text.includes(word));
  return !isIn(title) && (isIn(contents) || (unit === 'piece' && unitsPerPack > 1));
}

function wordsFor(unit: Amount['unit']): string[] {
  if (unit === 'pack') return PACK_NAMES;
  return unit ? [unit] : [];
}

function inPacks(pack: ProductPack | undefined, quantity: number, note: string | null = null): LineDraft {
  return { mode: 'pack', packId: pack?.id ?? null, quantity: String(quantity), note };
}

function loose(product: SoldProduct, quantity: number, note: string | null = null): LineDraft {
  const pack = defaultPack(activePacks(product));
  return { mode: 'loose', packId: pack?.id ?? null, quantity: String(quantity), note };
}

function leftOpen(reason: 'wholePacks' | 'packsWhole', pack: ProductPack | undefined): LineDraft {
  const note = pack ? t(`voice.draft.${reason}Pack`, { pack: pack.name }) : t(`voice.draft.${reason}`);
  return { mode: 'pack', packId: pack?.id ?? null, quantity: '', note };
}

/** "3 tablets". */
function amountText(count: number, unit: string): string {
  const defaultValue = `${count} ${unit}${count === 1 ? '' : 's'}`;
  return t(`voice.units.${unit as UnitKey}`, { count, n: count, defaultValue });
}

/** 1.1 strips of ten are eleven tablets, not 11.000000000000002. */
function toThousandths(value: number): number {
  return Math.round(value * 1000) / 1000;
}
