/*
 * Checks how bills move between the screen and the held list, how they are changed by key and how
 * they are numbered. The functions take plain values and return the bills that follow, so no store
 * is needed. Where only the order matters, a test compares numbers alone.
 */
import type { Customer } from '@/features/customers/customer';
import { testProduct } from '@/testing/products';

import { newLine } from './addToBill';
import type { Bill } from './bill';
import {
  changeBill,
  closeBill,
  newBill,
  showBill,
  startBills,
  withEarlierBills,
  type OpenBills,
} from './openBills';

const lines = [newLine(testProduct({ id: 'dolo', name: 'Dolo 650' }))];
/**
 * What is passed replaces the default content as a whole, so a bill given only a customer has no
 * lines.
 */
const bill = (number: number, content: Partial<Bill> = { lines }): Bill => ({
  ...newBill(number),
  ...content,
});
const numbers = ({ shown, held }: OpenBills) => [shown.number, held.map(({ number }) => number)];

test('a bill waits when another is shown, unless there is nothing on it', () => {
  const second = bill(2);
  expect(numbers(showBill({ shown: bill(3), held: [bill(1), second] }, second))).toEqual([2, [1, 3]]);
  // Bill 3 is blank here, so it is dropped instead of joining the held ones.
  expect(numbers(showBill({ shown: newBill(3), held: [second] }, second))).toEqual([2, []]);
  const onlyCustomer = bill(1, { customer: { id: 'asha' } as Customer });
  expect(numbers(showBill({ shown: onlyCustomer, held: [] }, second))).toEqual([2, [1]]);
});

test('what comes late finds its own bill, or none', () => {
  const [waiting, shown] = [bill(1), bill(2)];
  const bills = { shown, held: [waiting] };
  expect(changeBill(bills, waiting.key, () => ({ lines: [] }))).toEqual({
    shown,
    held: [{ ...waiting, lines: [] }],
  });
  // An unknown key gives back the very same object, not an equal copy.
  expect(changeBill(bills, 'posted long ago', () => ({ lines: [] }))).toBe(bills);
});

test('a sale empties its own bill and leaves the number to the next customer, under a new key', () => {
  const bills = { shown: bill(2), held: [bill(1)] };
  const after = closeBill(bills, bills.shown.key);
  expect(after).toMatchObject({ shown: { number: 2, lines: [], customer: null }, held: bills.held });
  expect(after.shown.key).not.toBe(bills.shown.key);
});

test('bills of an earlier start come back beside what was begun in the meantime', () => {
  const earlier = { shown: bill(2), held: [bill(1), bill(4)] };
  expect(withEarlierBills(startBills(), earlier)).toBe(earlier);

  const begun = bill(1);
  const both = withEarlierBills({ shown: begun, held: [] }, earlier);
  // The highest earlier number is 4, so the bill begun as 1 becomes 4 + 1 = 5.
  expect(both.shown).toEqual({ ...begun, number: 5 });
  // The earlier bill on screen, number 2, is sorted in between 1 and 4.
  expect(both.held).toEqual([earlier.held[0], earlier.shown, earlier.held[1]]);
});
