/*
 * Checks how a prescription's quantity becomes packs or loose units. Each row gives a product, the
 * written quantity and the draft, then the expected line as "mode quantity pack" and its note. A
 * draft with a quantity wins over the written one, and what can't be mapped is left open with a
 * note.
 */
import type { ProductPack } from '@/features/catalog/products/pack';
import type { Product } from '@/features/catalog/products/product';

import { draftQuantity } from './orderedQuantity';
import type { ReadingDraftLine, WrittenQuantity } from '../prescription/prescriptionReading';

const pack = (id: string, name: string, unitsPerPack: number): ProductPack => ({
  id,
  name,
  unitsPerPack,
  isDefault: id === 'strip',
  isActive: id !== 'old',
});

/**
 * The box is listed first but the strip is the default, so "strip" in a result shows that the
 * default was used and not simply the first pack.
 */
const tablets = {
  baseUnit: 'Tablet',
  allowLooseSale: true,
  packs: [
    pack('box', 'Box of 10 strips', 100),
    pack('strip', 'Strip of 10', 10),
    pack('old', 'Strip of 15', 15),
  ],
} as Product;
/**
 * One unit per pack: 2 / 1 gives 2 whole bottles, and no note, as nothing was converted.
 */
const syrup = {
  baseUnit: 'Bottle',
  allowLooseSale: false,
  packs: [pack('bottle', 'Bottle 100 ml', 1)],
} as Product;

const inPacks = (quantity: number | null, packId: string | null = null) =>
  ({ quantity, packId, quantityMode: 'Packs' }) as ReadingDraftLine;

const UNMAPPED = (said: string) =>
  `The prescription says ${said}, which doesn't map to this product's packs: enter how many.`;

// One and a half strips are 1.5 × 10 = 15 tablets, which may be sold loose. A draft without a
// quantity still keeps the written one from being counted: it is only quoted in the note.
test.each<[string, Product, WrittenQuantity | null, ReadingDraftLine | null, string, string | null]>([
  ['two packs of the draft', tablets, null, inPacks(2, 'box'), 'pack 2 box', null],
  ['a draft with a retired pack', tablets, null, inPacks(2, 'old'), 'pack 2 strip', null],
  [
    'one and a half strips, not boxes',
    tablets,
    null,
    inPacks(1.5, 'strip'),
    'loose 15 strip',
    '1.5 × Strip of 10 is 15 tablets, sold loose.',
  ],
  [
    'ten units of the draft',
    tablets,
    null,
    { ...inPacks(10), quantityMode: 'BaseUnits' },
    'loose 10 strip',
    null,
  ],
  [
    'a draft without a quantity',
    tablets,
    { value: 3, unit: 'tube' },
    inPacks(null),
    'pack ? strip',
    UNMAPPED('3 tubes'),
  ],
  ['written tablets', tablets, { value: 15, unit: 'tablet' }, null, 'loose 15 strip', null],
  ['a written number', syrup, { value: 2, unit: 'unit' }, null, 'pack 2 bottle', null],
  [
    '100 ml, which are not 100 bottles',
    syrup,
    { value: 100, unit: 'ml' },
    null,
    'pack ? bottle',
    UNMAPPED('100 ml'),
  ],
  ['no tablets at all', tablets, { value: 0, unit: 'tablet' }, null, 'pack ? strip', UNMAPPED('0 tablets')],
  ['no quantity', tablets, null, null, 'pack ? strip', 'No quantity on the prescription: enter how many.'],
])('drafts %s', (_case, product, quantity, draft, line, note) => {
  const drafted = draftQuantity(product, { quantity }, draft);
  // An empty quantity is printed as "?".
  expect(`${drafted.mode} ${drafted.quantity || '?'} ${drafted.packId}`).toBe(line);
  expect(drafted.note).toBe(note);
});
