import { decimalText, optional, parseDecimal, parseExpiry } from './typed';

test.each([
  [' 12.50 ', 12.5],
  ['007', 7],
  ['', null],
  ['  ', null],
  ['-5', NaN],
  ['1,200', NaN],
  ['.5', NaN],
  ['5.', NaN],
  ['1e3', NaN],
  ['1 2', NaN],
])('%p is read as %p', (typed, value) => {
  expect(parseDecimal(typed)).toBe(value);
});

test('a field left blank is null, any other text is trimmed', () => {
  expect([optional('   '), optional(null), optional(' Ring twice ')]).toEqual([null, null, 'Ring twice']);
});

test('a stored number fills its field without trailing zeros', () => {
  expect([decimalText(12.5), decimalText(3.0), decimalText(0), decimalText(null)]).toEqual([
    '12.5',
    '3',
    '0',
    '',
  ]);
});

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
