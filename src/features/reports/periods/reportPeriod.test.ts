/*
 * Checks the date arithmetic of the report periods at its edges, with fixed days in place of the
 * clock, and how a range is put into words.
 */
import { rangeText } from './periodTexts';
import { monthRange, itemsSoldRange, recentMonths } from './reportPeriod';

// Sunday 2025-03-16 still belongs to the week of Monday the 10th, and the 17th opens a new one. In
// March the year that began last April still runs, so `lastYear` on 2025-03-15 starts in 2023.
it.each([
  ['today', '2025-03-15', '2025-03-15', '2025-03-15'],
  ['week', '2025-03-15', '2025-03-10', '2025-03-15'],
  ['week', '2025-03-16', '2025-03-10', '2025-03-16'],
  ['week', '2025-03-17', '2025-03-17', '2025-03-17'],
  ['month', '2025-03-15', '2025-03-01', '2025-03-15'],
  ['lastMonth', '2024-03-31', '2024-02-01', '2024-02-29'],
  ['lastMonth', '2025-01-01', '2024-12-01', '2024-12-31'],
  ['year', '2025-03-15', '2024-04-01', '2025-03-15'],
  ['year', '2025-04-01', '2025-04-01', '2025-04-01'],
  ['lastYear', '2025-03-15', '2023-04-01', '2024-03-31'],
  ['lastYear', '2025-04-01', '2024-04-01', '2025-03-31'],
] as const)('%s on %s is from %s to %s', (period, today, from, to) => {
  expect(itemsSoldRange(period, today)).toEqual({ from, to });
});

// Starting on the 31st shows that the steps go back from the first of a month, so no short month
// is skipped.
it('counts a year of months back from today, each to its last day', () => {
  const months = recentMonths(12, '2025-03-31');
  expect(months).toHaveLength(12);
  expect(months[0]).toBe('2025-03');
  expect(months.at(-1)).toBe('2024-04');
  expect(monthRange('2024-02').to).toBe('2024-02-29');
  expect(monthRange('2024-12').to).toBe('2024-12-31');
});

it('names a single day once', () => {
  expect(rangeText({ from: '2025-03-15', to: '2025-03-15' })).toBe('15 Mar 2025');
  expect(rangeText({ from: '2025-03-01', to: '2025-03-15' })).toBe('01 Mar 2025 to 15 Mar 2025');
});
