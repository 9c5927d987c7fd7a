/*
 * Checks the three ways in which dated rows become chart periods: filled days, weeks counted back
 * from a last day, and months of expiry. The cases sit on the edges of the periods, where a shift
 * of one day or month would change the result.
 */
import { bucketByMonth } from './bucketByMonth';
import { bucketWeeks } from './bucketWeeks';
import { zeroFillDays } from './zeroFillDays';

const NOTHING = { invoices: 0, sales: 0, refunds: 0, netSales: 0 };

describe('days', () => {
  test('that the server leaves out sold nothing, and the first of two rows of a day counts', () => {
    const rows = [
      { date: '2024-03-02', sales: 500, netSales: 480 },
      { date: '2024-03-02', sales: 1, netSales: 1 },
      { date: '2024-03-04', sales: 300, netSales: 300 },
      { date: '2024-04-01', sales: 9, netSales: 9 },
    ];
    expect(zeroFillDays(rows, '2024-03-01', '2024-03-04')).toEqual([
      { ...NOTHING, date: '2024-03-01' },
      { ...NOTHING, date: '2024-03-02', sales: 500, netSales: 480 },
      { ...NOTHING, date: '2024-03-03' },
      { ...NOTHING, date: '2024-03-04', sales: 300, netSales: 300 },
    ]);
  });

  // A reversed range gives a negative length, which is cut to 0. A day that doesn't exist, such as
  // 30 February, yields no rows instead of rolling over into March.
  test.each([
    ['2024-03-04', '2024-03-01'],
    ['2024-02-30', '2024-03-01'],
    ['2024-03-01', ''],
  ])('there are none from %p to %p', (first, last) => {
    expect(zeroFillDays(undefined, first, last)).toEqual([]);
  });
});

describe('weeks', () => {
  test('end on the given day and add up every figure of their days', () => {
    // Thirteen weeks are 91 days, so the first begins on 1 January and the rows on either side of
    // the range drop out. The text '3' isn't summed, and the week's own label replaces the sum of
    // the figure named label.
    const days = [
      { date: '2023-12-31', sales: 1000 },
      { date: '2024-01-01', sales: 100, units: 4, label: 7 },
      { date: '2024-01-07', sales: 50, units: 2, invoices: '3' },
      { date: '2024-03-31', sales: 20 },
      { date: '2024-04-01', sales: 1000 },
    ];
    const weeks = bucketWeeks(days, '2024-03-31');

    expect(weeks).toHaveLength(13);
    expect(weeks[0]).toEqual({
      ...NOTHING,
      key: '2024-01-01',
      start: '2024-01-01',
      end: '2024-01-07',
      label: 'Week of 1 Jan',
      sales: 150,
      units: 6,
    });
    expect(weeks[12]).toMatchObject({ start: '2024-03-25', end: '2024-03-31', sales: 20 });
  });

  // NaN fails every comparison, so the guard has to ask for at least 1 rather than reject what is
  // below it.
  test.each([0, -2, NaN])('there are none when %p are asked for', (count) => {
    expect(bucketWeeks([], '2024-03-31', count)).toEqual([]);
  });
});

describe('expiry months', () => {
  const batches = [
    { batchId: 'a', status: 'Active', expiryDate: '2024-12-31' },
    { batchId: 'a', status: 'Active', expiryDate: '2024-12-31' },
    { batchId: 'b', status: 'Active', expiryDate: '2025-01-01' },
    { batchId: 'c', status: 'Active', expiryDate: '2024-10-01' },
    { batchId: 'd', status: 'Active', expiryDate: '2025-03-15' },
    { batchId: 'e', status: 'Expired', expiryDate: '2030-01-01' },
    { batchId: 'f', status: 'Active', expiryDate: '' },
    { status: 'Active', expiryDate: '2025-01-20' },
    { status: 'Active', expiryDate: '2025-01-20' },
  ];

  // October is two months before the start and is moved up into December. January holds b and both
  // rows without an id, which can't be recognised as duplicates. Batch e counts as expired by its
  // status despite its date in 2030, and f has no date to count by.
  test('count each batch once, across the new year, with what is overdue in the first', () => {
    expect(bucketByMonth(batches, '2024-12-15', 3)).toEqual({
      expired: 1,
      months: [
        { key: '2024-12', label: 'Dec', count: 2 },
        { key: '2025-01', label: 'Jan', count: 3 },
        { key: '2025-02', label: 'Feb', count: 0 },
      ],
      later: 1,
    });
  });

  // With no months, the six dated batches that aren't expired all land in later. Without a valid
  // start they can't be placed at all, and only the status still counts.
  test('without months, or a date to begin with, only the sums are left', () => {
    expect(bucketByMonth(batches, '2024-12-15', 0)).toEqual({ expired: 1, months: [], later: 6 });
    expect(bucketByMonth(batches, 'today')).toEqual({ expired: 1, months: [], later: 0 });
  });
});
