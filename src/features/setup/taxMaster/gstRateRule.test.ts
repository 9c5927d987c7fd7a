/*
 * Checks how typed rate fields become numbers and which of them are refused, without a server.
 */
import { fieldsOf, faultsOf, inputOf } from './gstRateRule';

const TYPED = {
  ...fieldsOf(undefined, '2026-03-10'),
  ratePercent: '12.5',
  cessPercent: ' ',
  effectiveFrom: '2026-04-01',
};

it('sends a typed rate as numbers, and none for what is not taxed', () => {
  expect(faultsOf(TYPED)).toEqual({});
  expect(inputOf(TYPED)).toMatchObject({ ratePercent: 12.5, cessPercent: 0, effectiveTo: null, notes: null });
  expect(inputOf({ ...TYPED, treatment: 'Exempt' })).toMatchObject({ ratePercent: 0, cessPercent: 0 });
});

// Each row spoils one field of a form without faults, so the exact match also proves that no other
// field is blamed.
it.each([
  ['ratePercent', '0'],
  ['ratePercent', '-5'],
  ['cessPercent', '1,5'],
  ['effectiveFrom', '2026-02-30'],
  ['effectiveTo', 'soon'],
  ['verifiedOn', ''],
])('finds fault with %s "%s" before anything is sent', (field, value) => {
  expect(Object.keys(faultsOf({ ...TYPED, [field]: value }))).toEqual([field]);
});
