/*
 * Drives purchase orders over their HTTP routes, together with the receipts that fill them. Each
 * test opens a pharmacy of its own, so records, numbers and versions don't carry over. The helpers
 * write an order, enter a bill against it and post that bill; the tests then read the order back
 * to see its status and units. Where no route brings about a situation quickly, a test changes the
 * state directly.
 */
import type { PurchaseOrder } from '@/features/purchasing/orders/purchaseOrder';
import type { GoodsReceiptRequest } from '@/features/purchasing/receipts/goodsReceipt';

import { billedLine, productNamed, typedBill } from './testBill';
import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * An unknown name gives an empty id instead of throwing, so a misspelt supplier shows up as a
 * refused request.
 */
const supplierNamed = (name: string) => pharmacy.state.suppliers.where({ name })[0]?.id ?? '';

/**
 * The product's first pack; for the everyday product it holds 10 units, so `strips(30)` asks for
 * 300.
 */
const strips = (quantity: number, name: string = SHOWCASE.everyday) => ({
  productId: productNamed(pharmacy.state, name).id,
  packId: productNamed(pharmacy.state, name).packs[0]?.id ?? '',
  quantity,
  ratePerPack: 14.5,
});
/**
 * The blank notes are deliberate input: the first test expects them back as null. `changes`
 * replaces whole fields, so new `lines` take the place of the 30 strips.
 */
const order = (changes: object = {}) => ({
  branchId: 'kothrud',
  supplierId: supplierNamed('Matoshree Distributors'),
  expectedOn: '2026-03-14',
  notes: ' ',
  lines: [strips(30)],
  ...changes,
});
const ask = (path: string, body: object = {}, as = 'owner') =>
  pharmacy.ask('POST', `/purchasing/${path}`, { as, branch: 'kothrud', body });
/**
 * Written as the stock user, who may draft an order but not send it.
 */
const write = async (changes: object = {}): Promise<PurchaseOrder> =>
  (await ask('orders', order(changes), 'stock')).body;
const read = async (id: string): Promise<PurchaseOrder> =>
  (await pharmacy.ask('GET', `/purchasing/orders/${id}`, { as: 'owner' })).body;

/**
 * Free goods and discount are set to zero, so that the billed strips are all that arrives.
 */
const bill = (
  purchaseOrderId: string,
  quantity: number,
  supplierInvoiceNumber = 'MD/9101',
  changes: Partial<GoodsReceiptRequest> = {},
) =>
  typedBill(pharmacy.state, {
    supplierInvoiceNumber,
    purchaseOrderId,
    lines: [billedLine(pharmacy.state, SHOWCASE.everyday, { quantity, freeQuantity: 0, discount: 0 })],
    ...changes,
  });
/**
 * Enters the bill as the stock user and posts it as the owner. Posting is what counts the goods
 * towards the order.
 */
const receive = async (...given: Parameters<typeof bill>) => {
  const draft = (await ask('receipts', bill(...given), 'stock')).body;
  return (await ask(`receipts/${draft.id}/post`, { acceptWarnings: true })).body;
};

it('goes from draft to supplier, and knows what has come of it', async () => {
  const draft = await write();
  expect(draft).toMatchObject({ status: 'Draft', number: null, notes: null });
  expect((await ask(`orders/${draft.id}/send`, {}, 'stock')).status).toBe(403);
  const { body: sent } = await ask(`orders/${draft.id}/send`);
  expect(sent).toMatchObject({ status: 'Sent', sentOn: '2026-03-10', number: expect.stringMatching(/^PO/) });
  // The order left the draft state with the first sending, so a second one is refused and draws no
  // new number.
  expect((await ask(`orders/${draft.id}/send`)).body.detail).toBe("This order is sent and can't be sent.");

  // 20 strips are 200 of the 300 units ordered, so 100 are still to come.
  expect(await receive(draft.id, 20)).toMatchObject({ purchaseOrderNumber: sent.number });
  const partly = await read(draft.id);
  expect(partly).toMatchObject({
    status: 'PartlyReceived',
    lines: [{ orderedUnits: 300, receivedUnits: 200, outstandingUnits: 100 }],
  });
  // Once some goods have come, cancelling is refused.
  expect((await ask(`orders/${draft.id}/cancel`)).body.code).toBe('purchase_order.cancel_invalid');
  // Another 12 strips bring the count to 320 of 300: the order is complete, and the surplus isn't
  // shown as -20.
  await receive(draft.id, 12, 'MD/9102');
  expect(await read(draft.id)).toMatchObject({ status: 'Received', lines: [{ outstandingUnits: 0 }] });
  const late = (await ask('receipts', bill(draft.id, 1, 'MD/9103'))).body;
  expect(late.detail).toBe(`Order ${sent.number} is received and can't receive goods.`);
});

it('expects nothing more once it is closed, but lets a draft in that was entered before', async () => {
  const { id } = await write();
  await ask(`orders/${id}/send`);
  await receive(id, 10);
  // Entered while the order is still open, but not posted. Its 5 strips are therefore missing from
  // the 100 units that the closed order shows.
  const waiting = (await ask('receipts', bill(id, 5, 'MD/9102'))).body;
  const { body: closed } = await ask(`orders/${id}/close`);
  // 200 units never came, yet none are outstanding, because closing gives them up.
  expect(closed).toMatchObject({ status: 'Closed', lines: [{ receivedUnits: 100, outstandingUnits: 0 }] });
  const { body: posted } = await ask(`receipts/${waiting.id}/post`, { acceptWarnings: true });
  expect(posted.status).toBe('Posted');
  // Posting the waiting bill must neither fail nor reopen the order.
  expect((await read(id)).status).toBe('Closed');
});

it('is not sent with what has gone out of use since it was written', async () => {
  const { products, suppliers } = pharmacy.state;
  const { id, packs } = productNamed(pharmacy.state, SHOWCASE.everyday);
  const draft = await write();
  const refusal = async () => (await ask(`orders/${draft.id}/send`)).body.code;
  // Each obstacle is removed before the next is set up. The supplier is checked before the lines,
  // and a product before its pack, so an obstacle left in place would hide the later refusal.
  suppliers.change(draft.supplierId, { isActive: false });
  expect(await refusal()).toBe('purchase_order.supplier_inactive');
  suppliers.change(draft.supplierId, { isActive: true });
  products.change(id, { isActive: false });
  expect(await refusal()).toBe('purchase_order.product_inactive');
  // The product is back in use here, but none of its packs is.
  products.change(id, { isActive: true, packs: packs.map((pack) => ({ ...pack, isActive: false })) });
  expect(await refusal()).toBe('purchase_order.pack_invalid');
});

it('takes goods only from the supplier who was asked', async () => {
  const { id } = await write();
  // The order is still a draft, so the right supplier alone isn't enough.
  expect((await ask('receipts', bill(id, 5))).body.code).toBe('receipt.order_invalid');
  await ask(`orders/${id}/send`);
  // Now the order is sent and open; the supplier is the one thing that doesn't fit.
  const other = { supplierId: supplierNamed('Sahyog Pharma Agencies') };
  expect((await ask('receipts', bill(id, 5, 'SP/1', other))).body.code).toBe('receipt.order_invalid');
});

// The changes are functions because the table is built when the tests are collected, before
// `beforeEach` has opened the pharmacy that `strips` and `supplierNamed` look into.
it.each([
  [() => ({ lines: [] }), 'purchase_order.lines_invalid'],
  [() => ({ lines: [strips(1), strips(2)] }), 'purchase_order.duplicate_product'],
  [() => ({ lines: [strips(0)] }), 'purchase_order.quantity_invalid'],
  [() => ({ lines: [{ ...strips(1), ratePerPack: -1 }] }), 'purchase_order.rate_invalid'],
  [() => ({ lines: [{ ...strips(1), packId: 'box' }] }), 'purchase_order.pack_invalid'],
  [() => ({ supplierId: supplierNamed('Purvansh Medico') }), 'purchase_order.supplier_inactive'],
  [() => ({ expectedOn: '14/03/2026' }), 'validation_failed'],
])('refuses what no supplier could deliver (%#)', async (changes, code) => {
  expect((await ask('orders', order(changes()))).body.code).toBe(code);
});

it('lets nobody undo what a colleague has corrected', async () => {
  const draft = await write();
  // Both saves carry the version of the first draft. The first raises it, so the second comes from
  // an outdated state and must not overwrite the 100 strips.
  const save = (quantity: number) =>
    pharmacy.ask('PUT', `/purchasing/orders/${draft.id}`, {
      as: 'stock',
      body: { order: order({ lines: [strips(quantity)] }), version: draft.version },
    });
  expect((await save(100)).body.lines[0]).toMatchObject({ quantity: 100, orderedUnits: 1000 });
  expect((await save(10)).body.code).toBe('concurrency_conflict');
});

it('suggests what runs out, from whom it last came, less what is on order', async () => {
  const suggestion = async () => {
    const path = '/purchasing/orders/suggestions?branchId=kothrud';
    const { body } = await pharmacy.ask('GET', path, { as: 'stock', branch: 'kothrud' });
    const { id } = productNamed(pharmacy.state, SHOWCASE.soldOut);
    // Undefined when the product isn't suggested, which the last step relies on.
    return body.find(({ productId }: { productId: string }) => productId === id);
  };
  const usual = await suggestion();
  expect(usual).toMatchObject({
    suggestedPacks: 10,
    sellable: 0,
    minimumQuantity: 20,
    lastSupplierId: supplierNamed('Matoshree Distributors'),
    lastRatePerPack: expect.any(Number),
  });

  // One free strip at rate 0: it adds 10 sellable units, but a gift must not pass for the last
  // price paid.
  const gift = { quantity: 0, freeQuantity: 1, ratePerPack: 0, discount: 0 };
  const lines = [billedLine(pharmacy.state, SHOWCASE.soldOut, gift)];
  const { body: receipt } = await ask('receipts', typedBill(pharmacy.state, { lines }));
  await ask(`receipts/${receipt.id}/post`, { acceptWarnings: true });
  expect(await suggestion()).toMatchObject({ sellable: 10, lastRatePerPack: usual.lastRatePerPack });
  const { receipts } = pharmacy.state;
  const booked = receipts.get(receipt.id)?.lines ?? [];
  // It was billed at a wrong rate, and went back.
  const returned = booked.map((line) => ({ ...line, ratePerPack: 999, returnedUnits: line.baseUnits }));
  receipts.change(receipt.id, { lines: returned });
  expect(await suggestion()).toMatchObject({ lastRatePerPack: usual.lastRatePerPack });

  // A draft already counts as on order: 4 strips bring the suggestion from 10 packs to 6, and 6
  // more leave nothing to suggest.
  await write({ lines: [strips(4, SHOWCASE.soldOut)] });
  expect((await suggestion()).suggestedPacks).toBe(6);
  await write({ lines: [strips(6, SHOWCASE.soldOut)] });
  expect(await suggestion()).toBeUndefined();
});
