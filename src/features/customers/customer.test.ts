import { mobileDigits, mobileProblem } from './customer';

test.each([
  ['98200 12345', '9820012345'],
  ['+91 98200-12345', '9820012345'],
  ['09820012345', '9820012345'],
  ['5820012345', null],
  ['919820012345', null],
  ['98200', null],
  ['9820012345 Asha', null],
])('%p is the mobile number %p', (text, digits) => {
  expect(mobileDigits(text)).toBe(digits);
  expect(mobileProblem(text)).toEqual(digits ? null : { key: 'billing.customerPicker.mobileInvalid' });
});

test('a customer may have no mobile number', () => {
  expect(mobileProblem('  ')).toBeNull();
  expect(mobileDigits(null)).toBeNull();
});
