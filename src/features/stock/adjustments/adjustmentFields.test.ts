/*
 * Checks how a written line of a correction is completed, judged and turned into what the server
 * takes. The cases build a line with `line`, which changes a usable default, and a setting with
 * `under`, and pass both to `readLine`, `problemsOf` or `requestLine`. The latter two build on
 * `readLine`, so its proposals also show in their results.
 */
import { messageText } from '@/i18n/message';
import { testProduct } from '@/testing/products';

import type { AdjustmentReason } from './adjustment';
import {
  emptyLine,
  problemsOf,
  readLine,
  requestLine,
  underOtherReason,
  type AdjustmentFormLine,
} from './adjustmentFields';
import type { ProductBatch } from '../batches/batch';
import type { Location } from '../locations/location';

const SHOP: Location = {
  id: 'shop',
  name: 'Shop floor',
  code: null,
  kind: 'Store',
  parentId: null,
  path: 'Shop floor',
  isActive: true,
  isDefaultReceiving: true,
  version: 1,
};
const ROOM: Location = { ...SHOP, id: 'room', name: 'Store room', path: 'Store room' };

/**
 * Apart from the id, which doubles as the batch number, only the status tells these batches apart.
 */
const batch = (id: string, status: ProductBatch['status']): ProductBatch => ({
  id,
  status,
  batchNumber: id,
  expiryDate: '2027-01-31',
});
const BATCHES = [batch('old', 'Expired'), batch('good', 'Ok')];

/**
 * `change` is spread last, so an explicit null or empty value wins over the default. Location and
 * batch stay undefined here, which leaves them to the proposals of `readLine`.
 */
const line = (change: Partial<AdjustmentFormLine> = {}): AdjustmentFormLine => ({
  ...emptyLine(),
  product: testProduct({ id: 'p1', name: 'Paracetamol 650 mg Tablets' }),
  batches: BATCHES,
  quantity: '2.5',
  ...change,
});
const under = (reason: AdjustmentReason, locations = [SHOP]) => ({ reason, locations });

it('offers the batch that suits the reason, for as long as the user has chosen none', () => {
  expect(readLine(line(), under('Damage')).batchId).toBe('good');
  expect(readLine(line(), under('ExpiryWriteOff')).batchId).toBe('old');
  expect(readLine(line({ batchId: 'good' }), under('ExpiryWriteOff')).batchId).toBe('good');
});

// CountDifference leaves the direction to the line, and a new line adds. So an empty batch list or
// a typed batch number suggests a new batch, but with direction -1 the sign rules it out before
// either counts.
it.each<[AdjustmentReason, Partial<AdjustmentFormLine>, boolean]>([
  ['OpeningStock', {}, true],
  ['OpeningStock', { isNewBatch: false }, false],
  ['CountDifference', {}, false],
  ['CountDifference', { batches: [] }, true],
  ['CountDifference', { batchNumber: 'AX1' }, true],
  ['CountDifference', { batches: [], direction: -1 }, false],
  ['Damage', { batches: [] }, false],
  ['Damage', { isNewBatch: true }, false],
])('under %s with %p it asks for a new batch: %p', (reason, change, isNewBatch) => {
  expect(readLine(line(change), under(reason)).isNewBatch).toBe(isNewBatch);
});

it('goes on removing what was to be written off, also for a reason that may add', () => {
  const lost = underOtherReason(line(), 'Lost');
  expect(requestLine(lost, under('Other')).quantity).toBe(-2.5);
  expect(requestLine({ ...emptyLine('Damage'), quantity: '3' }, under('Other')).quantity).toBe(-3);
  expect(requestLine(underOtherReason(lost, 'OpeningStock'), under('Other')).quantity).toBe(2.5);
});

it('fills in the only location, and no other', () => {
  expect(readLine(line(), under('Lost')).locationId).toBe('shop');
  expect(readLine(line(), under('Lost', [SHOP, ROOM])).locationId).toBe('');
  // An empty text is a choice that has been lost, not one left open: `??` keeps it, and the user
  // has to choose again.
  expect(readLine(line({ locationId: '' }), under('Lost')).locationId).toBe('');
});

// The expected messages are complete: a further problem fails the case too. The default quantity
// of 2.5 is why the first case has no message about it.
it.each<[string, Partial<AdjustmentFormLine>, AdjustmentReason, Record<string, string>]>([
  [
    'nothing is chosen',
    { product: null, locationId: '', batches: [] },
    'Lost',
    {
      product: 'Choose a product.',
      locationId: 'Choose a location.',
      batchId: 'Choose the batch.',
    },
  ],
  [
    'the batches could not be loaded',
    { batches: null },
    'Damage',
    { batchId: "Couldn't load its stock here. Choose it again to retry." },
  ],
  [
    'the pack was not copied',
    { expiry: '13/2027', mrp: '0' },
    'OpeningStock',
    {
      batchNumber: 'Enter the batch number from the pack.',
      expiry: 'Enter the expiry as on the pack, e.g. 08/2027.',
      mrp: 'Enter the MRP printed on the pack.',
    },
  ],
  ...['0', '-1', '1,5', '.5', ''].map(
    (quantity) =>
      [`the quantity is "${quantity}"`, { quantity }, 'Lost', { quantity: 'Enter a quantity above 0.' }] as [
        string,
        Partial<AdjustmentFormLine>,
        AdjustmentReason,
        Record<string, string>,
      ],
  ),
  ['all is well', { quantity: '0.125' }, 'Lost', {}],
])('says what is missing when %s', (_case, change, reason, expected) => {
  const problems = Object.entries(problemsOf(line(change), under(reason)));
  expect(Object.fromEntries(problems.map(([field, said]) => [field, messageText(said)]))).toEqual(expected);
});

it('takes stock away with a minus, and reads an expiry also without its slash', () => {
  expect(requestLine(line(), under('Lost'))).toMatchObject({
    quantity: -2.5,
    batchId: 'good',
    newBatch: null,
  });
  // No pack is chosen, so the MRP goes with the default pack of the product. The expiry 0827
  // becomes the last day of that month.
  const opening = line({ batchNumber: ' LT2601 ', expiry: '0827', mrp: '45.50' });
  expect(requestLine(opening, under('OpeningStock'))).toMatchObject({
    quantity: 2.5,
    batchId: null,
    newBatch: { batchNumber: 'LT2601', expiryDate: '2027-08-31', mrp: 45.5, mrpPackId: 'p1-strip' },
  });
});
