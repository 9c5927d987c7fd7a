/*
 * Pins which typed mobile numbers `mobileProblem` accepts: blank text and several spellings pass,
 * while `919820012345`, without its plus, fails.
 */
import { mobileProblem } from './customerFields';

test.each([
  ['98200 12345', true],
  ['+91 98200-12345', true],
  ['09820012345', true],
  ['  ', true],
  ['5820012345', false],
  ['919820012345', false],
  ['98200', false],
  ['9820012345 Asha', false],
])('a customer may have the mobile number %p: %p', (text, isFine) => {
  expect(mobileProblem(text)).toEqual(isFine ? null : { key: 'billing.customerPicker.mobileInvalid' });
});
