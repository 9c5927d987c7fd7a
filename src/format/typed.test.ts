/*
 * Checks how typed text becomes a value and a stored number becomes text again, with null for an
 * empty field kept apart from NaN for a wrong one.
 */
import { decimalText, optional, parseDecimal } from './typed';

// `toBe` compares with `Object.is`, so NaN matches NaN here.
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
