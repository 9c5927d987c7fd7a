import type { Demo } from './demoPharmacy';
import { MEDICINES, type Medicine } from './medicines';
import { PHARMACY } from './organizations';
import { createRandom, type Random } from './random';
import { SHOWCASE } from './showcase';
import type { BaseUnit, DosageForm, Product, ProductPack } from '../catalog/product';

/** Names that nobody else has; each maker sells some of the medicines. */
const MAKERS = ['Oshvira', 'Kelmuna', 'Pranjeya', 'Mirunoya', 'Dhavanta', 'Yuvrella', 'Shubroka', 'Tejunova'];
const OWN_LINE = 'Nirjhari Generics';
const MAKERS_PER_MEDICINE = [3, 4];

interface Packing {
  baseUnit: BaseUnit;
  /** What stands behind the strength in the product's name. */
  word: string;
  packs: [name: string, units: number][];
}

const STRIPS: Packing['packs'] = [
  ['Strip of 10', 10],
  ['Box of 10 strips', 100],
];

const single = (baseUnit: BaseUnit, word: string, name: string): Packing => ({
  baseUnit,
  word,
  packs: [[name, 1]],
});

const PACKINGS: Partial<Record<DosageForm, Packing>> = {
  Tablet: { baseUnit: 'Tablet', word: 'Tablets', packs: STRIPS },
  Capsule: { baseUnit: 'Capsule', word: 'Capsules', packs: STRIPS },
  Syrup: single('Bottle', 'Syrup', 'Bottle of 100 ml'),
  Suspension: single('Bottle', 'Suspension', 'Bottle of 60 ml'),
  Solution: single('Bottle', 'Solution', 'Bottle of 100 ml'),
  Drops: single('Bottle', 'Drops', 'Bottle of 10 ml'),
  Injection: single('Vial', 'Injection', 'Vial'),
  Ointment: single('Tube', 'Ointment', 'Tube of 20 g'),
  Cream: single('Tube', 'Cream', 'Tube of 15 g'),
  Gel: single('Tube', 'Gel', 'Tube of 30 g'),
  Inhaler: single('Piece', 'Inhaler', 'Inhaler'),
  Spray: single('Bottle', 'Spray', 'Bottle of 10 ml'),
  Powder: {
    baseUnit: 'Sachet',
    word: 'Sachet',
    packs: [
      ['Sachet', 1],
      ['Box of 20 sachets', 20],
    ],
  },
};

const OTHER_PACKING = single('Piece', '', 'Piece');

/** What is unusual about the products of the showcase. */
const SPECIAL: Record<string, Partial<Product>> = {
  [SHOWCASE.narcotic]: { isNarcotic: true },
  [SHOWCASE.confirmed]: { pharmacistConfirmationRequired: true },
  [SHOWCASE.inactive]: { isActive: false },
  [SHOWCASE.incomplete]: { hsnCode: null },
  [SHOWCASE.wholePacksOnly]: { allowLooseSale: false },
  [SHOWCASE.discounted]: { defaultDiscountPercent: 5 },
};

const PRESCRIBED = ['ScheduleH', 'ScheduleH1', 'ScheduleX'];

/** Numbers that begin with a 2 are given to no maker, so no real pack has one of these. */
const FIRST_GTIN = 299_451_021_000;

/** Each medicine from the pharmacy's own line and from a few makers. */
export function demoProducts({ state }: Demo): void {
  const random = createRandom('products');
  let position = 0;
  for (const medicine of MEDICINES) {
    for (const { strength } of medicine.strengths) {
      const makers = new Set<string | null>([null]);
      const count = 1 + random.pick(MAKERS_PER_MEDICINE);
      while (makers.size < count) makers.add(random.pick(MAKERS));
      for (const maker of makers)
        state.products.put(productOf(medicine, strength, maker, position++, random));
    }
  }
}

const PRICES = new Map(
  MEDICINES.flatMap(({ genericName, form, strengths }) =>
    strengths.map(({ strength, price }) => [`${form} ${genericName} ${strength}`, price]),
  ),
);

/** What one base unit usually costs; other makers mostly ask more than the own line. */
export function usualPrice({ name, composition, dosageForm, manufacturerName }: Product): number {
  const price = PRICES.get(`${dosageForm} ${composition}`) ?? 0;
  return manufacturerName === OWN_LINE ? price : (price * createRandom(name).between(95, 160)) / 100;
}

function productOf(
  { genericName, form, schedule, hsnCode }: Medicine,
  strength: string,
  maker: string | null,
  position: number,
  random: Random,
): Product {
  const { baseUnit, word, packs } = PACKINGS[form] ?? OTHER_PACKING;
  const name = [genericName, strength, word, maker && `(${maker})`].filter(Boolean).join(' ');
  const id = `p-${position + 1}`;
  const manufacturerName = maker ?? OWN_LINE;
  return {
    id,
    organizationId: PHARMACY,
    version: 1,
    name,
    genericName,
    composition: `${genericName} ${strength}`,
    dosageForm: form,
    manufacturerId: manufacturerName.toLowerCase().replace(' ', '-'),
    manufacturerName,
    hsnCode,
    schedule,
    requiresPrescription: PRESCRIBED.includes(schedule),
    isNarcotic: false,
    pharmacistConfirmationRequired: false,
    allowLooseSale: packs.length > 1,
    storage: genericName.startsWith('Insulin') ? 'Refrigerated' : 'Ambient',
    notes: null,
    shelfCode: `${genericName.charAt(0)}${random.pick('ABCD'.split(''))}${random.between(1, 6)}`,
    defaultDiscountPercent: null,
    baseUnit,
    isActive: true,
    source: 'Import',
    packs: packs.map(([packName, unitsPerPack], index) => packOf(id, packName, unitsPerPack, index)),
    barcodes: [
      barcode(id, 'Gtin', gtin(FIRST_GTIN + position), packs),
      ...(random.chance(10) ? [barcode(id, 'Internal', `NP-${10_000 + position}`, packs)] : []),
    ],
    ...SPECIAL[name],
  };
}

function packOf(productId: string, name: string, unitsPerPack: number, index: number): ProductPack {
  return { id: `${productId}-${index + 1}`, name, unitsPerPack, isDefault: index === 0, isActive: true };
}

function barcode(productId: string, kind: 'Gtin' | 'Internal', code: string, [pack]: Packing['packs']) {
  return { id: `${productId}-${code}`, code, kind, packName: pack?.[0] ?? '', isActive: true };
}

/** The twelve digits with the one that proves them: every second digit counts three times. */
export function gtin(digits: number): string {
  const sum = [...String(digits)].reduce(
    (total, digit, position) => total + Number(digit) * (position % 2 === 0 ? 1 : 3),
    0,
  );
  return `${digits}${(10 - (sum % 10)) % 10}`;
}
