/*
 * Builds the demo catalog from the list of medicines. Each strength of a medicine becomes several
 * products, one of the pharmacy's own line and some from other makers, with packs, barcodes and a
 * shelf code. `demoProducts` stores the makers first, then the products, and last lets `showPacks`
 * change two products that it finds by name. `usualPrice` works out a price from a finished
 * product, because products carry none themselves.
 */
import type { BaseUnit } from '@/features/catalog/products/baseUnits';
import type { DosageForm } from '@/features/catalog/products/dosageForms';
import type { ProductPack } from '@/features/catalog/products/pack';
import type { Rupees } from '@/format/money';

import type { Demo } from './demo';
import { MEDICINES, type Medicine } from './medicines';
import { PHARMACY } from './organizations';
import { createRandom, type Random } from './random';
import { SHOWCASE } from './showcase';
import { gtin, ownNumbers } from '../catalog/barcode';
import { controlOf } from '../catalog/controlledSubstances';
import type { Product, ProductBarcode } from '../catalog/product';
import type { State } from '../records/state';

/** Names that nobody else has; each maker sells some of the medicines. */
const MAKERS = ['Oshvira', 'Kelmuna', 'Pranjeya', 'Mirunoya', 'Dhavanta', 'Yuvrella', 'Shubroka', 'Tejunova'];
/**
 * Products of this line are made with a null maker, which keeps the maker out of their names.
 */
const OWN_LINE = 'Nirjhari Generics';
/**
 * How many other makers sell one strength, besides the own line.
 */
const MAKERS_PER_MEDICINE = [3, 4];
/** A retired maker's products are still sold, but no other product gets that maker. */
const RETIRED_MAKER = 'Tejunova';

interface Packing {
  baseUnit: BaseUnit;
  /** What stands behind the strength in the product's name. */
  word: string;
  /**
   * Units are base units. The order matters: the first pack becomes the default and carries the
   * barcodes, and more than one pack means that loose sale is allowed.
   */
  packs: [name: string, units: number][];
}

/**
 * The box counts tablets or capsules, not strips: 10 strips of 10 make 100.
 */
const STRIPS: Packing['packs'] = [
  ['Strip of 10', 10],
  ['Box of 10 strips', 100],
];

/**
 * A packing whose only pack is one base unit, so its products get `allowLooseSale: false`.
 */
const single = (baseUnit: BaseUnit, word: string, name: string): Packing => ({
  baseUnit,
  word,
  packs: [[name, 1]],
});

/**
 * Forms that are missing here fall back to `OTHER_PACKING`.
 */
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
  [SHOWCASE.confirmed]: { pharmacistConfirmationRequired: true },
  [SHOWCASE.inactive]: { isActive: false },
  [SHOWCASE.incomplete]: { hsnCode: null },
  // Also among the first products of the whole list.
  'Acyclovir 5% Cream': { hsnCode: null },
  [SHOWCASE.wholePacksOnly]: { allowLooseSale: false },
  [SHOWCASE.discounted]: { defaultDiscountPercent: 5 },
};

const PRESCRIBED = ['ScheduleH', 'ScheduleH1', 'ScheduleX'];

/** Numbers that begin with a 2 are given to no maker, so no real pack has one of these. */
const FIRST_GTIN = 299_451_021_000;
/**
 * One below `FIRST_GTIN`. Positions count up from 0, so no product made by `productOf` gets this
 * number.
 */
const RETIRED_GTIN = 299_451_020_999;

/** Each medicine from the pharmacy's own line and from a few makers. */
export function demoProducts({ state }: Demo): void {
  for (const name of [OWN_LINE, ...MAKERS]) {
    const isActive = name !== RETIRED_MAKER;
    state.manufacturers.put({ id: makerId(name), organizationId: PHARMACY, name, isActive });
  }
  // One generator runs through the whole loop and into `productOf`. An extra draw anywhere shifts
  // what the products after it get.
  const random = createRandom('products');
  let position = 0;
  for (const medicine of MEDICINES) {
    for (const { strength } of medicine.strengths) {
      // Null stands for the own line, which is thus part of every strength.
      const makers = new Set<string | null>([null]);
      const count = 1 + random.pick(MAKERS_PER_MEDICINE);
      // The set ignores a maker drawn twice, so the loop draws until there are enough different
      // ones. A pick of 3 gives a count of 4: the own line and three makers. The count must not
      // exceed the number of makers plus one, or the loop would never end.
      while (makers.size < count) makers.add(random.pick(MAKERS));
      for (const maker of makers)
        state.products.put(productOf(medicine, strength, maker, position++, random));
    }
  }
  // Has to come after the loop, since it looks up finished products.
  showPacks(state);
}

/** A box with a label of the shop's own, and a strip that is no longer sold. */
function showPacks(state: State): void {
  const { products } = state;
  const [boxed] = products.where({ name: SHOWCASE.twoBatches });
  // The second pack is the box. Without the product or without a second pack this stays undefined,
  // and the step is skipped.
  const [box] = boxed?.packs.slice(1) ?? [];
  if (boxed && box) {
    const label = barcode(box, 'Internal', ownNumbers(state, boxed)());
    products.change(boxed.id, { barcodes: [...boxed.barcodes, label] });
  }
  // The old strip is appended, so the present packs keep their ids and the first stays the
  // default. With two packs there, it gets index 2 and an id ending in `-3`. Pack and barcode are
  // both switched off, as the helpers make them active.
  const [shrunk] = products.where({ name: SHOWCASE.prescription });
  if (shrunk) {
    const strip = { ...packOf(shrunk.id, 'Strip of 15', 15, shrunk.packs.length), isActive: false };
    const code = { ...barcode(strip, 'Gtin', gtin(RETIRED_GTIN)), isActive: false };
    products.change(shrunk.id, {
      packs: [...shrunk.packs, strip],
      barcodes: [...shrunk.barcodes, code],
    });
  }
}

/**
 * The price of one base unit, by form, name and strength. `usualPrice` builds the same key from
 * `dosageForm` and `composition`, so the wording of `composition` in `productOf` must not drift
 * from this.
 */
const PRICES = new Map(
  MEDICINES.flatMap(({ genericName, form, strengths }) =>
    strengths.map(({ strength, price }) => [`${form} ${genericName} ${strength}`, price]),
  ),
);

/** What one base unit of a product usually costs; other makers mostly ask more than the own line. */
export function usualPrice({ name, composition, dosageForm, manufacturerName }: Product): Rupees {
  // A product that is not in the medicine list costs 0.
  const price = PRICES.get(`${dosageForm} ${composition}`) ?? 0;
  // The generator is made from the product's name, so the markup hangs on the name and not on how
  // often or in which order prices are asked. At a price of 10, a draw of 120 gives 12.
  return manufacturerName === OWN_LINE ? price : (price * createRandom(name).between(95, 160)) / 100;
}

/**
 * Turns one strength of one maker into a product. The entry in `SPECIAL` is spread last, so that
 * it overrides the ordinary values; it is found by the complete name, including the maker in
 * brackets if there is one.
 */
function productOf(
  { genericName, form, schedule, hsnCode }: Medicine,
  strength: string,
  maker: string | null,
  position: number,
  random: Random,
): Product {
  const { baseUnit, word, packs } = PACKINGS[form] ?? OTHER_PACKING;
  // The filter drops parts that are not there, such as the null maker of the own line.
  const name = [genericName, strength, word, maker && `(${maker})`].filter(Boolean).join(' ');
  // Ids count from 1 while the barcode numbers add the position itself: position 0 is `p-1` with
  // `FIRST_GTIN`.
  const id = `p-${position + 1}`;
  const manufacturerName = maker ?? OWN_LINE;
  const ownPacks = packs.map(([packName, units], index) => packOf(id, packName, units, index));
  const [strip = packOf(id, '', 1, 0)] = ownPacks;
  return {
    id,
    organizationId: PHARMACY,
    version: 1,
    name,
    genericName,
    composition: `${genericName} ${strength}`,
    dosageForm: form,
    manufacturerId: makerId(manufacturerName),
    manufacturerName,
    hsnCode,
    schedule,
    requiresPrescription: PRESCRIBED.includes(schedule),
    isNarcotic: controlOf({ name }).isNarcotic,
    pharmacistConfirmationRequired: false,
    allowLooseSale: packs.length > 1,
    storage: genericName.startsWith('Insulin') ? 'Refrigerated' : 'Ambient',
    notes: null,
    shelfCode: `${genericName.charAt(0)}${random.pick('ABCD'.split(''))}${random.between(1, 6)}`,
    defaultDiscountPercent: null,
    baseUnit,
    isActive: true,
    source: 'Import',
    packs: ownPacks,
    barcodes: [
      barcode(strip, 'Gtin', gtin(FIRST_GTIN + position)),
      ...(random.chance(10) ? [barcode(strip, 'Internal', `NP-${10_000 + position}`)] : []),
    ],
    formerSchedules: [],
    ...SPECIAL[name],
  };
}

/**
 * The index decides both the id and the default: index 0 of `p-7` is `p-7-1` and the default pack.
 */
function packOf(productId: string, name: string, unitsPerPack: number, index: number): ProductPack {
  return { id: `${productId}-${index + 1}`, name, unitsPerPack, isDefault: index === 0, isActive: true };
}

/**
 * The code is part of the id, so one pack can carry several barcodes.
 */
function barcode(pack: ProductPack, kind: ProductBarcode['kind'], code: string): ProductBarcode {
  return { id: `${pack.id}-${code}`, code, kind, packId: pack.id, isActive: true };
}

/**
 * Replaces the first space only, which is enough for names of up to two words:
 * `nirjhari-generics`.
 */
function makerId(name: string): string {
  return name.toLowerCase().replace(' ', '-');
}
