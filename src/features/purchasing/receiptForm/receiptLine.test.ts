/*
 * Checks the path of a typed line from its text through `problemsOf` to `requestLine`, and beside
 * it the sell prices, the live totals and the head of the bill. The cases start from one valid
 * line or head and change only what they are about.
 */
import type { Product } from '@/features/catalog/products/product';
import { messageText } from '@/i18n/message';

import { differenceFrom, liveTotals } from './LiveTotals';
import { faultsOf, newInvoice } from './receiptFields';
import {
  blankLine,
  printedGst,
  problemsOf,
  requestLine,
  sellText,
  type ReceiptFormLine,
} from './receiptLine';

const product = { id: 'p1', name: 'Paracetamol 650 mg Tablets' } as Product;
/**
 * Valid as it stands, so a message in a test comes from `changes`, which are spread last. GST
 * stays on 'master' from `blankLine`.
 */
const line = (changes: Partial<ReceiptFormLine> = {}): ReceiptFormLine => ({
  ...blankLine(),
  product,
  packId: 'strip',
  batchNumber: ' PC9001 ',
  expiry: '1228',
  quantity: '10',
  free: '2',
  mrp: '21',
  rate: '14.50',
  discount: '5',
  ...changes,
});
const MRP = { sellOn: false, sellOff: '' };
/**
 * Turns messages into the text a user reads. Comparing the result as an object leaves their order
 * unchecked.
 */
const said = (changes: Partial<ReceiptFormLine>, setting = MRP) =>
  Object.fromEntries(
    Object.entries(problemsOf(line(changes), setting)).map(([name, text]) => [name, messageText(text)]),
  );

// '1228' is the expiry without its slash; it must still be read as December 2028 and sent as the
// month's last day.
it('is sent as it is printed, also when Save comes before the expiry field is left', () => {
  expect(problemsOf(line(), MRP)).toEqual({});
  expect(requestLine(line(), MRP)).toMatchObject({
    batchNumber: 'PC9001',
    expiryDate: '2028-12-31',
    quantity: 10,
    freeQuantity: 2,
    ratePerPack: 14.5,
    treatment: null,
    sellPrice: null,
  });
  // An empty count is sent as 0, which is allowed because the two free packs make the sum more
  // than zero.
  const onlyFree = requestLine(line({ quantity: '' }), MRP);
  expect(onlyFree).toMatchObject({ quantity: 0, freeQuantity: 2 });
});

// A rate of 0 passes but an MRP of 0 doesn't. The sell price of 120 is above the MRP and still
// passes, because sell prices are off in `MRP`.
it.each<[Partial<ReceiptFormLine>, Record<string, string>]>([
  [{ quantity: '', free: '' }, { quantity: 'Enter packs billed or free.' }],
  [{ quantity: '2,5' }, { quantity: 'Enter packs billed.' }],
  [{ mrp: '0' }, { mrp: 'Enter the MRP printed on the pack.' }],
  [{ rate: '0' }, {}],
  [{ rate: '' }, { rate: 'Enter the rate per pack before GST.' }],
  [{ expiry: '13/2027' }, { expiry: 'Enter the expiry as on the pack, e.g. 08/2027.' }],
  [{ gstMode: 'invoice', ratePercent: '0' }, { ratePercent: 'Enter the GST rate charged.' }],
  [{ gstMode: 'invoice', treatment: 'Exempt' }, {}],
  // What a bill prints as 0% can be saved.
  [printedGst(0), {}],
  [{ sell: '120' }, {}],
])('says of %p: %p', (changes, expected) => {
  expect(said(changes)).toEqual(expected);
});

it('is sold below MRP by a percentage or at a typed price, never above MRP', () => {
  // 33.33 × 90 is 2999.7, rounded to 3000 paise.
  expect(sellText({ mrp: '33.33', sell: '' }, '10')).toBe('30.00');
  expect(sellText({ mrp: '99.99', sell: '' }, '12.5')).toBe('87.49');
  expect(sellText({ mrp: '21', sell: '20' }, '10')).toBe('20');
  expect(sellText({ mrp: '21', sell: '' }, '100')).toBe('');
  const belowMrp = { sellOn: true, sellOff: '10' };
  expect(requestLine(line(), belowMrp).sellPrice).toBe(18.9);
  expect(said({ sell: '21' }, belowMrp)).toEqual({});
  expect(said({ sell: '22' }, belowMrp)).toEqual({
    sell: 'Sell price must be above ₹0 and at most the MRP',
  });
});

it('adds up while it is typed, and compares with the printed total once all rates are known', () => {
  const taxed = line({ gstMode: 'invoice', ratePercent: '18', quantity: '2', rate: '500', discount: '' });
  // 10 × 14.50 − 5 is 140; the line without a product isn't counted. `withGst` is null because the
  // rate from the tax master isn't known here.
  expect(liveTotals([line(), line({ product: null })])).toEqual({ items: 1, beforeGst: 140, withGst: null });
  const { withGst } = liveTotals([taxed]);
  expect(differenceFrom('1180', withGst)).toBe(0);
  // Printed less computed: 1175 − 1180.
  expect(differenceFrom('1175', withGst)).toBe(-5);
  // 2 × 50 − 120 would be −20, but a line's value stops at 0.
  expect(liveTotals([line({ quantity: '2', rate: '50', discount: '120' })]).beforeGst).toBe(0);
});

it('needs whose bill it is, its number, total and a day that has been', () => {
  const today = '2026-03-10';
  const named = { ...newInvoice(today), supplierId: 's1', invoiceNumber: 'MD/1', supplierTotal: '651' };
  // The keys are compared as a list, so this also fixes their order.
  expect(Object.keys(faultsOf(newInvoice(today), today))).toEqual([
    'supplierId',
    'invoiceNumber',
    'supplierTotal',
  ]);
  expect(faultsOf(named, today)).toEqual({});
  expect(Object.keys(faultsOf({ ...named, invoiceDate: '2026-03-11' }, today))).toEqual(['invoiceDate']);
});
