/*
 * Checks how the text typed on a bill becomes a sale request, and when it becomes none. The
 * helpers build a real bill around one line, put the typed fields over it and run it through
 * toSale, so each case names just what differs from an untouched bill. Because toSale answers null
 * for text it can't sell, the refusal cases expect null for the whole request and not for a single
 * line.
 */
import { testProduct } from '@/testing/products';

import { newLine } from './addToBill';
import type { Bill, BillLine } from './bill';
import { newBill } from './openBills';
import { toSale } from './saleRequest';

const dolo = testProduct({ id: 'dolo', name: 'Dolo 650', defaultDiscountPercent: 5 });
const azithral = testProduct({ id: 'azithral', name: 'Azithral 500', requiresPrescription: true });

/**
 * Later spreads win: the typed fields replace those of a fresh line, and whatever is given as the
 * bill replaces everything before it, so a bill with its own lines drops the default one.
 */
const billOf = (line: Partial<BillLine>, bill: Partial<Bill> = {}): Bill => ({
  ...newBill(1),
  lines: [{ ...newLine(dolo), ...line }],
  ...bill,
});
const lineOf = (line: Partial<BillLine>) => toSale('main', billOf(line))?.lines[0];

test('a product starts with one of its usual packs and its own discount', () => {
  expect(toSale('main', billOf({}))).toEqual({
    branchId: 'main',
    customerId: null,
    lines: [{ productId: 'dolo', packId: 'dolo-strip', quantity: 1, batchId: null, discountPercent: 5 }],
    prescription: null,
    notes: null,
  });
});

// toMatchObject compares the named fields alone. An empty discount has to become null and not 0,
// while 100 is the highest discount tried here that passes; 100.5 is refused further down.
test.each([
  [{ quantity: ' 2 ' }, { quantity: 2 }],
  [{ quantity: '1.5' }, { quantity: 1.5 }],
  [{ mode: 'loose' as const }, { packId: null }],
  [{ discount: '' }, { discountPercent: null }],
  [{ discount: '100' }, { discountPercent: 100 }],
  [
    { batchId: 'b7', source: 'Voice' as const },
    { batchId: 'b7', source: 'Voice' },
  ],
])('a line typed as %j is sold as %j', (typed, sold) => {
  expect(lineOf(typed)).toMatchObject(sold);
});

// With no active pack the key itself has to be missing, since a packId of null already means loose
// units.
test('a product without a pack to sell names none', () => {
  const retired = testProduct({
    id: 'old',
    name: 'Old',
    packs: dolo.packs.map((pack) => ({ ...pack, isActive: false })),
  });
  expect(lineOf(newLine(retired))).not.toHaveProperty('packId');
});

test.each([
  { quantity: '' },
  { quantity: '0' },
  { quantity: '-1' },
  { quantity: '1,000' },
  { quantity: '2 strips' },
  { discount: '100.5' },
  { discount: '5%' },
])('nothing is asked of the server while a line reads %j', (typed) => {
  expect(toSale('main', billOf(typed))).toBeNull();
});

// A charge of 0 gives the same request as no delivery. The prescription typed beside it is dropped
// too, because the default product needs none. A price basis of mrp must still be sent, as false.
test('a delivery, a price basis and a prescription are named only when the bill has them', () => {
  const typed = { doctorName: ' Dr Rao ', registration: ' ', patientName: 'Asha' };
  const sale = (bill: Partial<Bill>) => toSale('main', billOf({}, bill));
  expect(sale({ delivery: { charge: 'free' } })).toBeNull();
  expect(sale({ delivery: { charge: '0' }, prescription: typed })).toEqual(sale({}));
  expect(sale({ delivery: { charge: '30' }, priceAt: 'mrp' })).toMatchObject({
    deliveryCharge: 30,
    atSellPrice: false,
  });
  expect(sale({ lines: [newLine(azithral)], prescription: typed })?.prescription).toEqual({
    doctorName: 'Dr Rao',
    doctorRegistrationNumber: null,
    patientName: 'Asha',
    patientAddress: null,
  });
});
