/*
 * Pins down the borders at which the texts and colours of a batch change, and which place or batch
 * a form starts with. The day is passed in as 2026-03-10, so the results don't depend on when the
 * tests run.
 */
import { fullestPlace, offeredBatch, type ProductBatch } from './batch';
import { expiryIcon, relativeExpiry } from './batchTexts';

// The rows stand on both sides of each border: 7 and 8 days part error from warning, 59 and 60
// days part days from months, and 90 and 91 days part warning from neutral.
it.each([
  ['2026-03-09', 'expired 1 day ago', 'error'],
  ['2026-03-10', 'expires today', 'error'],
  ['2026-03-17', 'in 7 days', 'error'],
  ['2026-03-18', 'in 8 days', 'warning'],
  ['2026-05-08', 'in 59 days', 'warning'],
  ['2026-05-09', 'in 2 months', 'warning'],
  ['2026-06-08T00:00:00Z', 'in 3 months', 'warning'],
  ['2026-06-09', 'in 3 months', 'neutral'],
])('says of %s how far it is', (expiry, text, tone) => {
  expect(relativeExpiry(expiry, '2026-03-10')).toMatchObject({ text, tone });
});

it('says nothing without a date', () => expect(relativeExpiry(null, '2026-03-10')).toBeNull());

it.each([
  ['Expired', '2027-01-31', 'error'],
  ['NearExpiry', '2026-03-12', 'error'],
  ['Ok', '2026-04-30', 'warning'],
  ['NearExpiry', '2027-01-31', 'warning'],
  ['Ok', '2027-01-31', 'success'],
])('colours a batch that is %s and expires on %s', (status, expiryDate, tone) => {
  expect(expiryIcon({ status, expiryDate }, '2026-03-10').status).toBe(tone);
});

it('takes the place that holds most, the first one of equals', () => {
  const place = (locationId: string, onHand: number) => ({ locationId, locationName: locationId, onHand });
  expect(fullestPlace([place('a', 2), place('b', 9), place('c', 9)])?.locationId).toBe('b');
  expect(fullestPlace([])).toBeUndefined();
});

it('offers what can be sold, but what has expired where that is written off', () => {
  const batch = (id: string, status: ProductBatch['status']) => ({
    id,
    status,
    batchNumber: id,
    expiryDate: '',
  });
  const batches = [batch('old', 'Expired'), batch('soon', 'NearExpiry'), batch('good', 'Ok')];
  expect(offeredBatch(batches)?.id).toBe('soon');
  expect(offeredBatch(batches, true)?.id).toBe('old');
  // Without the old batch nothing here has expired, so the search finds none and falls back to the
  // first of the list.
  expect(offeredBatch(batches.slice(1), true)?.id).toBe('soon');
  expect(offeredBatch([])).toBeUndefined();
});
