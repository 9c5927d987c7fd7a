/*
 * Sends goods back over the HTTP routes and checks what that does to stock, the supplier's
 * account, batch prices and the printed debit note. Most tests first receive and post a bill for
 * the everyday product in a fresh pharmacy, then return units of its first line. Refused returns
 * are checked for what they leave behind as well as for their code, since a return touches several
 * records before it is finished.
 */
import type { ReceiptRequestLine } from '@/features/purchasing/receipts/goodsReceipt';
import type { ExpiryReturnCandidate } from '@/features/purchasing/returns/purchaseReturn';

import type { GoodsReceipt } from './goodsReceipt';
import { billedLine, typedBill } from './testBill';
import { SHOWCASE } from '../demo/showcase';
import { accountOf, balanceOf, duesOf } from '../ledger/dues';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

const productNamed = (name: string) => pharmacy.state.products.where({ name })[0];
const supplierNamed = (name: string) => pharmacy.state.suppliers.where({ name })[0]?.id ?? '';
const account = () => accountOf(pharmacy.state.supplierLedger, supplierNamed('Matoshree Distributors'));
/**
 * Sums all stock records of the product in the branch, in base units, whatever their batch or
 * place.
 */
const stockOf = (name: string) =>
  pharmacy.state.stock
    .where({ productId: productNamed(name)?.id, branchId: 'kothrud' })
    .reduce((sum, { quantity }) => sum + quantity, 0);
const ask = (path: string, body: object, as = 'owner') =>
  pharmacy.ask('POST', `/purchasing/${path}`, { as, branch: 'kothrud', body });

/** Ten strips billed and two free, for 140 and GST. */
async function receive(
  changes: Partial<ReceiptRequestLine> = {},
  supplierInvoiceNumber = 'MD/1',
): Promise<GoodsReceipt> {
  const lines = [billedLine(pharmacy.state, SHOWCASE.everyday, changes)];
  const draft = await ask('receipts', typedBill(pharmacy.state, { lines, supplierInvoiceNumber }));
  return (await ask(`receipts/${draft.body.id}/post`, { acceptWarnings: true })).body;
}

const giveBack = ({ id: receiptId }: { id: string }, quantity: number, changes: object = {}, as?: string) =>
  ask(
    'returns',
    {
      receiptId,
      reason: 'Expired',
      notes: null,
      lines: [{ receiptLineNumber: 1, quantity, locationId: null }],
      ...changes,
    },
    as,
  );

it('takes stock away and lowers what is owed for this very bill', async () => {
  const receipt = await receive();
  const before = { stock: stockOf(SHOWCASE.everyday), account: account() };
  expect((await giveBack(receipt, 60, {}, 'stock')).status).toBe(403);
  // 60 of 120 units is half the line: 70 of the 140 taxable, and with 1.75 for each of the two
  // taxes that makes 73.50.
  const { body: made } = await giveBack(receipt, 60);
  expect(made).toMatchObject({
    number: expect.stringMatching(/^PR/),
    taxableTotal: 70,
    cgstTotal: 1.75,
    sgstTotal: 1.75,
    total: 73.5,
    lines: [{ quantity: 60, locationName: 'Shop floor', total: 73.5 }],
  });
  expect(stockOf(SHOWCASE.everyday)).toBe(before.stock - 60);
  expect(balanceOf(account())).toBeCloseTo(balanceOf(before.account) - 73.5, 2);
  // The credit belongs to the new bill, so it must not pay off older ones that are overdue.
  expect(duesOf(account(), '2026-03-10').overdue).toBe(duesOf(before.account, '2026-03-10').overdue);

  // 60 units are left, so 61 is the smallest quantity that must fail.
  const again = await giveBack(receipt, 61);
  expect(again.body.detail).toBe('Line 1: only 60 of 120 units received are left to return.');
});

it('leaves a batch the prices of what still stands, once a wrong purchase went back whole', async () => {
  const prices = () => pharmacy.state.batches.where({ batchNumber: 'PC9001' })[0];
  await receive({ freeQuantity: 0, discount: 0, sellPrice: 20 });
  // The same batch bought again at a tenth of the rate. Its prices take over from those of the
  // first purchase.
  const wrong = await receive(
    { ratePerPack: 1.45, quantity: 2, freeQuantity: 0, discount: 0, sellPrice: 2 },
    'MD/2',
  );
  expect(prices()).toMatchObject({ cost: 1.45, sellPrice: 2 });
  // Half of the 20 units goes back. Some of the wrong purchase still stands, so its prices stay.
  await giveBack(wrong, 10);
  expect(prices()).toMatchObject({ cost: 1.45, sellPrice: 2 });
  // Now nothing of it is left, and the batch falls back to the first purchase.
  await giveBack(wrong, 10);
  expect(prices()).toMatchObject({ cost: 14.5, sellPrice: 20 });
});

it('gives back in parts exactly what a line came to', async () => {
  const receipt = await receive({ quantity: 1, freeQuantity: 0, discount: 0 });
  const credits: number[] = [];
  // The line is 14.50 plus twice 0.36. Each tax is shared out by running totals: after 3, 6, 9 and
  // 10 units, 11, 22, 32 and 36 paise, so the parts are 11, 11, 10 and 4. Rounding each part on
  // its own would give 11 three times and miss the sum.
  for (const units of [3, 3, 3, 1]) credits.push((await giveBack(receipt, units)).body.total);
  expect(credits.reduce((sum, credit) => sum + credit, 0)).toBeCloseTo(15.22, 2);
});

it.each([
  [{ reason: 'Whim' }, 'purchase_return.reason_invalid'],
  [{ reason: 'Other', notes: ' ' }, 'purchase_return.notes_required'],
  [{ lines: [] }, 'purchase_return.lines_invalid'],
  [{ lines: [{ receiptLineNumber: 2, quantity: 1, locationId: null }] }, 'purchase_return.line_not_found'],
  [
    { lines: [70, 70].map((quantity) => ({ receiptLineNumber: 1, quantity, locationId: null })) },
    'purchase_return.exceeds_received',
  ],
])('refuses %p', async (changes, code) => {
  const receipt = await receive();
  const before = stockOf(SHOWCASE.everyday);
  expect((await giveBack(receipt, 1, changes)).body.code).toBe(code);
  // In the last case the first 70 units pass and only the second line fails, with 50 left; even
  // so, no stock may have moved.
  expect(stockOf(SHOWCASE.everyday)).toBe(before);
});

it('gives back no more than still lies there, and says how much that is', async () => {
  const receipt = await receive();
  const [batch] = pharmacy.state.batches.where({ batchNumber: 'PC9001' });
  const [lying] = pharmacy.state.stock.where({ batchId: batch?.id });
  // Lowers the stock behind the receipt's back, as if 80 units had been sold. The receipt alone
  // would still allow 60 to go back.
  pharmacy.state.stock.change(lying?.id ?? '', { quantity: 40 });
  expect((await giveBack(receipt, 60)).body.code).toBe('stock.insufficient');
  const { body: shown } = await pharmacy.ask('GET', `/purchasing/receipts/${receipt.id}`, { as: 'owner' });
  // The units were marked as returned before the stock was booked, so 0 here shows that the
  // refusal undid that too.
  expect(shown.lines).toMatchObject([{ baseUnits: 120, returnedUnits: 0, unitsInStock: 40 }]);
});

it('offers expired stock with the invoice it came on, until it has gone back', async () => {
  const find = async () => {
    const path = '/purchasing/returns/expiry-candidates?branchId=kothrud';
    const { body } = await pharmacy.ask('GET', path, { as: 'owner', branch: 'kothrud' });
    // Flattens the candidates down to single lines and keeps the receipt's id as `id`, which is
    // the form that `giveBack` takes.
    return (body as ExpiryReturnCandidate[])
      .flatMap(({ receipts }) => receipts)
      .flatMap(({ receiptId: id, lines }) => lines.map((line) => ({ id, ...line })))
      .filter(({ productName }) => productName === SHOWCASE.expired);
  };
  const [found, ...others] = await find();
  expect(found).toMatchObject({ returnable: 60 });
  expect(others).toEqual([]);
  // Narrows the type; a missing candidate has already failed the test above.
  if (!found) return;
  const lines = [{ receiptLineNumber: found.receiptLineNumber, quantity: 60, locationId: null }];
  expect((await giveBack(found, 60, { lines })).status).toBe(200);
  expect(stockOf(SHOWCASE.expired)).toBe(0);
  expect(await find()).toEqual([]);
});

it('prints a debit note for the supplier', async () => {
  const { body: made } = await giveBack(await receive(), 60, { reason: 'NearExpiry' });
  const print = (paper: string) =>
    pharmacy.ask('GET', `/purchasing/returns/${made.id}/print/${paper}`, { as: 'stock' });
  // At 32 characters the text may wrap, so the patterns below allow any white space before the
  // invoice date.
  const { body: receipt } = await print('text?width=32');
  expect(receipt).toContain('DEBIT NOTE');
  expect(receipt).toMatch(/Against invoice MD\/1\s+of 10 Mar 2026/);
  // The 60 units print in the pack they were bought in: 6 strips, with 70.00 / 6 = 11.6667 for
  // each.
  expect(receipt).toMatch(/6 x Strip of 10 @ 11\.6667 +70\.00/);
  expect(receipt).toMatch(/TOTAL +73\.50/);
  expect((await print('html')).body).toContain('Reason Near expiry');
});
