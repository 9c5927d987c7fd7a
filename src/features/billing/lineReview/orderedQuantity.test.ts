/*
 * Checks how a spoken amount becomes a draft line: which pack is taken, when loose units are used
 * and when the user has to enter the quantity. `written` flattens a draft into one string and its
 * note, so that a table row can hold both. The second table covers amounts that the wrong pack
 * would multiply.
 */
import type { ProductPack } from '@/features/catalog/products/pack';

import { draftFor } from './orderedQuantity';

/**
 * The name decides the rest: "Strip" at the start makes the default, "(old)" at the end an
 * inactive pack. It is also the id, so expected lines can be read as pack names.
 */
const pack = (name: string, unitsPerPack: number): ProductPack => ({
  id: name,
  name,
  unitsPerPack,
  isDefault: name.startsWith('Strip'),
  isActive: !name.endsWith('(old)'),
});

const STRIP = pack('Strip of 10', 10);
const BOX = pack('Box of 10 strips', 100);
const BOTTLE = pack('Bottle', 1);

const tablets = (...packs: ProductPack[]) => ({ baseUnit: 'Tablet' as const, allowLooseSale: false, packs });
const loose = { ...tablets(STRIP), allowLooseSale: true };
const syrup = { baseUnit: 'Bottle' as const, allowLooseSale: false, packs: [BOTTLE] };

// In whole strips 30 / 10 = 3 fits, while 25 / 10 = 2.5 is left open. 1.1 × 10 gives
// 11.000000000000002, which has to be rounded before it counts as 11 whole tablets.
test.each([
  ['30 tablets', loose, 30, 'tablet', 'loose 30 × Strip of 10', null],
  [
    '30 tablets',
    tablets(STRIP),
    30,
    'tablet',
    'pack 3 × Strip of 10',
    'Sold in whole packs: 30 tablets is 3 × Strip of 10.',
  ],
  [
    '25 tablets',
    tablets(STRIP),
    25,
    'tablet',
    'pack ? × Strip of 10',
    'Sold in whole packs (Strip of 10): enter how many.',
  ],
  ['25 tablets', tablets(), 25, 'tablet', 'pack ? × none', 'Sold in whole packs: enter how many.'],
  ['2 bottles', syrup, 2, 'bottle', 'pack 2 × Bottle', null],
  [
    'half a strip',
    loose,
    0.5,
    'strip',
    'loose 5 × Strip of 10',
    '0.5 × Strip of 10 is 5 tablets, sold loose.',
  ],
  [
    '1.1 strips',
    loose,
    1.1,
    'strip',
    'loose 11 × Strip of 10',
    '1.1 × Strip of 10 is 11 tablets, sold loose.',
  ],
  [
    'half a strip',
    tablets(STRIP),
    0.5,
    'strip',
    'pack ? × Strip of 10',
    'Packs are sold whole (Strip of 10): enter how many.',
  ],
  ['two boxes', tablets(STRIP, BOX), 2, 'pack', 'pack 2 × Box of 10 strips', null],
  ['two boxes', tablets(STRIP), 2, 'pack', 'pack 2 × Strip of 10', null],
  ['two boxes', tablets(pack('Box (old)', 100), STRIP), 2, 'pack', 'pack 2 × Strip of 10', null],
  ['two', tablets(BOX, STRIP), 2, null, 'pack 2 × Strip of 10', null],
  ['some', tablets(STRIP), null, null, 'pack 1 × Strip of 10', 'Quantity not heard: check it before adding.'],
])('%s of %j', (_said, product, quantity, unit, line, note) => {
  expect(written(draftFor(product, { quantity, unit }))).toEqual([line, note]);
});

// Two strips are 20 tablets, but two boxes would be 200. So the strip has to be found behind the
// box, and where only the box is sold nothing is filled in.
test.each([
  ['2 strips, when the box is listed first', tablets(BOX, STRIP), 'strip', 'pack 2 × Strip of 10'],
  ['2 strips, when only boxes of them are sold', tablets(BOX), 'strip', 'pack ? × Box of 10 strips'],
  ['2 pieces of what comes in strips', tablets(STRIP), 'piece', 'pack ? × Strip of 10'],
  ['2 tablets of a syrup', syrup, 'tablet', 'pack ? × Bottle'],
])('%s are never more than was asked for', (_case, product, unit, line) => {
  expect(written(draftFor(product, { quantity: 2, unit }))[0]).toBe(line);
});

function written({ mode, quantity, packId, note }: ReturnType<typeof draftFor>) {
  return [`${mode} ${quantity || '?'} × ${packId ?? 'none'}`, note];
}
