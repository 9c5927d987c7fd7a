/*
 * Checks the rules for what can go back, the texts built from returns, and the return form itself.
 * The first tests call the plain functions directly; the later ones render the form against a fake
 * server, whose answers stand in for receipts and posted returns. `received` builds the receipt
 * lines for both kinds, so figures such as 120 units for ₹147 recur throughout. The form tests go
 * through `openForm`, then press and type by test ID, and finally look at the screen or at what
 * was sent.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { setCurrentLanguage } from '@/i18n/translate';
import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { returnLines, unitsLeft, type PurchaseReturn, type ReturnReason } from './purchaseReturn';
import { PurchaseReturnFormScreen } from './PurchaseReturnFormScreen';
import { debitNoteText, reasonSegments } from './returnTexts';
import type { GoodsReceipt, GoodsReceiptLine } from '../receipts/goodsReceipt';

/**
 * A batch of 120 units for ₹147, which makes ₹1.225 a unit and ₹73.50 for 60. Without
 * `unitsInStock`, only what has already gone back limits a return; `changes` overrides single
 * fields.
 */
const received = (lineNumber: number, changes: Partial<GoodsReceiptLine> = {}) =>
  ({
    lineNumber,
    productName: `Product ${lineNumber}`,
    batchNumber: `PC900${lineNumber}`,
    expiryDate: '2028-12-31',
    packName: 'Strip of 10',
    unitsPerPack: 10,
    baseUnits: 120,
    returnedUnits: 0,
    total: 147,
    ...changes,
  }) as GoodsReceiptLine;

// The plain subtraction 0.3 - 0.1 gives 0.19999999999999998, so `toBe(0.2)` holds only because of
// the rounding to thousandths. In the other two rows 120 - 50 leaves 70: a stock of 40 lowers that
// to 40, while a stock of 90 doesn't raise it.
it.each([
  [{ baseUnits: 0.3, returnedUnits: 0.1 }, 0.2],
  [{ returnedUnits: 50, unitsInStock: 40 }, 40],
  [{ returnedUnits: 50, unitsInStock: 90 }, 70],
])('knows exactly how much of a line can go back: %p', (line, left) => {
  expect(unitsLeft(received(1, line))).toBe(left);
});

it('begins with the expired lines that somebody came for', () => {
  const lines = returnLines([received(1), received(2), received(3)], { 3: '60' });
  expect(lines.map(({ key, units }) => [key, units])).toEqual([
    ['3', '60'],
    ['1', ''],
    ['2', ''],
  ]);
});

it('has one part called "Other", however many reasons there are', () => {
  const made = (reason: ReturnReason, total: number) => ({ reason, total });
  const few = [made('Other', 50), made('Expired', 20), made('Expired', 0.1)];
  expect(reasonSegments(few).map(({ label, value }) => [label, value])).toEqual([
    ['Other', 50],
    ['Expired', 20.1],
  ]);
  // Six different reasons now. The smallest, `WrongItem` with 2, joins the 50 of the real `Other`
  // to make 52, and that part comes last although it is the largest.
  const many = [...few, made('Damaged', 10), made('Excess', 8), made('Recall', 5), made('WrongItem', 2)];
  expect(reasonSegments(many).map(({ label, value }) => [label, value])).toEqual([
    ['Expired', 20.1],
    ['Damaged', 10],
    ['Excess supply', 8],
    ['Recall', 5],
    ['Other', 52],
  ]);
});

it('writes to the supplier in English from a Hindi counter', () => {
  const note = {
    number: 'PR-1',
    supplierName: 'Matoshree Distributors',
    receiptNumber: 'GR-1',
    supplierInvoiceNumber: 'MD/9001',
    reason: 'NearExpiry',
    total: 73.5,
    lines: [{ productName: 'Paracetamol 650 mg Tablets', batchNumber: 'PC9001', quantity: 60, total: 73.5 }],
  } as PurchaseReturn;
  // The language is shared by the whole module, so it goes back to English before the assertion: a
  // mismatch then can't leave later tests in Hindi.
  setCurrentLanguage('hi');
  const text = debitNoteText(note);
  setCurrentLanguage('en');
  expect(text).toBe(
    [
      'Debit note PR-1',
      'To Matoshree Distributors',
      'Against GR-1, invoice MD/9001',
      'Reason: Near expiry',
      '',
      '1. Paracetamol 650 mg Tablets · batch PC9001 · 60 units · ₹73.50',
      '',
      'Total credit: ₹73.50',
    ].join('\n'),
  );
});

/**
 * The async `act` lets promises started by the press settle before the test goes on.
 */
const press = (testID: string) => act(async () => void fireEvent.press(screen.getByTestId(testID)));
const type = (testID: string, text: string) => fireEvent.changeText(screen.getByTestId(testID), text);

/**
 * One line for each state the form tells apart: 1 and 3 can go back whole, 2 has gone back
 * entirely, and 4 has 100 units not returned but none in stock.
 */
const RECEIPT = {
  id: 'r1',
  number: 'GR-1',
  supplierName: 'Matoshree Distributors',
  supplierInvoiceNumber: 'MD/9001',
  lines: [
    received(1),
    received(2, { returnedUnits: 120 }),
    received(3),
    received(4, { returnedUnits: 20, unitsInStock: 0 }),
  ],
} as GoodsReceipt;

/**
 * `answers` is spread last, so a test can replace the default receipt. Waiting for the submit
 * button means that tests start with the form on screen.
 */
const openForm = async (answers: Answers = {}, prefill?: Record<number, string>) => {
  const server = fakeServer(
    { 'GET /api/v1/purchasing/receipts/r1': () => RECEIPT, ...answers },
    cashierWith('purchases.approve'),
  );
  await renderInApp(PurchaseReturnFormScreen, {
    server,
    params: { receiptId: 'r1', prefill },
    routes: ['PurchaseReturnDetail'],
  });
  await screen.findByTestId('return-submit');
  return server;
};

it('lets no more go back than is left, and asks why', async () => {
  const server = await openForm();
  await press('return-submit');
  expect(screen.getByText('Enter how much to return on at least one line.')).toBeOnTheScreen();
  type('return-line-1', '121');
  await press('return-submit');
  expect(screen.getByText('Enter up to 120.')).toBeOnTheScreen();
  expect(screen.queryByTestId('return-line-2')).toBeNull();
  expect(screen.getByText('Show 1 fully returned line')).toBeOnTheScreen();
  expect(screen.getByText('Show 1 line that is out of stock')).toBeOnTheScreen();

  type('return-line-1', '60');
  expect(screen.getByText('= 6 strips')).toBeOnTheScreen();
  expect(screen.getByText('Returning 60 units · ≈ ₹73.50 credit')).toBeOnTheScreen();
  await press('return-reason-option-Other');
  await press('return-submit');
  expect(screen.getByText('Say why the goods are going back.')).toBeOnTheScreen();
  // Neither the missing quantity, nor 121 of 120, nor the missing notes for `Other` may reach the
  // server.
  expect(server.sent('POST /api/v1/purchasing')).toEqual([]);
});

it('keeps what was typed when something has gone back meanwhile, and shows what is left now', async () => {
  let stored = RECEIPT;
  const server = await openForm(
    {
      'GET /api/v1/purchasing/receipts/r1': () => stored,
      'POST /api/v1/purchasing/returns': () => {
        stored = { ...RECEIPT, lines: [received(1, { returnedUnits: 100 }), received(3)] };
        const detail = 'Line 1: only 20 of 120 units received are left to return.';
        throw refusal(422, { code: 'purchase_return.exceeds_received', detail });
      },
    },
    { 1: '60', 3: '120' },
  );
  await press('return-submit');
  await press('return-confirm');
  expect(await screen.findByText(/only 20 of 120 units/)).toBeOnTheScreen();
  expect(await screen.findByText(/Received 120 · 20 left/)).toBeOnTheScreen();
  // The typed 60 stays although it now exceeds the 20 left; the user decides what to do with it.
  expect(screen.getByTestId('return-line-1')).toHaveProp('value', '60');
  expect(server.sent('POST /api/v1/purchasing')[0]?.body).toEqual({
    receiptId: 'r1',
    reason: 'Expired',
    notes: null,
    lines: [
      { receiptLineNumber: 1, quantity: 60, locationId: null },
      { receiptLineNumber: 3, quantity: 120, locationId: null },
    ],
  });
});

it('learns of a return whose answer got lost, although nothing is left of the goods', async () => {
  let stored = RECEIPT;
  const server = await openForm(
    {
      'GET /api/v1/purchasing/receipts/r1': () => stored,
      'POST /api/v1/purchasing/returns': () => {
        // A receipt other than `RECEIPT` means that the first attempt was recorded, so the second
        // one gets that return as its answer.
        if (stored !== RECEIPT) return { id: 'pr1', number: 'PR-1' };
        stored = { ...RECEIPT, lines: [received(1, { returnedUnits: 120 }), received(3)] };
        throw new TypeError('Network request failed');
      },
    },
    { 1: '120' },
  );
  await press('return-submit');
  await press('return-confirm');
  expect(await screen.findByText(/Received 120 · 0 left/)).toBeOnTheScreen();
  await press('return-submit');
  await press('return-confirm');
  expect(await screen.findByText('Return PR-1 recorded')).toBeOnTheScreen();
  const keys = server.sent('POST /api/v1/purchasing').map(({ headers }) => headers['Idempotency-Key']);
  // Exactly two requests, both with the first one's key: by that key a server can recognise a
  // repeat instead of recording a second return.
  expect(keys).toEqual([keys[0], keys[0]]);
});
