/*
 * Plays whole purchases against the receipt routes of a test pharmacy and checks the answers
 * together with the state behind them: stock, batches and the supplier's account. A bill goes in
 * as a draft through `enter`, `act` posts or discards it, and `giveBack` sends posted goods back.
 * The tests share the `pharmacy` variable, which is filled anew before each one, so helpers that
 * read it can run no earlier than that. Expected sums follow from the default `bill`, and figures
 * that the demo data already fills are compared with a reading taken beforehand.
 */
import type {
  GoodsReceipt,
  GoodsReceiptRequest,
  ReceiptRequestLine,
} from '@/features/purchasing/receipts/goodsReceipt';

import { billedLine, productNamed, typedBill } from './testBill';
import { SHOWCASE } from '../demo/showcase';
import { accountOf, balanceOf } from '../ledger/dues';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * An unknown name gives an empty id rather than an error here, so a misspelt supplier shows up
 * later, as a refused bill.
 */
const supplierNamed = (name: string) => pharmacy.state.suppliers.where({ name })[0]?.id ?? '';
/**
 * Counts base units over all batches and locations of the branch, not packs: the twelve packs of
 * the default line raise it by 120.
 */
const stockOf = (name: string) =>
  pharmacy.state.stock
    .where({ productId: productNamed(pharmacy.state, name).id, branchId: 'kothrud' })
    .reduce((sum, { quantity }) => sum + quantity, 0);

const line = (name: string, changes?: Partial<ReceiptRequestLine>) =>
  billedLine(pharmacy.state, name, changes);

/**
 * The first line is worth 140 after its discount, the second 5 × 96 = 480; with 5% GST on 620,
 * that makes the printed 651. A test that passes its own `lines` replaces both, so it has to pass
 * a fitting `supplierInvoiceTotal` too, or null for none, where a warning about the total would
 * disturb it.
 */
const bill = (changes: Partial<GoodsReceiptRequest> = {}) =>
  typedBill(pharmacy.state, {
    supplierInvoiceTotal: 651,
    lines: [
      line(SHOWCASE.everyday, { sellPrice: 18.9 }),
      line('Crepe Bandage 10 cm', {
        batchNumber: 'CB9001',
        mrp: 152,
        quantity: 5,
        freeQuantity: 0,
        ratePerPack: 96,
        discount: 0,
      }),
    ],
    ...changes,
  });

/**
 * Entered as the stock user, who may write drafts but not post them.
 */
const enter = (changes: object = {}, as = 'stock') =>
  pharmacy.ask('POST', '/purchasing/receipts', { as, branch: 'kothrud', body: bill(changes) });
/**
 * The owner is the default, since posting needs a right that the stock user lacks.
 */
const act = (id: string, action: string, as = 'owner', body = {}) =>
  pharmacy.ask('POST', `/purchasing/receipts/${id}/${action}`, { as, body });
/**
 * The line number counts from 1, and the quantity is in base units: the default first line goes
 * back whole with `[1, 120]`.
 */
const giveBack = (receiptId: string, [receiptLineNumber, quantity]: [number, number]) => {
  const lines = [{ receiptLineNumber, quantity, locationId: null }];
  const body = { receiptId, reason: 'Damaged', notes: null, lines };
  return pharmacy.ask('POST', '/purchasing/returns', { as: 'owner', body });
};
const owed = () =>
  balanceOf(accountOf(pharmacy.state.supplierLedger, supplierNamed('Matoshree Distributors')));

it('brings stock, cost and debt in at once, when somebody posts it who may', async () => {
  // A function, because the value is asked for twice: before the draft is entered and after it is
  // posted.
  const atCost = async () =>
    (await pharmacy.ask('GET', '/reports/dashboard?branchId=kothrud', { as: 'owner' })).body.stock.atCost;
  const before = { stock: stockOf(SHOWCASE.everyday), owed: owed(), atCost: await atCost() };
  const { body: draft } = await enter();
  expect(draft).toMatchObject({
    status: 'Draft',
    number: null,
    taxableTotal: 620,
    cgstTotal: 15.5,
    sgstTotal: 15.5,
    total: 651,
    difference: 0,
    warnings: [],
  });
  // A draft is no more than paper: the stock must not move before posting.
  expect(stockOf(SHOWCASE.everyday)).toBe(before.stock);

  expect((await act(draft.id, 'post', 'stock')).status).toBe(403);
  const { body: posted } = await act(draft.id, 'post');
  expect(posted).toMatchObject({ status: 'Posted', number: expect.stringMatching(/^GR/) });
  expect(stockOf(SHOWCASE.everyday)).toBe(before.stock + 120);
  expect(owed()).toBeCloseTo(before.owed + 651, 2);
  // The ledger entry of a posted bill bears the id of its receipt.
  expect(pharmacy.state.supplierLedger.get(draft.id)?.dueDate).toBe('2026-04-09');
  // Ten packs were paid, twelve came: each cost a little less than 11.67.
  const [batch] = pharmacy.state.batches.where({ batchNumber: 'PC9001' });
  expect(batch).toMatchObject({ mrp: 21, sellPrice: 18.9, cost: 140 / 12 });
  // Stock at cost grows by the taxable value, 140 + 480, without the 31 of GST.
  expect(await atCost()).toBeCloseTo(before.atCost + 620, 2);
  expect(pharmacy.told).toContainEqual(
    expect.objectContaining({ type: 'stock.changed', branchId: 'kothrud' }),
  );

  // Posting happens once: a second one would bring stock and debt in again, and a posted receipt
  // can't be discarded either.
  expect((await act(draft.id, 'post')).body.code).toBe('receipt.not_draft');
  expect((await act(draft.id, 'discard')).body.code).toBe('receipt.not_draft');
});

it('owes a rounded bill as it is printed, and nothing of it once all its goods went back', async () => {
  const before = owed();
  // The lines make 651 and the bill says 650.50, so the draft shows a round-off of -0.5 and no
  // difference is left. The taxable value stays as it was.
  const { body: draft } = await enter({ supplierInvoiceTotal: 650.5 });
  expect(draft).toMatchObject({
    total: 650.5,
    roundOff: -0.5,
    difference: 0,
    taxableTotal: 620,
    warnings: [],
  });
  await act(draft.id, 'post');
  expect(owed()).toBeCloseTo(before + 650.5, 2);

  // The first return leaves goods of the bill behind, so it carries no rounding: 140 + 5% = 147.
  // The last one takes the -0.5 along: 504 - 0.5 = 503.5. Together they are 650.5, just what was
  // owed.
  expect((await giveBack(draft.id, [1, 120])).body).toMatchObject({ total: 147, roundOff: 0 });
  expect((await giveBack(draft.id, [2, 5])).body).toMatchObject({ total: 503.5, roundOff: -0.5 });
  expect(owed()).toBeCloseTo(before, 2);
});

it('adds no GST to the bill of a supplier without a GSTIN, and takes none from him', async () => {
  const supplierId = supplierNamed('Bhimthadi Cotton Works');
  const { body: draft } = await enter({ supplierId, supplierInvoiceTotal: 620 });
  expect(draft).toMatchObject({ taxableTotal: 620, cgstTotal: 0, total: 620, warnings: [] });
  const charged = [line(SHOWCASE.everyday, { treatment: 'Taxable', ratePercent: 5 })];
  // Needs a number of its own, as the draft above already holds the usual one for this supplier.
  const { body: taxed } = await enter({ supplierInvoiceNumber: 'BC/2', supplierId, lines: charged });
  expect(taxed.warnings).toContainEqual(
    expect.objectContaining({ code: 'receipt.gst_unregistered', lineNumber: 1 }),
  );
  // Accepting warnings doesn't help here: GST charged by a supplier without a GSTIN stops the
  // posting all the same.
  const post = async () => (await act(taxed.id, 'post', 'owner', { acceptWarnings: true })).body;
  expect((await post()).code).toBe('receipt.gst_unregistered');
  // Nobody types the bill again when he has a GSTIN after all.
  pharmacy.state.suppliers.change(supplierId, { gstin: '27AAKFV7719L1ZE' });
  // The same draft goes through, since what stands against it is judged by the supplier as he is
  // at posting, not as he was at entry.
  expect((await post()).status).toBe('Posted');
});

it('does nothing at all when one line can’t be posted', async () => {
  const before = { stock: stockOf(SHOWCASE.everyday), owed: owed() };
  // Both lines name the same new batch, one with an MRP of 21 and the other with 22. The first
  // would be fine alone, so a posting that wrote line by line would leave its batch and stock
  // behind.
  const twice = [line(SHOWCASE.everyday), line(SHOWCASE.everyday, { mrp: 22 })];
  const { body: draft } = await enter({ lines: twice });
  expect((await act(draft.id, 'post', 'owner', { acceptWarnings: true })).body.code).toBe(
    'batch.mrp_mismatch',
  );
  expect({ stock: stockOf(SHOWCASE.everyday), owed: owed() }).toEqual(before);
  expect(pharmacy.state.batches.where({ batchNumber: 'PC9001' })).toEqual([]);
  expect(pharmacy.state.receipts.get(draft.id)?.status).toBe('Draft');
});

it('takes each bill once, until it is discarded or a new year of numbers begins', async () => {
  const { body: first } = await enter();
  // Spaces and case don't make another bill: both numbers are compared without blanks and in
  // capitals.
  expect((await enter({ supplierInvoiceNumber: ' md / 9001 ' })).body.code).toBe('receipt.duplicate_invoice');
  // 30 March 2025 lies in an earlier financial year, so the same number is no duplicate. The draft
  // is taken, but its year is closed to posting.
  const { body: old } = await enter({ supplierInvoiceDate: '2025-03-30' });
  expect((await act(old.id, 'post')).body.code).toBe('financial_year.closed');
  await act(first.id, 'discard', 'stock');
  // The discarded receipt no longer counts, and the draft of the earlier year doesn't stand in the
  // way.
  expect((await enter()).status).toBe(200);
});

it('lets a wrong price be corrected: all goods go back, and the bill is entered again', async () => {
  const batchNow = () => pharmacy.state.batches.where({ batchNumber: 'PC9001' });
  // Without free packs, one line brings 10 packs, or 100 units, which the returns below send back
  // as 60 and 40.
  const enterAt = (mrp: number, sellPrice: number | null) =>
    enter({
      lines: [line(SHOWCASE.everyday, { mrp, sellPrice, freeQuantity: 0 })],
      supplierInvoiceTotal: null,
    });
  const post = async (id: string) => (await act(id, 'post', 'owner', { acceptWarnings: true })).body;

  const { body: wrong } = await enterAt(15.2, 15);
  await post(wrong.id);
  const [batch] = batchNow();
  await giveBack(wrong.id, [1, 60]);
  // With 40 of 100 units still here the bill stands, so it can't be entered a second time yet.
  expect((await enterAt(152, null)).body.code).toBe('receipt.duplicate_invoice');
  await giveBack(wrong.id, [1, 40]);
  // Meanwhile a scanned strip of it costs what the others do.
  const { id: productId, packs } = productNamed(pharmacy.state, SHOWCASE.everyday);
  const lines = [{ productId, packId: packs[0]?.id, quantity: 1, batchId: batch?.id, discountPercent: null }];
  const sale = { branchId: 'kothrud', customerId: null, lines, prescription: null, notes: null };
  const { body: quote } = await pharmacy.ask('POST', '/sales/quote', { as: 'owner', body: sale });
  expect(quote.lines).toMatchObject([{ unitPrice: 21 }]);
  const { body: right } = await enterAt(152, null);
  expect(right.warnings.map(({ code }: { code: string }) => code)).toEqual(['receipt.mrp_changed']);
  await post(right.id);
  // The old batch is used again, under its id and at its cost; its MRP is corrected and the wrong
  // selling price is gone. There is no second batch of that number.
  expect(batchNow()).toEqual([{ ...batch, mrp: 152, sellPrice: null }]);
});

it('costs a batch by all lines of its bill, also where the free packs have a line of their own', async () => {
  // Ten packs at 14 and ten free ones make 140 / 20 = 7 a pack. Costing each line by itself would
  // give 14 or 0.
  const lines = [
    line(SHOWCASE.everyday, { quantity: 10, freeQuantity: 0, ratePerPack: 14, discount: 0 }),
    line(SHOWCASE.everyday, { quantity: 0, freeQuantity: 10, ratePerPack: 0, discount: 0 }),
  ];
  const { body: draft } = await enter({ lines, supplierInvoiceTotal: null });
  await act(draft.id, 'post', 'owner', { acceptWarnings: true });
  expect(pharmacy.state.batches.where({ batchNumber: 'PC9001' })).toMatchObject([{ cost: 7 }]);
});

it('posts no draft in a pack that was replaced since', async () => {
  const { body: draft } = await enter();
  const product = productNamed(pharmacy.state, SHOWCASE.everyday);
  // Retires the first pack, the one the draft was written in, and makes the second the default.
  const packs = product.packs.map((pack, at) => ({ ...pack, isActive: at > 0, isDefault: at === 1 }));
  pharmacy.state.products.change(product.id, { packs });
  expect((await act(draft.id, 'post')).body.code).toBe('receipt.pack_invalid');
});

it('isn’t stopped by the draft of a branch that was closed, which then can’t be posted too', async () => {
  const { body: forgotten } = await enter();
  // Moved directly in the state, to stand for a draft that was left at a branch before it closed.
  pharmacy.state.receipts.change(forgotten.id, { branchId: 'baner' });
  pharmacy.state.branches.change('baner', { isActive: false });
  const { body: draft } = await enter();
  expect((await act(draft.id, 'post')).body.status).toBe('Posted');
  pharmacy.state.branches.change('baner', { isActive: true });
  // Once the branch is open again its draft can be found, but the bill was posted elsewhere
  // meanwhile. Posting therefore has to look for duplicates again, and not rely on the check at
  // entry.
  expect((await act(forgotten.id, 'post')).body.code).toBe('receipt.duplicate_invoice');
});

it('keeps a colleague’s correction', async () => {
  const { body: draft } = await enter();
  const save = (version: number, quantity: number) =>
    pharmacy.ask('PUT', `/purchasing/receipts/${draft.id}`, {
      as: 'stock',
      body: { receipt: bill({ lines: [line(SHOWCASE.everyday, { quantity })] }), version },
    });
  // The two free packs of the default line still count: (100 + 2) × 10 units.
  expect((await save(draft.version, 100)).body.lines[0].baseUnits).toBe(1020);
  // Sends the version from before the first save, so it would overwrite a quantity that its writer
  // has not seen.
  expect((await save(draft.version, 10)).body.code).toBe('concurrency_conflict');
});

// The changes are functions because this table is built before any pharmacy is open, while `line`
// needs its state. On a bill of 651, a printed 650 still passes as rounding; 649.5 is 1.5 away and
// doesn't.
it.each<[string, () => Partial<GoodsReceiptRequest> | object, string[]]>([
  ['rounded to the rupee', () => ({ supplierInvoiceTotal: 650 }), []],
  ['with another total', () => ({ supplierInvoiceTotal: 649.5 }), ['receipt.total_differs']],
  [
    'of goods that expire soon',
    () => ({ lines: [line(SHOWCASE.everyday, { expiryDate: '2026-04-30' })], supplierInvoiceTotal: null }),
    ['receipt.near_expiry'],
  ],
  [
    'of a known batch with another expiry',
    () => {
      const { id: productId } = productNamed(pharmacy.state, SHOWCASE.everyday);
      // In lower case, to show that a batch is recognised whatever the case of its number.
      const batchNumber = pharmacy.state.batches.where({ productId })[0]?.batchNumber.toLowerCase();
      return { lines: [line(SHOWCASE.everyday, { batchNumber })], supplierInvoiceTotal: null };
    },
    ['receipt.expiry_changed'],
  ],
  [
    'with the price of a larger pack, above MRP',
    () => ({ lines: [line(SHOWCASE.everyday, { mrp: 10 })], supplierInvoiceTotal: null }),
    ['receipt.mrp_changed', 'receipt.rate_above_mrp'],
  ],
  [
    'with another GST rate',
    () => ({
      lines: [line(SHOWCASE.everyday, { treatment: 'Taxable', ratePercent: 12 })],
      supplierInvoiceTotal: null,
    }),
    ['receipt.gst_differs'],
  ],
  [
    'that was photographed twice',
    () => ({ lines: [line(SHOWCASE.everyday), line(SHOWCASE.everyday)], supplierInvoiceTotal: null }),
    ['receipt.batch_repeated'],
  ],
])('warns of a bill %s', async (_what, changes, codes) => {
  const { body } = await enter(changes());
  // Compares the whole list in its order, so an additional warning fails the test as well.
  expect((body as GoodsReceipt).warnings.map(({ code }) => code)).toEqual(codes);
  if (codes.length > 0) {
    expect((await act(body.id, 'post')).body.code).toBe('receipt.warnings_unaccepted');
    expect((await act(body.id, 'post', 'owner', { acceptWarnings: true })).body.status).toBe('Posted');
  }
});

// Each case gives the changes to a good line, the code of the refusal and the field it has to
// point at.
it.each<[string, () => object, string, string]>([
  ['a pack of another product', () => ({ packId: 'other' }), 'receipt.pack_invalid', 'packId'],
  ['nothing received', () => ({ quantity: 0, freeQuantity: 0 }), 'receipt.quantity_invalid', 'quantity'],
  [
    'a discount above its value',
    () => ({ discount: 146 }),
    'purchase_calculation.discount_exceeds_line',
    'discount',
  ],
  [
    'a rate without tax',
    () => ({ treatment: 'Exempt', ratePercent: 5 }),
    'receipt.gst_invalid',
    'ratePercent',
  ],
  [
    'a treatment that GST does not know',
    () => ({ treatment: 'Medicine', ratePercent: 0 }),
    'receipt.gst_invalid',
    'ratePercent',
  ],
  [
    'a barcode for a price',
    () => ({ ratePerPack: 8_901_234_567_890 }),
    'receipt.rate_invalid',
    'ratePerPack',
  ],
  [
    'a product that the tax master doesn’t know',
    () => ({
      productId: productNamed(pharmacy.state, SHOWCASE.incomplete).id,
      packId: productNamed(pharmacy.state, SHOWCASE.incomplete).packs[0]?.id,
    }),
    'receipt.gst_required',
    'ratePercent',
  ],
  ['goods that have expired', () => ({ expiryDate: '2026-02-28' }), 'receipt.batch_expired', 'expiryDate'],
])('refuses a line with %s', async (_what, changes, code, field) => {
  // The good line comes first, so the error must name index 1 and not just the first line.
  const { body } = await enter({ lines: [line(SHOWCASE.everyday), line(SHOWCASE.everyday, changes())] });
  expect(body.code).toBe(code);
  expect(Object.keys(body.errors)).toEqual([`lines[1].${field}`]);
});

it('takes no goods into stock that have expired since they were entered', async () => {
  // Still good on the day of entry; the clock then moves on by 24 hours, and accepting warnings
  // doesn't let expired goods in.
  const { body: old } = await enter({ lines: [line(SHOWCASE.everyday, { expiryDate: '2026-03-10' })] });
  pharmacy.clock.now += 24 * 60 * 60_000;
  expect((await act(old.id, 'post', 'owner', { acceptWarnings: true })).body.code).toBe(
    'receipt.batch_expired',
  );
});

it('charges IGST across states', async () => {
  const { body } = await enter({ supplierId: supplierNamed('Girnavel Lifecare') });
  // The whole tax of 31 is IGST, where a supplier of the same state has it split into 15.5 and
  // 15.5.
  expect(body).toMatchObject({ supplyType: 'InterState', igstTotal: 31, cgstTotal: 0, total: 651 });
});

it('lists the branch’s bills, the latest first', async () => {
  const list = (query = '') =>
    pharmacy.ask('GET', `/purchasing/receipts?branchId=kothrud&pageSize=50${query}`, { as: 'owner' });
  const { body: all } = await list();
  // The count covers all bills that match, though a page holds 50 at most.
  expect(all.totalCount).toBeGreaterThan(60);
  const dates = all.items.map((row: GoodsReceipt) => row.supplierInvoiceDate);
  // ISO dates sort as text in the order of time, so sorting and reversing them gives the order
  // expected of the page.
  expect(dates).toEqual([...dates].sort().reverse());
  const { body: drafts } = await list('&status=Draft');
  // This test enters nothing, so both drafts come with the pharmacy's own data.
  expect(drafts.totalCount).toBe(2);
  expect(
    (await pharmacy.ask('GET', '/purchasing/receipts', { as: 'cashier', branch: 'kothrud' })).status,
  ).toBe(403);
});
