/*
 * Covers showing a mobile number, guessing whether a search means one, and reducing it to ten
 * comparable digits.
 */
import { formatMobile, looksLikePhone, mobileDigits } from './phoneAndEmail';

// Only exactly ten digits are regrouped; with +91 there are twelve, so that text stays as entered.
test.each([
  ['9820012345', '98200 12345'],
  ['98200-12345', '98200 12345'],
  ['982001234', '982001234'],
  ['+91 98200 12345', '+91 98200 12345'],
  [null, ''],
])('the mobile number %p shows as "%s"', (mobile, text) => {
  expect(formatMobile(mobile)).toBe(text);
});

test.each([
  ['98200 12345', true],
  ['+91 98200-12345', true],
  ['9', true],
  ['', false],
  ['+-', false],
  ['Ram 9', false],
  ['98200x', false],
])('%p looks like a phone number: %p', (text, isPhone) => {
  expect(looksLikePhone(text)).toBe(isPhone);
});

// The code 91 is dropped only after a plus, and the ten digits must begin with 6 to 9.
test.each([
  ['98200 12345', '9820012345'],
  ['+91 98200-12345', '9820012345'],
  ['09820012345', '9820012345'],
  ['5820012345', null],
  ['919820012345', null],
  ['98200', null],
  ['9820012345 Asha', null],
  [null, null],
])('%p is the mobile number %p', (text, digits) => {
  expect(mobileDigits(text)).toBe(digits);
});
