/*
 * Checks the date ranges of the periods, the figures and bars built from daily sales, and the
 * sentence read aloud. Every case passes its own date for today, so the results don't depend on
 * when the tests run. The expected texts are the English ones.
 */
import { t } from '@/i18n/translate';

import { periodRange, salesSummary, salesView } from './salesReport';

const TODAY = '2025-03-15';

// The last two rows guard the step back over a leap February and over the turn of a year.
it.each([
  ['7d', TODAY, '2025-03-09', TODAY, 'Last 7 days'],
  ['30d', TODAY, '2025-02-14', TODAY, 'Last 30 days'],
  ['90d', TODAY, '2024-12-15', TODAY, 'Last 90 days'],
  ['month', TODAY, '2025-03-01', TODAY, 'Mar 2025 so far'],
  ['lastMonth', TODAY, '2025-02-01', '2025-02-28', 'Feb 2025'],
  ['lastMonth', '2024-03-31', '2024-02-01', '2024-02-29', 'Feb 2024'],
  ['lastMonth', '2025-01-01', '2024-12-01', '2024-12-31', 'Dec 2024'],
] as const)('%s on %s is from %s to %s: %s', (period, today, from, to, scope) => {
  expect(periodRange(t, period, today)).toMatchObject({ from, to, scope, partial: period !== 'lastMonth' });
});

/**
 * With no refunds, gross and net sales are equal; a day has one bill unless told otherwise.
 */
const day = (date: string, netSales: number, invoices = 1) => ({
  date,
  invoices,
  sales: netSales,
  refunds: 0,
  netSales,
});

it('adds up a week, names its best day and reads it out', () => {
  // The days are out of order, and 8 March lies one day before the week, so its 999 must not be
  // counted: 3000 + 3000 - 50 = 5950.
  const days = [
    day('2025-03-08', 999),
    day('2025-03-10', 3000, 20),
    day(TODAY, 3000, 22),
    day('2025-03-12', -50, 0),
  ];
  const view = salesView(t, days, '7d', TODAY);
  expect(view).toMatchObject({ netSales: 5950, invoices: 42, average: 5950 / 42, nonZero: 3 });
  expect(view.bars.map(({ label }) => label)).toEqual(['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Today']);
  expect(view.bars.at(-1)).toMatchObject({
    title: 'Sat, 15 Mar (so far)',
    highlight: true,
    caption: '22 bills',
  });
  // Monday and today tie at 3000, and the earlier one is named as best.
  expect(salesSummary(t, view)).toBe(
    'Net sales, last 7 days. Total ₹5,950.00 from 42 bills. Best day Mon, 10 Mar, ₹3,000.00.',
  );
});

it('draws a quarter by weeks, and a month that has just begun by its dates', () => {
  const quarter = salesView(t, [day('2024-12-15', 10), day(TODAY, 20)], '90d', TODAY);
  expect(quarter.bars).toHaveLength(13);
  expect(quarter.bars[0]).toMatchObject({ key: '2024-12-15', label: '15 Dec', value: 10 });
  expect(quarter.best?.title).toBe('This week (so far)');
  expect(salesView(t, [], 'month', '2025-03-02').bars.map(({ label }) => label)).toEqual(['1 Mar', '2 Mar']);
});

// A day with only a refund has no bills to divide by and can't be the best, yet its bar still
// counts as not zero.
it('knows no average and no best day where nothing was sold', () => {
  expect(salesView(t, [day('2025-03-12', -50, 0)], '7d', TODAY)).toMatchObject({
    netSales: -50,
    average: null,
    best: null,
    nonZero: 1,
  });
});
