/*
 * Checks that a typed expiry month becomes its last day, with or without a slash.
 */
import { parseExpiry } from './expiry';

test.each([
  ['4/25', '2025-04-30'],
  [' 04 / 2025 ', '2025-04-30'],
  ['2/24', '2024-02-29'],
  ['12/2025', '2025-12-31'],
  ['13/25', null],
  ['0/25', null],
  ['04/202', null],
  ['', null],
])('the typed expiry %p is %p', (typed, date) => {
  expect(parseExpiry(typed)).toBe(date);
});

// "022028" first becomes "02/2028"; three digits fit neither form, so "827" gives null.
test.each([
  ['0827', '2027-08-31'],
  [' 022028', '2028-02-29'],
  ['8/27', '2027-08-31'],
  ['1327', null],
  ['827', null],
  ['08-2027', null],
  ['', null],
])('the expiry %p is the month that ends on %p, also before its field is left', (typed, date) => {
  expect(parseExpiry(typed)).toBe(date);
});
