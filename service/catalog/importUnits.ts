import { boxAndStrip, stripsIn, unitsFromPack } from '@/features/catalog/imports/packSizes';
import { BASE_UNITS, comesInStrips, type BaseUnit } from '@/features/catalog/products/baseUnits';
import type { DosageForm } from '@/features/catalog/products/dosageForms';
import { activePacks, type NewPack, type ProductPack } from '@/features/catalog/products/pack';

import type { Product } from './product';

/** Whole words, also right behind a digit: "10TAB". */
const words = (ways: string) => new RegExp(`(?<![a-z])(?:${ways})s?(?![a-z])`, 'i');

const TABLET = words('tab|tablet');
const CAPSULE = words('cap|capsule|softgel');

/** What shops and their old software write for a unit, or for what comes in one; the first that fits counts. */
const UNITS: readonly (readonly [BaseUnit, RegExp])[] = [
  ['Tablet', TABLET],
  ['Capsule', CAPSULE],
  ['Sachet', words('sach|sachet')],
  ['Ampoule', words('amp|ampule|ampoule')],
  ['Vial', words('vial|inj|injection')],
  ['Tube', words('tube|cream|oint|ointment|gel')],
  ['Bottle', words('bottle|btl|bott?|syrup|syp|syr|susp|suspension|drop|lotion|soln|solution|liq|liquid')],
];

const FORMS: readonly (readonly [DosageForm, RegExp])[] = [
  ['Tablet', TABLET],
  ['Capsule', CAPSULE],
  ['Syrup', words('syrup|syp|syr')],
  ['Suspension', words('susp')],
  ['Solution', words('soln|lotion')],
  ['Injection', words('inj|injection|vial|ampoule')],
  ['Ointment', words('oint')],
  ['Drops', words('drop')],
];

/** Words that are said of anything, also of strips and bottles. */
const PIECE = words('pc|piece|no|unit|each');
const ONE_PIECE = /^1\s*(?:pcs?|piece)\.?$/i;
const PACKET = words('pkt|packet|jar|tin|roll|kit|pair|set');

const MEASURE = /^(\d+(?:\.\d+)?)\s*(ml|l|ltr|mg|gm?s?|grams?|kg)\.?$/i;
const CONTENT = /(?<!\d)(\d+(?:\.\d+)?)\s*(ml|l|ltr|mc?g|gm?s?|grams?|kg|iu)\.?(?![a-z])/i;
/** More grams than this come in a jar or a box. */
const LARGEST_TUBE = 60;

const firstIn = <Value>(table: readonly (readonly [Value, RegExp])[], text: string) =>
  table.find(([, ways]) => ways.test(text))?.[0];

/** The unit that a word names; "PCS" and "STRIP" name none. */
export function unitFromWord(text: string): BaseUnit | undefined {
  return firstIn(UNITS, text) ?? BASE_UNITS.find((unit) => unit === text);
}

export function writtenForm(text: string): DosageForm | undefined {
  return firstIn(FORMS, text);
}

/**
 * The unit in which a product is counted. Many lists say "STRIP" or "PCS" of tablets too, so the form, the pack and
 * the name tell more than these. Undefined when nothing tells.
 */
export function writtenUnit(unit: string, form: string, pack: string, name: string): BaseUnit | undefined {
  const known = unitFromWord(unit);
  if (known) return known;
  const texts = `${form} ${pack} ${name}`;
  // Somebody has to look which of them it is.
  if (TABLET.test(texts) && CAPSULE.test(texts)) return undefined;
  const found = firstIn(UNITS, texts) ?? (PACKET.test(unit) ? 'Piece' : unitOfContent(pack));
  return found ?? (PIECE.test(unit) || ONE_PIECE.test(pack) ? 'Piece' : undefined);
}

/** "100ml" is a bottle, "15gm" a tube. */
function unitOfContent(pack: string): BaseUnit | undefined {
  const [, amount, measure] = MEASURE.exec(pack) ?? [];
  if (!measure) return undefined;
  if (/l/i.test(measure)) return 'Bottle';
  return /^g/i.test(measure) && Number(amount) <= LARGEST_TUBE ? 'Tube' : 'Piece';
}

/** How many units a pack holds. However much is in a bottle, a tube or a vial, it is one: "100ml". */
export function writtenPackSize(pack: string, unit: BaseUnit): number | undefined {
  const said = Number(unitsFromPack(pack));
  if (said) return said;
  if (comesInStrips(unit)) {
    const { strips, each } = stripsIn(pack);
    return strips * each || undefined;
  }
  if (unit === 'Millilitre' || unit === 'Gram') return Number(MEASURE.exec(pack)?.[1]) || undefined;
  const one = pack.trim().replace(/^1\s*[x*]\s*/i, '');
  const [, count = 1, word] = /^(\d+)?\s*([a-z]+)\.?$/i.exec(one) ?? [];
  if (word && (firstIn(UNITS, word) || PIECE.test(word) || PACKET.test(word))) return Number(count);
  // "5x2ml" may be five, or one of five.
  return one === '1' || (CONTENT.test(one) && !/\d\s*[x*]/i.test(one)) ? 1 : undefined;
}

/** The name that bills show for a pack which a list writes as "1*15", "10X10" or "100ML", such as "Strip of 15". */
export function packNameFor(written: string, unit: BaseUnit, unitsPerPack: number): string {
  const { strips, each } = stripsIn(written);
  const [, vessels] = CONTENT.test(written) ? [] : (/^(\d+)\s*[a-z]+\.?$/i.exec(written) ?? []);
  const isCount = (strips * each || Number(vessels)) === unitsPerPack;
  if (isCount && unitsPerPack === 1) return unit;
  if (isCount && comesInStrips(unit)) return strips > 1 ? `Box of ${strips} strips` : `Strip of ${each}`;
  if (isCount) return `Pack of ${unitsPerPack}`;
  const one = written.replace(/^1\s*[x*×]\s*(?=\d)/i, '');
  const word = one.replace(CONTENT, '');
  const saysOnlyContent = word !== one && (!/[a-z\d]/i.test(word) || unitFromWord(word));
  return unitsPerPack === 1 && saysOnlyContent
    ? `${unit === 'Piece' ? 'Pack' : unit} of ${contentOf(one)}`
    : one;
}

/** The strip in a box of strips: lists name the box, but price and sell the strip. Undefined for any other pack. */
export function stripInBox(written: string, unit: BaseUnit, unitsPerPack: number): NewPack | undefined {
  const pack = boxAndStrip(written);
  if (!comesInStrips(unit) || pack?.box !== unitsPerPack) return undefined;
  return { name: packNameFor(String(pack.strip), unit, pack.strip), unitsPerPack: pack.strip };
}

/** The packs that a name may mean: "10's" and "Strip of 10" are one, a bottle of 60 ml and one of 100 ml are two. */
export function packsLike(product: Product, name: string, unitsPerPack: number | undefined): ProductPack[] {
  return activePacks(product).filter(
    (pack) => pack.unitsPerPack === unitsPerPack && contentOf(pack.name) === contentOf(name),
  );
}

/** How much is in a bottle or a tube, in one way of writing: "100 ML" and "Bottle of 100 ml" are "100 ml". */
function contentOf(pack: string): string | undefined {
  const [, amount, measure = ''] = CONTENT.exec(pack) ?? [];
  const known = measure.toLowerCase();
  return amount && `${Number(amount)} ${/^[gl]/.test(known) ? known.slice(0, 1) : known}`;
}
