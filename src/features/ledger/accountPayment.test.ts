/*
 * Sends typed payments through `toAccountPayment` and then `paymentFaults`, the way the dialog
 * does, and checks which field is found wrong. The rows change a payment that has no faults, so
 * whatever is found comes from the change.
 */
import { paymentFaults, toAccountPayment, type TypedPayment } from './accountPayment';

const METHODS = [
  { id: 'cash', requiresReference: false },
  { id: 'cheque', requiresReference: true },
].map((method) => ({ ...method, version: 1, name: method.id, kind: 'Other', sortOrder: 1, isActive: true }));

const PAYMENT: TypedPayment = {
  amount: '200',
  methodId: 'cash',
  reference: '',
  date: '2026-03-10',
  isAdvance: false,
};

it.each<[found: keyof TypedPayment | undefined, changes: Partial<TypedPayment>]>([
  [undefined, {}],
  [undefined, { amount: '310' }],
  ['amount', { amount: '1,000' }],
  ['amount', { amount: '0' }],
  ['methodId', { methodId: '' }],
  ['reference', { methodId: 'cheque', reference: ' ' }],
  ['date', { date: '2026-03-11' }],
  ['date', { date: '2026-02-30' }],
  ['isAdvance', { amount: '310.01' }],
  [undefined, { amount: '400', isAdvance: true }],
])('finds fault with %s in %j', (found, changes) => {
  // With 310 owed, 310 passes and 310.01 needs `isAdvance`.
  const terms = { balance: 310, methods: METHODS, today: '2026-03-10' };
  const faults = Object.entries(paymentFaults(toAccountPayment({ ...PAYMENT, ...changes }), terms));
  // The whole list is compared, so a second, unexpected fault fails the row too.
  expect(faults.filter(([, isWrong]) => isWrong).map(([field]) => field)).toEqual(found ? [found] : []);
});
