/*
 * Checks the conversion of business dates to day numbers and the sums made with them.
 */
import { addDays, dayNumber } from './days';

test.each([
  ['2024-03-05', 19787],
  ['1970-01-01', 0],
  ['1969-12-31', -1],
  ['2024-2-5', null],
  ['2024-02-30', null],
  [' 2024-02-05', null],
  ['2024-02-05T10:00:00Z', null],
  [undefined, null],
])('%p is day number %p', (date, day) => {
  expect(dayNumber(date)).toBe(day);
});

// 28 February 2024 is day 19781, and day 19782 reads back as the 29th.
test.each([
  ['2024-02-28', 1, '2024-02-29'],
  ['2024-12-31', 1, '2025-01-01'],
  ['2024-03-01', -1, '2024-02-29'],
  ['2024-02-30', 1, ''],
])('%s and %i days is %p', (date, days, result) => {
  expect(addDays(date, days)).toBe(result);
});
