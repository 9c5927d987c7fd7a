/*
 * Checks the path from the server's rows to what the user reads: grouping by batch, the order and
 * titles of the sections, the bars by month and the chart itself. The rows come from one small
 * factory, and the tests change only the fields they are about. Where the day matters to the bars
 * it is passed in, whereas the drawn chart uses the clock.
 */
import { screen } from '@testing-library/react-native';

import { t } from '@/i18n/translate';
import { renderInApp } from '@/testing/renderInApp';

import { groupExpiring, type ExpiringStockRow } from './expiringStock';
import { expirySections } from './expiringTexts';
import { ExpiryChart, expiryBars } from './ExpiryChart';

/**
 * Two calls with the same batchId make rows of the same batch; the change is spread last and so
 * wins over the defaults.
 */
const row = (batchId: string, change: Partial<ExpiringStockRow> = {}): ExpiringStockRow => ({
  productId: `p-${batchId}`,
  productName: `Product ${batchId}`,
  batchId,
  batchNumber: batchId,
  expiryDate: '2026-04-30',
  status: 'NearExpiry',
  baseUnit: 'Tablet',
  onHand: 5,
  locationId: 'shop',
  locationName: 'Shop floor',
  ...change,
});

/**
 * The list goes by the status and not by the date, so both are set together here.
 */
const EXPIRED = { status: 'Expired', expiryDate: '2026-02-28' } as const;

// JSON.parse gets a text past the type of onHand, as a server might send it.
it('shows a batch once, with all places where it lies', () => {
  const [batch, ...others] = groupExpiring([
    row('a'),
    row('a', { onHand: 3, locationId: 'room', locationName: 'Store room' }),
    row('a', { onHand: JSON.parse('"2"') }),
  ]);
  expect(others).toEqual([]);
  // 5 + 3 + 2 = 10, with the text "2" counted as a number. Each row adds an entry to locations,
  // even when it repeats a place.
  expect(batch).toMatchObject({ onHand: 10, locations: [{ onHand: 5 }, { locationName: 'Store room' }, {}] });
  // Rows without a batchId are keyed by their position, row-0 and row-1, so they don't merge into
  // one batch.
  expect(groupExpiring([row(''), row('')])).toHaveLength(2);
});

it('lists what has expired first, then by month and name', () => {
  const batches = groupExpiring([
    row('later', { expiryDate: '2026-05-31' }),
    row('b'),
    row('a'),
    row('old', EXPIRED),
    row('undated', { expiryDate: null }),
  ]);
  // A missing date compares as an empty text and so sorts before the dated batches, but after the
  // expired one. a and b share a date and fall back to the product name.
  expect(batches.map(({ batchId }) => batchId)).toEqual(['old', 'undated', 'a', 'b', 'later']);
  expect(expirySections(batches).map(({ title, subtitle }) => `${title}: ${subtitle}`)).toEqual([
    'Expired: 1 batch',
    'No expiry date: 1 batch',
    'April 2026: 2 batches',
    'May 2026: 1 batch',
  ]);
});

it('counts each batch once in the bar of its month', () => {
  // a appears twice but counts once, so with b April has 2. January 2027 lies beyond the four
  // months that have a bar of their own.
  const rows = [row('a'), row('a'), row('b'), row('old', EXPIRED), row('far', { expiryDate: '2027-01-31' })];
  const bars = expiryBars(t, rows, '2026-03-10').filter(({ value }) => value > 0);
  expect(bars.map(({ key, words }) => `${key}: ${words}`)).toEqual([
    'expired: 1 batch',
    '2026-04: 2 batches',
    'later: 1 batch',
  ]);
});

it('draws no month without a batch, and no chart of a single bar', async () => {
  // The chart reads the day from the clock, so the other date lies in 2099 to stay among the later
  // ones.
  const expired = row('old', EXPIRED);
  await renderInApp(
    <>
      <ExpiryChart rows={[expired, row('far', { expiryDate: '2099-01-31' })]} title="Two" subtitle="" />
      <ExpiryChart rows={[expired]} title="One" subtitle="" />
    </>,
  );
  // Waiting for the first chart makes sure that rendering is done before the second is found
  // missing.
  expect(await screen.findByLabelText(/Expired: 1 batch. Later: 1 batch/)).toBeTruthy();
  expect(screen.queryByText('One')).toBeNull();
});
