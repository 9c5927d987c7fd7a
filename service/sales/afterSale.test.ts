/*
 * Tests what can happen to a bill once it is posted: goods come back, it is cancelled, looked up,
 * photographed, delivered or paid off. Each test gets its own opened pharmacy, sells through the
 * same requests a counter would send, and then compares the replies with stock, points and
 * balances. Some tests change settings or customers directly in the state to set the scene.
 * Amounts are in rupees; sales count strips, while returns count single units, ten to a strip.
 */
import type { SalesInvoice } from '@/features/sales/invoices/salesInvoice';

import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

const BRANCH = 'kothrud';
const DAY_MS = 86_400_000;
/** The beginning of a JPEG picture. */
const PHOTO = { mediaType: 'image/jpeg', imageBase64: '/9j/4AAQ', patientConsent: true };

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
// The login lasts a day, because one test moves the clock on by twelve hours and must still be let
// in.
beforeEach(async () => {
  pharmacy = await openTestPharmacy({ accessTokenMs: DAY_MS });
});
afterEach(() => pharmacy.close());

/**
 * Gives only the body, so a refused request doesn't throw: the tests recognise it by its code,
 * detail or errors.
 */
const send = async (path: string, body: object, as = 'owner') =>
  (await pharmacy.ask('POST', path, { as, branch: BRANCH, body })).body;
const read = async (path: string, as = 'owner', branch = BRANCH) =>
  (await pharmacy.ask('GET', path, { as, branch })).body;

const tender = (kind: string, amount: number) => ({
  paymentMethodId: `nirogdhara-${kind}`,
  amount,
  reference: null,
  tendered: null,
});

/** Sells strips of the everyday tablets, at ₹21 each. */
function sell(
  quantity: number,
  payments: object[],
  customerId: string | null = null,
  deliveryCharge = 0,
): Promise<SalesInvoice> {
  const [product] = pharmacy.state.products.where({ name: SHOWCASE.everyday });
  const lines = [{ productId: product?.id, packId: product?.packs[0]?.id, quantity }];
  // The price is worked out here as the counter would: one strip with a delivery charge of 30
  // comes to 51.
  const expectedPayable = 21 * quantity + deliveryCharge;
  return send('/sales/invoices', {
    branchId: BRANCH,
    customerId,
    lines,
    prescription: null,
    payments,
    deliveryCharge,
    expectedPayable,
  });
}

/**
 * Units are tablets: a whole strip is 10, refunded with 21. The changes are spread last, so they
 * can replace any part of the request, such as the lines or the refunds.
 */
const takeBack = (invoiceId: string, units: number, refund: number, changes: object = {}) =>
  send('/sales/returns', {
    invoiceId,
    reason: 'NotNeeded',
    notes: null,
    lines: [{ invoiceLineNumber: 1, units, restock: true }],
    refunds: [tender('cash', refund)],
    expectedRefund: refund,
    ...changes,
  });

/**
 * Adds up all batches of the tablets in the branch, whichever of them a sale took from.
 */
function inStock(): number {
  const [product] = pharmacy.state.products.where({ name: SHOWCASE.everyday });
  const rows = pharmacy.state.stock.where({ productId: product?.id, branchId: BRANCH });
  return rows.reduce((sum, { quantity }) => sum + quantity, 0);
}

describe('a return', () => {
  it('puts the goods back where they were, and gives for two halves what was paid for the whole', async () => {
    const before = inStock();
    const { id } = await sell(1, [tender('cash', 21)]);
    // Half a strip is worth 10.50, which is rounded up to 11. The second half must then give 10,
    // or the two would exceed the 21 that were paid.
    const half = [{ invoiceLineNumber: 1, units: 5, restock: true }];
    expect(await send('/sales/returns/quote', { invoiceId: id, lines: half })).toEqual({
      total: 10.5,
      roundOff: 0.5,
      asPoints: 0,
      refund: 11,
    });
    const first = await takeBack(id, 5, 11);
    expect(first).toMatchObject({
      refund: 11,
      creditedToAccount: 0,
      refunds: [{ kind: 'Cash', amount: 11 }],
    });
    expect(first.number).toMatch(/^CN/);
    // Another counter still sees what was due before.
    expect((await takeBack(id, 5, 11)).code).toBe('sales_return.refund_changed');
    const second = await takeBack(id, 5, 10);

    expect(inStock()).toBe(before);
    expect(await read(`/sales/invoices/${id}`)).toMatchObject({ lines: [{ returnedUnits: 10 }] });
    // The later note comes first in the list.
    const { items } = await read(`/sales/returns?invoiceId=${id}&pageSize=20`);
    expect(items.map((note: { id: string }) => note.id)).toEqual([second.id, first.id]);
    // The bill is also opened while another branch is selected, but only by who may see it.
    const notesFrom = async (branch: string, as?: string) =>
      (await read(`/sales/returns?invoiceId=${id}`, as, branch)).totalCount;
    expect([await notesFrom('baner'), await notesFrom('baner', 'baner')]).toEqual([2, 0]);
    expect((await takeBack(id, 1, 0)).detail).toBe('Line 1: only 0 of the 10 sold can still come back.');
    const receipt = await read(`/sales/returns/${first.id}/print/text?width=32`);
    // The label has 10 characters and the amount is padded to 22, which fills the 32 asked for as
    // width.
    expect(receipt).toContain(`GIVEN BACK${'11.00'.padStart(22)}`);
  });

  it('leaves damaged goods off the shelf, and can go to the account of the customer', async () => {
    const before = inStock();
    const { id } = await sell(2, [tender('credit', 42)], 'c-1');
    const balance = async () => (await read('/customers/c-1')).balance;
    // Read after the sale, so the 42 of this bill are already part of it.
    const owed = await balance();
    // Forgets what was announced for the sale, so that only the return is checked below.
    pharmacy.told.length = 0;
    const note = await takeBack(id, 10, 21, {
      lines: [{ invoiceLineNumber: 1, units: 10, restock: false }],
      refunds: [tender('credit', 21)],
    });
    expect(note).toMatchObject({ creditedToAccount: 21, refunds: [], lines: [{ restock: false }] });
    // Nothing went back on the shelf, so no change of stock is announced.
    expect(pharmacy.told.map(({ type }) => type)).toEqual(['invoice.posted']);
    expect(await balance()).toBe(owed - 21);
    expect(inStock()).toBe(before - 20);

    // The rest of the bill is taken back with the rest of its credit.
    expect((await send(`/sales/invoices/${id}/cancel`, { reason: 'Wrong medicine' })).status).toBe(
      'Cancelled',
    );
    // Both halves of the credit are gone now, 21 by the return and 21 by the cancellation.
    expect(await balance()).toBe(owed - 42);
    // Of the 20 units sold, cancelling brings back the 10 the customer still had; the damaged 10
    // stay lost.
    expect(inStock()).toBe(before - 10);
    expect((await takeBack(id, 1, 2)).code).toBe('sales_return.invoice_cancelled');
  });

  it('goes to the account of who had bought on credit, also when nothing more is sold so', async () => {
    const onCredit = await sell(1, [tender('credit', 21)], 'c-1');
    const paid = await sell(1, [tender('cash', 21)], 'c-1');
    // With the method switched off, only the bill that was itself sold on credit may still be
    // credited.
    pharmacy.state.paymentMethods.change('nirogdhara-credit', { isActive: false });
    const toAccount = { refunds: [{ ...tender('credit', 21), reference: 'typed for another method' }] };
    expect((await takeBack(paid.id, 10, 21, toAccount)).code).toBe('sales_return.payment_method_inactive');
    expect(await takeBack(onCredit.id, 10, 21, toAccount)).toMatchObject({ creditedToAccount: 21 });
    // Cash takes no reference, so one that is sent along is dropped and not refused.
    const inCash = { refunds: [{ ...tender('cash', 21), reference: 'UTR-7788' }] };
    expect(await takeBack(paid.id, 10, 21, inCash)).toMatchObject({ refunds: [{ reference: null }] });
  });

  it('takes back the points that were earned with the goods', async () => {
    pharmacy.state.customers.change('c-1', { loyaltyPoints: 40 });
    const points = () => pharmacy.state.customers.get('c-1')?.loyaltyPoints;
    const { id } = await sell(20, [tender('cash', 400), tender('points', 20)], 'c-1');
    // 40 less the 20 spent, plus 4 earned on this sale.
    expect(points()).toBe(24);
    // Half the goods are worth 210: 20 of it comes back as points and 190 in cash. One earned
    // point is taken away, so 24 becomes 43.
    await takeBack(id, 100, 190);
    expect(points()).toBe(43);
    await takeBack(id, 50, 105);
    expect(points()).toBe(42);
    // Cancelling takes away the last 2 of the 4 earned points, and the customer is back at 40.
    await send(`/sales/invoices/${id}/cancel`, { reason: 'Wrong medicine' });
    expect(points()).toBe(40);
  });

  it('leaves the points owing that were spent before their own goods came back', async () => {
    pharmacy.state.customers.change('c-1', { loyaltyPoints: 0 });
    const points = () => pharmacy.state.customers.get('c-1')?.loyaltyPoints;
    const { id } = await sell(100, [tender('cash', 2100)], 'c-1');
    // Spends all 21 points that the first sale earned.
    await sell(1, [tender('points', 21)], 'c-1');
    await takeBack(id, 1000, 2100);
    // The earned points are taken back although they are spent, which leaves the balance below
    // zero.
    expect(points()).toBe(-21);
    expect(await sell(1, [tender('points', 21)], 'c-1')).toMatchObject({ code: 'sales.payment_invalid' });
    // Earns 21 points again, which only settles the debt.
    await sell(100, [tender('cash', 2100)], 'c-1');
    expect(points()).toBe(0);
  });

  it('gives back as points what was paid with points, at the value at which they were spent', async () => {
    pharmacy.state.settings.change('nirogdhara', { loyaltyPointValue: 0.5 });
    pharmacy.state.customers.change('c-1', { loyaltyPoints: 60 });
    const points = () => pharmacy.state.customers.get('c-1')?.loyaltyPoints;
    // At 0.50 each, the 60 points pay 30 of the 63; the other 33 are cash.
    const { id } = await sell(3, [tender('points', 30), tender('cash', 33)], 'c-1');
    expect(points()).toBe(0);
    // From here on a point is worth four times as much. The returns below must still reckon with
    // 0.50.
    pharmacy.state.settings.change('nirogdhara', { loyaltyPointValue: 2 });

    const strip = [{ invoiceLineNumber: 1, units: 10, restock: true }];
    const quote = () => send('/sales/returns/quote', { invoiceId: id, lines: strip });
    // Points are given back before cash: this strip's 21 fit within the 30 paid with points.
    expect(await quote()).toEqual({ total: 21, roundOff: 0, asPoints: 21, refund: 0 });
    expect((await takeBack(id, 10, 21)).code).toBe('sales_return.refund_changed');
    const asPoints = { kind: 'Points', methodName: 'Loyalty points', reference: null };
    // Nothing is due in money, so the request names no refunds; the note itself lists the points.
    expect(await takeBack(id, 10, 0, { refunds: [] })).toMatchObject({
      refund: 21,
      creditedToAccount: 0,
      refunds: [{ ...asPoints, amount: 21 }],
    });
    // 21 rupees at 0.50 are 42 points. At the new value it would be only 10.5.
    expect(points()).toBe(42);

    // Of the 30 paid with points 9 are left, so the second strip gives 9 as points and 12 in cash.
    expect(await quote()).toMatchObject({ asPoints: 9, refund: 12 });
    // Counts money only: 42 of goods remain, 9 of them paid with points.
    expect((await read(`/sales/invoices/${id}`)).dueOnCancelling).toBe(33);
    const { refunds } = await takeBack(id, 10, 12);
    expect(refunds).toMatchObject([
      { ...asPoints, amount: 9 },
      { kind: 'Cash', amount: 12 },
    ]);
    await send(`/sales/invoices/${id}/cancel`, { reason: 'Wrong medicine' });
    // The 9 rupees gave back the last 18 points. The cancelled third strip was paid in cash and
    // adds none.
    expect(points()).toBe(60);
  });

  // Each row spoils one part of a return that would otherwise be accepted: a whole strip, sold for
  // 21 in cash to nobody in particular. Having no customer is what makes the credit row fail.
  it.each<[string, object]>([
    ['sales_return.reason_invalid', { reason: 'Bored' }],
    ['sales_return.notes_required', { reason: 'Other', notes: ' ' }],
    ['sales_return.lines_invalid', { lines: [] }],
    ['sales_return.line_not_found', { lines: [{ invoiceLineNumber: 9, units: 1 }] }],
    ['sales_return.quantity_invalid', { lines: [{ invoiceLineNumber: 1, units: 0.0001 }] }],
    ['sales_return.duplicate_line', { lines: [1, 1].map((n) => ({ invoiceLineNumber: n, units: 1 })) }],
    ['sales_return.refund_mismatch', { refunds: [] }],
    ['sales_return.refund_invalid', { refunds: [tender('points', 21)] }],
    ['sales_return.refund_reference_required', { refunds: [tender('card', 21)] }],
    ['sales_return.credit_needs_customer', { refunds: [tender('credit', 21)] }],
  ])('is refused with %s', async (code, changes) => {
    const { id } = await sell(1, [tender('cash', 21)]);
    expect((await takeBack(id, 10, 21, changes)).code).toBe(code);
  });
});

describe('a cancelled bill', () => {
  it('says after a return what is still due, and can no longer be one when everything has come back', async () => {
    const { id } = await sell(3, [tender('cash', 43), tender('credit', 20)], 'c-1');
    const delivery = { invoiceId: id, address: 'Paud Road', collectAmount: 63 };
    const { id: deliveryId } = await send('/sales/deliveries', delivery);
    await takeBack(id, 10, 21);
    // 43 was paid in cash and 21 of it given back. The 20 on credit isn't money to hand out, so it
    // doesn't count.
    expect((await read(`/sales/invoices/${id}`)).dueOnCancelling).toBe(22);
    // Two strips are still to be brought, so the delivery stands until the next return takes them
    // too.
    expect(pharmacy.state.deliveries.get(deliveryId)?.status).toBe('Pending');
    await takeBack(id, 20, 42);
    expect(pharmacy.state.deliveries.get(deliveryId)?.status).toBe('Cancelled');
    expect((await send(`/sales/invoices/${id}/cancel`, { reason: 'Wrong' })).code).toBe(
      'sales.cancel_returned',
    );
    // A bill without any goods left can't be sent out again either.
    expect((await send('/sales/deliveries', delivery)).code).toBe('sales.delivery_returned');
  });

  it('gives back what was paid for the delivery when all the goods came back before', async () => {
    // 21 for the strip and 30 for bringing it.
    const { id } = await sell(1, [tender('cash', 51)], null, 30);
    await takeBack(id, 10, 21);
    expect((await read(`/sales/invoices/${id}`)).dueOnCancelling).toBe(30);
    // Unlike a bill with nothing left on it, this one can still be cancelled, as the delivery
    // charge remains to be given back.
    expect((await send(`/sales/invoices/${id}/cancel`, { reason: 'Not at home' })).status).toBe('Cancelled');
  });

  it('leaves nothing behind but its number', async () => {
    pharmacy.state.customers.change('c-1', { loyaltyPoints: 0 });
    const before = inStock();
    const { id, number } = await sell(10, [tender('cash', 210)], 'c-1');
    expect(pharmacy.state.customers.get('c-1')?.loyaltyPoints).toBe(2);
    const delivery = await send('/sales/deliveries', {
      invoiceId: id,
      address: 'Paud Road',
      collectAmount: 0,
    });

    // Neither this refusal nor the next may change the bill: the proper cancellation below still
    // has to work and bring everything back.
    expect((await send(`/sales/invoices/${id}/cancel`, { reason: ' ' })).code).toBe(
      'sales.cancel_reason_required',
    );
    expect((await send(`/sales/invoices/${id}/cancel`, { reason: 'Wrong' }, 'cashier')).code).toBe(
      'auth.permission_denied',
    );
    // Drops the messages of the sale and the delivery, so that the list below holds those of the
    // cancellation alone.
    pharmacy.told.length = 0;
    const cancelled = await send(`/sales/invoices/${id}/cancel`, { reason: 'Wrong medicine' });
    expect(cancelled).toMatchObject({ number, status: 'Cancelled', cancelReason: 'Wrong medicine' });
    expect(pharmacy.told.map(({ type }) => type)).toEqual(['invoice.cancelled', 'stock.changed']);
    expect(inStock()).toBe(before);
    // The 2 points that the sale earned are taken back.
    expect(pharmacy.state.customers.get('c-1')?.loyaltyPoints).toBe(0);
    expect(pharmacy.state.deliveries.get(delivery.id)?.status).toBe('Cancelled');
    expect((await send(`/sales/invoices/${id}/cancel`, { reason: 'Again' })).detail).toBe(
      `Invoice ${number} is already cancelled.`,
    );
  });

  it('is one of today, by the calendar in India', async () => {
    const { id } = await sell(1, [tender('cash', 21)]);
    // Half a day is enough to get past midnight in India, so the bill belongs to yesterday.
    pharmacy.clock.now += DAY_MS / 2;
    expect((await send(`/sales/invoices/${id}/cancel`, { reason: 'Late' })).detail).toContain(
      "is from 10 Mar 2026; only today's invoices can be cancelled.",
    );
  });
});

it('lists the bills of one day page by page, the latest first', async () => {
  const { id, number, createdAt } = await sell(1, [tender('cash', 21)]);
  const { items, totalCount } = await read('/sales/invoices?branchId=kothrud&date=2026-03-10&pageSize=3');
  const amounts = { payable: 21, creditAmount: 0 };
  // Compares the whole row, so a further field with a value in the list would fail here.
  expect(items[0]).toEqual({ id, number, status: 'Posted', createdAt, customerName: null, ...amounts });
  // The day may have fewer than three bills, so the page is measured against the total.
  expect(items).toHaveLength(Math.min(3, totalCount));
  expect((await read('/sales/invoices?date=2025-01-01')).totalCount).toBe(0);
});

it('is found only by who has something to do in its branch', async () => {
  // Any bill of a branch other than the one the requests select.
  const [elsewhere] = pharmacy.state.invoices.where({ branchId: 'hadapsar' });
  const path = `/sales/invoices/${elsewhere?.id}`;
  // The answer is that there is no such bill, not that a permission is missing.
  expect((await read(path, 'cashier')).detail).toBe('Invoice not found.');
  expect((await read(path)).id).toBe(elsewhere?.id);
});

it('keeps up to five pages of a prescription, only when the patient has agreed', async () => {
  const { id } = await sell(1, [tender('cash', 21)]);
  const path = `/sales/invoices/${id}/prescription-photos`;
  expect((await send(path, { ...PHOTO, patientConsent: false })).code).toBe('validation_failed');
  // The declared type is still JPEG, so it is the data itself that gets refused.
  expect((await send(path, { ...PHOTO, imageBase64: 'aGVsbG8=' })).code).toBe('prescription.image_invalid');
  // Sent one after the other. All five fit, so the two refused pictures above took up no place.
  for (let page = 1; page <= 5; page++) await send(path, PHOTO);
  expect((await send(path, PHOTO)).code).toBe('validation_failed');
  expect(await read(`/sales/invoices/${id}`)).toMatchObject({ prescriptionPhotos: 5 });
  expect(await read(`${path}/5`)).toEqual({ mediaType: PHOTO.mediaType, imageBase64: PHOTO.imageBase64 });
  // Pages are numbered from 1, so 5 is the last.
  expect((await read(`${path}/6`)).code).toBe('not_found');
});

it('collects at the door no more than is still owed, and reaches the customer under the present number', async () => {
  const { body: asha } = await pharmacy.ask('POST', '/customers', {
    as: 'owner',
    branch: BRANCH,
    body: { name: 'Asha Kale', mobile: '9820012345' },
  });
  const { id } = await sell(3, [tender('credit', 63)], asha.id);
  const delivery = await send('/sales/deliveries', {
    invoiceId: id,
    address: 'Paud Road',
    collectAmount: 63,
  });
  // Looks the delivery up in the list each time, because its amount follows what is owed and isn't
  // fixed when it is made.
  const toCollect = async ({ id: wanted } = delivery) =>
    (await read('/sales/deliveries')).find((row: { id: string }) => row.id === wanted).collectAmount;
  await takeBack(id, 10, 21, { refunds: [tender('credit', 21)] });
  // 63 less the strip that was credited.
  expect(await toCollect()).toBe(42);
  const pay = (amount: number) =>
    send('/customers/collections', {
      customerId: asha.id,
      receivedOn: '2026-03-10',
      amount,
      paymentMethodId: 'nirogdhara-upi',
    });
  pharmacy.told.length = 0;
  await pay(30);
  // A payment is announced like a posted bill, though nothing was sold.
  expect(pharmacy.told.map(({ type }) => type)).toEqual(['invoice.posted']);
  expect(await toCollect()).toBe(12);
  const move = { status: 'Cancelled', version: 2 };
  // After the payment of 30, 12 is still owed, and the cancelled delivery shows that too.
  expect(await send(`/sales/deliveries/${delivery.id}/status`, move)).toMatchObject({ collectAmount: 12 });

  pharmacy.state.customers.change(asha.id, { mobile: '9820054321' });
  // The bill shows the customer's number of now, not the one at the time of sale.
  expect(await read(`/sales/invoices/${id}`)).toMatchObject({ customerMobile: '9820054321' });

  const partly = await sell(3, [tender('cash', 21), tender('credit', 42)], asha.id);
  const next = await send('/sales/deliveries', { invoiceId: partly.id, address: 'Door', collectAmount: 42 });
  expect(await toCollect(next)).toBe(42);
  await pay(50);
  // The customer owed 12 on the first bill and 42 on this one. After paying 50 only 4 is left,
  // less than the 42 asked for at first.
  expect(await toCollect(next)).toBe(4);
});

it('brings a bill to the door, step by step', async () => {
  const { id, number } = await sell(1, [tender('cash', 21)]);
  const delivery = { invoiceId: id, address: ' 4 Paud Road ', phone: '', deliveredBy: null, notes: null };
  // No amount at all is as wrong as a negative one: whoever sends the delivery has to say what to
  // collect, even if it is 0.
  for (const collectAmount of [null, -1, undefined]) {
    expect((await send('/sales/deliveries', { ...delivery, collectAmount })).errors).toEqual({
      collectAmount: ["Collect amount isn't valid."],
    });
  }
  const made = await send('/sales/deliveries', { ...delivery, collectAmount: 21 }, 'cashier');
  // The address loses the spaces around it, and an empty phone number is stored as null.
  expect(made).toMatchObject({
    invoiceNumber: number,
    address: '4 Paud Road',
    phone: null,
    status: 'Pending',
  });
  const again = { ...delivery, address: 'Another door', collectAmount: 21 };
  // One bill can have only one open delivery.
  expect((await send('/sales/deliveries', again)).code).toBe('sales.delivery_under_way');

  const move = (status: string, version: number) =>
    send(`/sales/deliveries/${made.id}/status`, { status, version });
  // A delivery has to go out before it can arrive.
  expect((await move('Delivered', 1)).code).toBe('validation_failed');
  expect(await move('OutForDelivery', 1)).toMatchObject({ status: 'OutForDelivery', version: 2 });
  // The step before raised the version to 2, so a screen that still shows 1 can't overwrite it.
  expect((await move('Delivered', 1)).code).toBe('concurrency_conflict');
  await move('Delivered', 2);
  expect((await move('Cancelled', 3)).code).toBe('validation_failed');
  // The first delivery is finished, so the same bill may be sent out once more.
  expect(await send('/sales/deliveries', again)).toMatchObject({ status: 'Pending' });

  const listed = async (query: string) =>
    (await read(`/sales/deliveries${query}`)).some((row: { id: string }) => row.id === made.id);
  // A finished delivery shows up only when asked for; without a filter the list leaves it out, as
  // it does with open=true.
  expect([await listed(''), await listed('?open=true'), await listed('?open=false')]).toEqual([
    false,
    false,
    true,
  ]);
});
