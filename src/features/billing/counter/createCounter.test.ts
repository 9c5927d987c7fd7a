/*
 * Runs the counter and its bill edits without a screen, against a stubbed API and a toast that
 * only records. The first two tests build the whole counter, to see how payments and bills affect
 * each other. The others use `openBill`, which gives each test a fresh store and lets it read the
 * bill, the messages and the undo offers. Undo offers are addressed by the position of their
 * toast, so every earlier message shifts the index.
 */
import type { ApiClient } from '@/api/createApiClient';
import type { ToastOptions } from '@/components/feedback/useSnackbar';
import { testProduct } from '@/testing/products';

import { createBillEdits, createCounter } from './createCounter';
import { createOpenBills, newBill, showBill } from '../bill/openBills';
import type { PaidSale } from '../bill/saleRequest';

const dolo = testProduct({ id: 'dolo', name: 'Dolo 650' });
/**
 * 4 strips of 10 make the 40 base units, and none came back, so the repeated bill is expected to
 * hold a quantity of 4.
 */
const pastSale = {
  number: 'INV-1',
  customerId: null,
  lines: [
    {
      productId: 'dolo',
      productName: 'Dolo 650',
      saleUnitName: 'Strip of 10',
      unitsPerSaleUnit: 10,
      quantity: 4,
      baseUnits: 40,
      returnedUnits: 0,
    },
  ],
};

test('a past sale that arrives under a payment leaves the paid bill where it is', async () => {
  const answers: Record<string, unknown> = {
    '/api/v1/sales/invoices/old': pastSale,
    '/api/v1/catalog/products/dolo': dolo,
    '/api/v1/sales/quote': { payable: 30, warnings: [], lines: [] },
    '/api/v1/sales/invoices': { id: 'new', number: 'INV-2' },
  };
  // Get and post share one table by path; a path that isn't in it answers undefined.
  const answer = async (path: string) => answers[path];
  const api = { get: answer, post: answer } as unknown as ApiClient;
  const { bills, paying, addProduct, repeatInvoice, sell } = createCounter({
    api,
    branchId: 'main',
    toast: () => () => {},
  });
  const paid = bills.get().shown;
  addProduct(paid.key, dolo);
  paying.set(true);
  // The shown bill has a line, so it isn't blank and the repeated sale gets the next number, 2. As
  // a payment is open, that bill is held instead of shown.
  await repeatInvoice('old');
  expect(bills.get().shown.key).toBe(paid.key);

  await sell({
    branchId: 'main',
    customerId: null,
    lines: [],
    prescription: null,
    notes: null,
    payments: [],
    expectedPayable: 30,
  });
  // After the sale an empty bill 1 is on screen, and the repeated one still waits.
  expect(bills.get().shown).toMatchObject({ number: 1, lines: [] });
  expect(bills.get().held).toMatchObject([{ number: 2, lines: [{ quantity: '4' }] }]);
});

test('a payment ends when its medicine turns out to need a prescription, and comes back only when asked for', () => {
  const said: string[] = [];
  const toast = (message: string) => {
    said.push(message);
    return () => {};
  };
  const { bills, paying, addProduct } = createCounter({ api: {} as ApiClient, branchId: 'main', toast });
  const { key } = bills.get().shown;
  addProduct(key, dolo);
  paying.set(true);
  const product = { ...dolo, requiresPrescription: true };
  // Swapping the product notifies the counter's subscriber, which finds an open payment without a
  // complete prescription, closes it and says why.
  bills.change(key, ({ lines }) => ({ lines: lines.map((line) => ({ ...line, product })) }));
  expect(paying.get()).toBe(false);
  expect(said).toEqual(['This sale includes prescription medicines: enter the doctor and patient.']);
});

const zinc = testProduct({ id: 'zinc', name: 'Zinc 20' });
const azee = testProduct({ id: 'azee', name: 'Azee 500' });

/**
 * `key` is read once and keeps naming the first bill, even after another is shown.
 */
function openBill() {
  const toasts: { message: string; options?: ToastOptions; isWithdrawn?: boolean }[] = [];
  const bills = createOpenBills();
  const edits = createBillEdits(bills, (message, options) => {
    const toast: (typeof toasts)[number] = { message, options };
    toasts.push(toast);
    // Stands in for the toast's own withdrawal, so `isOffered` can tell whether an undo was taken
    // back.
    return () => (toast.isWithdrawn = true);
  });
  return {
    bills,
    edits,
    key: bills.get().shown.key,
    /** "Dolo 650 × 2, …" */
    onBill: () =>
      bills
        .get()
        .shown.lines.map(({ product, quantity }) => `${product.name} × ${quantity}`)
        .join(', '),
    undo: (index: number) => toasts[index]?.options?.onAction?.(),
    said: () => toasts.map(({ message }) => message),
    isOffered: (index: number) => !toasts[index]?.isWithdrawn,
  };
}

test('a product picked twice is one line of two, which lights up', () => {
  const { bills, edits, key, onBill } = openBill();
  edits.addProduct(key, dolo);
  edits.addProduct(key, dolo);
  expect(onBill()).toBe('Dolo 650 × 2');
  const lineKey = bills.get().shown.lines[0]?.key ?? '';
  // Only the second pick counts as a raise; the first one made the line.
  expect(edits.raises.get()).toEqual({ [lineKey]: 1 });

  // A quantity that isn't a number counts as nothing, so one more makes 1.
  edits.changeLine(lineKey, { quantity: 'two' });
  edits.addProduct(key, dolo);
  expect(onBill()).toBe('Dolo 650 × 1');
});

test('a scanned box is one box, beside the strips and not one more of them', () => {
  const { bills, edits, key } = openBill();
  edits.addProduct(key, dolo);
  for (const packId of ['dolo-box', 'dolo-strip', 'dolo-box']) edits.addProduct(key, dolo, packId);
  expect(bills.get().shown.lines.map(({ packId, quantity }) => `${packId} × ${quantity}`)).toEqual([
    'dolo-strip × 2',
    'dolo-box × 2',
  ]);
});

test('a pack that has been replaced since is added on a line of its own', () => {
  const { bills, edits, key } = openBill();
  edits.addProduct(key, zinc);
  const [strip] = zinc.packs;
  if (!strip) throw new Error('There is no pack');
  // The old strip is retired and a strip of 15 takes over. The product ID is the same, yet the
  // second pick must not raise the line of the old pack.
  const packs = [
    { ...strip, isActive: false, isDefault: false },
    { ...strip, id: 'zinc-15', name: 'Strip of 15', unitsPerPack: 15 },
  ];
  edits.addProduct(key, { ...zinc, packs });
  expect(bills.get().shown.lines.map(({ packId, quantity }) => [packId, quantity])).toEqual([
    ['zinc-strip', '1'],
    ['zinc-15', '1'],
  ]);
});

test('packs scanned with their batch stay on lines of their own', () => {
  const { edits, key, onBill, said } = openBill();
  const scanned = (quantity: number, batchId: string | null) => ({ product: dolo, quantity, batchId });
  edits.addScanned(
    key,
    [scanned(1, 'b1'), scanned(2, null), scanned(3, null), scanned(1, 'b1')],
    ['Old syrup'],
  );
  // The two scans without a batch merge into 2 + 3 = 5, while the two of batch b1 stay apart. The
  // message counts 4 scanned items and 1 + 2 + 3 + 1 = 7 units.
  expect(onBill()).toBe('Dolo 650 × 1, Dolo 650 × 5, Dolo 650 × 1');
  expect(said()).toEqual([
    'Added 4 products (7 units) from the scanner. Not added (no longer sold): Old syrup.',
  ]);
});

test('lines that were heard or read join no other line', () => {
  const { edits, key, onBill, said } = openBill();
  const line = { product: dolo, mode: 'pack' as const, packId: null, quantity: '2' };
  edits.addProduct(key, dolo);
  // One line without the prescription source is enough for the whole group to be reported as
  // voice.
  edits.addLines(key, [line, { ...line, source: 'Prescription' }]);
  edits.addLines(key, [{ ...line, source: 'Prescription' }]);
  expect(onBill()).toBe('Dolo 650 × 1, Dolo 650 × 2, Dolo 650 × 2, Dolo 650 × 2');
  expect(said()).toEqual([
    'Added 2 lines by voice. Check them before payment.',
    'Added 1 line from the prescription. Check them before payment.',
  ]);
});

test('a removed line comes back to its place, once, and only while its bill is on screen', () => {
  const { bills, edits, key, onBill, undo } = openBill();
  for (const product of [dolo, zinc, azee]) edits.addProduct(key, product);
  const [first, second] = bills.get().shown.lines;
  edits.removeLine(second?.key ?? '');
  edits.removeLine(first?.key ?? '');
  // Zinc was at position 1 and only Azee is left, so it returns behind it. The second undo finds
  // its key on the bill and changes nothing.
  undo(0);
  undo(0);
  expect(onBill()).toBe('Azee 500 × 1, Zinc 20 × 1');

  bills.set(showBill(bills.get(), newBill(2)));
  // The first bill is now held, so its undo no longer applies and it keeps its two lines.
  undo(1);
  expect(bills.get().held[0]?.lines).toHaveLength(2);
});

test('a cleared bill comes back whole', () => {
  const { bills, edits, key, undo } = openBill();
  edits.addProduct(key, dolo);
  edits.prefillPrescription(key, { doctorName: 'Dr Rao' });
  const before = bills.get().shown;
  edits.clearWithUndo();
  expect(bills.get().shown).toMatchObject({ key, lines: [], prescription: { doctorName: '' } });
  // Index 1, because the prefilled prescription was reported first.
  undo(1);
  expect(bills.get().shown).toEqual(before);
});

test("a cleared bill can't come back over the next customer's medicine", () => {
  const { edits, key, onBill, undo, isOffered } = openBill();
  edits.addProduct(key, dolo);
  edits.clearWithUndo();
  expect(isOffered(0)).toBe(true);
  edits.addProduct(key, zinc);
  expect(isOffered(0)).toBe(false);
  // Even when pressed after its withdrawal, the undo checks again that the bill is empty, and does
  // nothing.
  undo(0);
  expect(onBill()).toBe('Zinc 20 × 1');
});

test('a bill that may be saved is emptied only when that is meant; what comes on it then is another sale', () => {
  const { bills, edits, key, undo } = openBill();
  edits.addProduct(key, dolo);
  bills.change(key, () => ({ unanswered: { branchId: 'kothrud' } as PaidSale }));
  const sent = bills.get().shown;

  const waysToEmptyIt = [() => edits.clearWithUndo(), () => edits.removeLine(sent.lines[0]?.key ?? '')];
  for (const empty of waysToEmptyIt) {
    // Reset before each way, so that each has to ask by itself.
    edits.emptying.set(null);
    empty();
    expect(edits.emptying.get()).toBe(key);
    expect(bills.get().shown).toBe(sent);
  }

  edits.clearWithUndo({ isMeant: true });
  // The bill had been sent, so clearing gives it a new key. The undo is bound to that new key and
  // puts the old bill back, its old key included.
  expect(bills.get().shown).toMatchObject({ key: expect.not.stringMatching(key), unanswered: null });
  undo(0);
  expect(bills.get().shown).toEqual(sent);
});

test('what is no longer sold is not put on the bill but told', () => {
  const { edits, key, onBill, said } = openBill();
  edits.addProduct(key, { ...dolo, isActive: false });
  expect(onBill()).toBe('');
  expect(said()).toEqual(['Not added (no longer sold): Dolo 650.']);
});
