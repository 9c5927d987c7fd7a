/*
 * Pins down the rules for splitting a bill into payments: which methods are offered, which comes
 * first, what is still to pay, and when the typed rows can be saved. Amounts go in as typed text,
 * as they do from the form, so odd input such as a comma is part of the cases. The method and row
 * helpers fill in the defaults that the cases override.
 */
import type { PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { messageText } from '@/i18n/message';
import { t } from '@/i18n/translate';

import {
  tenderOptions,
  checkPayment,
  offeredMethods,
  remainingOf,
  usualMethod,
  withAnother,
  withMore,
  type PaymentPart,
} from './payment';

const method = (id: string, change: Partial<PaymentMethod> = {}): PaymentMethod => ({
  id: id.toLowerCase(),
  name: id,
  kind: id,
  version: 1,
  requiresReference: id === 'Upi',
  sortOrder: 0,
  isActive: true,
  ...change,
});
const [upi, cash, credit, points] = ['Upi', 'Cash', 'Credit', 'Points'].map((id) => method(id));
const METHODS = [upi, cash, credit, points].filter((known) => known !== undefined);

/**
 * The key is made of method and amount, which lets a test name the row it expects, as in "upi
 * 150". Two rows with the same method and amount would share a key.
 */
const row = (methodId: string, amount: string, more: Partial<PaymentPart> = {}): PaymentPart => ({
  key: `${methodId} ${amount}`,
  methodId,
  amount,
  reference: '',
  tendered: '',
  ...more,
});

// Round sums lie above the amount, so 250 offers 260 but not 250 a second time. 300 is the next
// multiple of both 50 and 100 and is listed once.
test.each([
  [250, 'Exact=250 ₹260=260 ₹300=300 ₹500=500'],
  [247.5, 'Exact=247.5 ₹250=250 ₹300=300 ₹500=500'],
  [499.99, 'Exact=499.99 ₹500=500'],
  [1000, 'Exact=1000 ₹1,010=1010 ₹1,050=1050 ₹1,100=1100 ₹1,500=1500'],
  [0, ''],
])('₹%d is likely to be paid with %s', (amount, options) => {
  expect(
    tenderOptions(amount, t)
      .map(({ label, value }) => `${label}=${value}`)
      .join(' '),
  ).toBe(options);
});

test('credit needs a customer and points need to be worth something', () => {
  const offered = (hasCustomer: boolean, loyaltyValue: number) =>
    offeredMethods([...METHODS, method('Card', { isActive: false })], { hasCustomer, loyaltyValue }).map(
      ({ id }) => id,
    );
  expect(offered(false, 0)).toEqual(['upi', 'cash']);
  expect(offered(true, 12)).toEqual(['upi', 'cash', 'credit', 'points']);
});

// The id "retired" is not among METHODS, so it falls back to cash just as null does.
test.each([
  ['upi', 'upi'],
  ['credit', 'cash'],
  ['points', 'cash'],
  ['retired', 'cash'],
  [null, 'cash'],
])('after a payment by %s the next one starts with %s', (last, usual) => {
  expect(usualMethod(METHODS, last)?.id).toBe(usual);
});

// What remains is counted in whole paise: 150.4951 leaves nothing, 150.494 leaves 0.01. A typed
// "1,000" adds nothing to the sum. The comparison to 10 places lets floating point noise pass but
// not a paisa.
test.each([
  ['100', '150.5', 0],
  ['100', '150', 0.5],
  ['100', '150.4951', 0],
  ['100', '150.494', 0.01],
  ['100', '200', -49.5],
  ['1,000', '250.5', 0],
])('of ₹250.50 paid with %s and %s there remains %d', (first, second, remaining) => {
  expect(remainingOf(250.5, [row('cash', first), row('upi', second)])).toBeCloseTo(remaining, 10);
});

// The 500 typed in the upi row is dropped, the reference loses its spaces, and an empty reference
// becomes null.
test('typed parts become payments; only cash knows what was handed over', () => {
  const typed = [
    row('cash', '100', { tendered: '500' }),
    row('upi', '150', { reference: ' T42 ', tendered: '500' }),
  ];
  expect(checkPayment(250, typed, METHODS)).toEqual({
    payments: [
      { paymentMethodId: 'cash', amount: 100, reference: null, tendered: 500 },
      { paymentMethodId: 'upi', amount: 150, reference: 'T42', tendered: null },
    ],
  });
});

test('a bill of nothing is saved without a payment', () => {
  expect(checkPayment(0, [row('cash', '')], METHODS)).toEqual({ payments: [] });
  expect(checkPayment(0, [row('cash', '0'), row('upi', '')], METHODS)).toEqual({ payments: [] });
});

// "2,000" is not read as 2000, so it fails like too little cash. The last case has two cash rows,
// 200 + 60, which are added up before they are compared with 250.
test.each([
  [[row('cash', '')], 'Enter an amount for each payment.'],
  [[row('retired', '250')], 'Enter an amount for each payment.'],
  [[row('cash', '-5')], 'Enter an amount for each payment.'],
  [[row('cash', '250', { tendered: '200' })], 'Cash received must be at least the cash amount.'],
  [[row('cash', '250', { tendered: '2,000' })], 'Cash received must be at least the cash amount.'],
  [[row('cash', '249.5')], '₹0.50 still to pay.'],
  [[row('cash', '200'), row('cash', '60')], '₹10.00 more than the bill.'],
])('%j can not be saved: %s', (typed, problem) => {
  const checked = checkPayment(250, typed, METHODS);
  expect('problem' in checked && messageText(checked.problem)).toBe(problem);
});

test('a missing reference is asked for in its own row', () => {
  expect(checkPayment(250, [row('cash', '100'), row('upi', '150')], METHODS)).toMatchObject({
    rowKey: 'upi 150',
    method: 'Upi',
  });
});

// Cash takes the difference wherever its row stands: 13 becomes 14 in both orders. Taking 13 off a
// cash row of 13 would leave it at nothing, so the result is undefined and the upi row is not cut
// instead.
test.each([
  [1, [row('upi', '20'), row('cash', '13')], '20 14'],
  [1, [row('cash', '13'), row('upi', '20')], '14 20'],
  [-0.5, [row('upi', '33')], '32.5'],
  [-13, [row('upi', '20'), row('cash', '13')], undefined],
  [1, [], undefined],
])('%d more is made up by cash, else by the last payment: %j', (difference, rows, amounts) => {
  const changed = withMore(difference, rows, METHODS);
  expect(changed?.map(({ amount }) => amount).join(' ')).toBe(amounts);
});

// Upi already has a part, so the new one gets cash, the next in METHODS, with the 150 passed in as
// its amount.
test('another part is for what is still to pay, with a way to pay that is left', () => {
  const parts = withAnother(150, [row('upi', '100')], METHODS);
  expect(parts.map(({ methodId, amount }) => `${methodId} ${amount}`)).toEqual(['upi 100', 'cash 150']);
});
