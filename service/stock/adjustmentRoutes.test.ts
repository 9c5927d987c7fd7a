/*
 * Drives the adjustment routes as different users and checks both the answers and what became of
 * the stock. Each test gets a newly opened pharmacy with the showcase data, asks for a correction
 * and, where it waits, decides it as a second user. Whether it waits depends on who asks: "stock"
 * may not approve, "manager" and "owner" may. Some tests also change or read the state directly,
 * for what the routes used here don't offer.
 */
import type { AdjustmentRequestLine, AdjustmentReason } from '@/features/stock/adjustments/adjustment';

import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

const branchId = 'kothrud';

/**
 * Throws when the showcase has no such product, so that a test stops here and not at some later
 * mismatch.
 */
function productNamed(name: string) {
  const [product] = pharmacy.state.products.where({ name });
  if (!product) throw new Error(`There is no ${name}`);
  return product;
}

const stockOf = async (name: string) => {
  const path = `/inventory/stock?productId=${productNamed(name).id}&branchId=${branchId}`;
  return (await pharmacy.ask('GET', path, { as: 'stock' })).body;
};

/** A line about the product's first batch, or about a new one. */
function line(name: string, quantity: number, change: Partial<AdjustmentRequestLine> = {}) {
  const { id: productId } = productNamed(name);
  // With no batch at all the line carries a null batchId, which the service refuses unless the
  // test passes a newBatch.
  const [batch] = pharmacy.state.batches.where({ productId });
  const known = { batchId: batch?.id ?? null, newBatch: null, note: null };
  // The change is spread last, so a test can replace the place or the batch as well.
  return { productId, locationId: 'kothrud-shop', quantity, ...known, ...change };
}

function ask(as: string, reason: AdjustmentReason, lines: object[], notes: string | null = null) {
  return pharmacy.ask('POST', '/inventory/adjustments', { as, body: { branchId, reason, notes, lines } });
}

/**
 * The decision is the last part of the path: approve, reject or cancel.
 */
const decide = (as: string, id: string, decision: string, body = {}) =>
  pharmacy.ask('POST', `/inventory/adjustments/${id}/${decision}`, { as, body });

it('takes expired stock off the books when the manager approves, not before', async () => {
  expect(await stockOf(SHOWCASE.expired)).toMatchObject({
    onHand: 60,
    sellable: 0,
    batches: [{ status: 'Expired', mrp: 24, mrpPackName: 'Strip of 10', locations: [{ onHand: 60 }] }],
  });

  // Quantities are signed: -60 takes out all 60 that are on hand.
  const { body: asked } = await ask('stock', 'ExpiryWriteOff', [line(SHOWCASE.expired, -60)]);
  expect(asked).toMatchObject({
    status: 'Submitted',
    number: null,
    pendingWith: [
      { name: 'Vasudha Nagarkar', username: 'owner' },
      { name: 'Sanjay Bhoite', username: 'manager' },
    ],
  });
  // The request alone has moved nothing.
  expect((await stockOf(SHOWCASE.expired)).onHand).toBe(60);

  const { body: approved } = await decide('manager', asked.id, 'approve');
  expect(approved).toMatchObject({ status: 'Approved', selfApproved: false, pendingWith: null });
  expect(approved.number).toMatch(/^SA/);
  expect((await stockOf(SHOWCASE.expired)).batches).toEqual([]);
  // The order matters: the stock is booked before the decision is announced.
  expect(pharmacy.told.map(({ type }) => type)).toEqual([
    'adjustment.submitted',
    'stock.changed',
    'adjustment.decided',
  ]);

  // The status is checked before anything else, so even a rejection with a proper note comes too
  // late.
  const again = await decide('owner', asked.id, 'reject', { note: 'Too late' });
  expect(again.body).toMatchObject({
    code: 'adjustment.not_pending',
    detail: 'This adjustment is already approved.',
  });
});

it('makes opening stock sellable at once for whoever may approve it', async () => {
  const { id: productId, packs } = productNamed(SHOWCASE.soldOut);
  const newBatch = {
    batchNumber: 'LT2601',
    expiryDate: '2027-08-31',
    mrp: 45.5,
    mrpPackId: packs[0]?.id,
    manufactureDate: null,
  };
  const opening = {
    productId,
    locationId: 'kothrud-shop',
    quantity: 50,
    batchId: null,
    newBatch,
    note: null,
  };
  // The owner may approve, so the request is approved within the same call and no second one
  // follows.
  const { body } = await ask('owner', 'OpeningStock', [opening]);
  expect(body).toMatchObject({ status: 'Approved', selfApproved: true });
  expect(await stockOf(SHOWCASE.soldOut)).toMatchObject({
    sellable: 50,
    batches: [{ batchNumber: 'LT2601', mrp: 45.5 }],
  });

  // Batch numbers match whatever their case, so lt2601 is the LT2601 now in stock at 45.5, and an
  // MRP of 50 contradicts it. The first line repeats the known price and passes, hence the error
  // under lines[1].
  const otherPrice = { ...opening, newBatch: { ...newBatch, batchNumber: 'lt2601', mrp: 50 } };
  expect((await ask('owner', 'OpeningStock', [opening, otherPrice])).body).toMatchObject({
    code: 'batch.mrp_mismatch',
    errors: { 'lines[1].newBatch.mrp': [expect.stringContaining('LT2601')] },
  });
  // 30 February has the form of a date but doesn't exist.
  const endless = { ...opening, newBatch: { ...newBatch, expiryDate: '2027-02-30' } };
  expect((await ask('owner', 'OpeningStock', [endless])).body.errors).toEqual({
    'lines[0].newBatch.expiryDate': [expect.stringContaining('Enter the expiry')],
  });
});

it('lets a wrong MRP of opening stock be corrected once none of it is left', async () => {
  const { id: productId, packs } = productNamed(SHOWCASE.soldOut);
  const opening = (mrp: number) => ({
    ...{ productId, locationId: 'kothrud-shop', quantity: 50, batchId: null, note: null },
    newBatch: { batchNumber: 'LT1', expiryDate: '2027-08-31', mrp, mrpPackId: packs[0]?.id },
  });
  // Both would make the batch, and only one of them can be right.
  expect((await ask('owner', 'OpeningStock', [opening(15.2), opening(152)])).body.code).toBe(
    'batch.mrp_mismatch',
  );
  // This counts on the refused request having left no stock behind: otherwise taking out 50 below
  // wouldn't empty the batch.
  await ask('owner', 'OpeningStock', [opening(15.2)]);
  const [batch] = pharmacy.state.batches.where({ productId, batchNumber: 'LT1' });
  // Goods go out by the id of the known batch, as a new batch can only come in. The reason Other
  // needs notes, hence "Typo".
  await ask(
    'owner',
    'Other',
    [{ ...opening(15.2), quantity: -50, batchId: batch?.id, newBatch: null }],
    'Typo',
  );
  // 50 in and 50 out leave 0, so the MRP may change from 15.2 to 152. The batch keeps its id; no
  // second LT1 is made.
  await ask('owner', 'OpeningStock', [opening(152)]);
  expect((await stockOf(SHOWCASE.soldOut)).batches).toMatchObject([{ batchId: batch?.id, mrp: 152 }]);
});

it('approves no opening stock whose pack was replaced while it waited', async () => {
  const { id: productId, packs } = productNamed(SHOWCASE.soldOut);
  const newBatch = { batchNumber: 'LT1', expiryDate: '2027-08-31', mrp: 45, mrpPackId: packs[0]?.id };
  const { body: asked } = await ask('stock', 'OpeningStock', [
    { productId, locationId: 'kothrud-shop', quantity: 50, newBatch },
  ]);
  // The pack was still active when the request was checked. Approval looks the new batch up again
  // and so notices the change.
  pharmacy.state.products.change(productId, { packs: packs.map((pack) => ({ ...pack, isActive: false })) });
  expect((await decide('manager', asked.id, 'approve')).body.code).toBe('batch.mrp_pack_invalid');
});

it('keeps a new batch out of the catalogue until it is approved', async () => {
  const { id: productId, packs } = productNamed(SHOWCASE.soldOut);
  const newBatch = { batchNumber: 'LT1', expiryDate: '2027-08-31', mrp: 450, mrpPackId: packs[0]?.id };
  const opening = { productId, locationId: 'kothrud-shop', quantity: 50, newBatch };
  const { body: asked } = await ask('stock', 'OpeningStock', [opening]);
  // No batch record exists yet: the number and the expiry date come from the request's own line.
  expect(asked.lines).toMatchObject([{ batchNumber: 'LT1', expiryDate: '2027-08-31' }]);
  await decide('manager', asked.id, 'reject', { note: 'It costs 45, not 450' });
  expect(pharmacy.state.batches.where({ productId, batchNumber: 'LT1' })).toEqual([]);
});

it('needs a second person where the business wants one', async () => {
  // With this setting off, whoever asked is left out of the approvers, although the manager's role
  // includes the right to approve.
  pharmacy.state.settings.change('nirogdhara', { allowSelfApprovedAdjustments: false });
  const { body } = await ask('manager', 'Damage', [line(SHOWCASE.everyday, -1)]);
  expect(body).toMatchObject({ status: 'Submitted', pendingWith: [{ username: 'owner' }] });
  // The manager gets past the permission of the route and is refused by the approval itself.
  expect((await decide('manager', body.id, 'approve')).body.code).toBe('adjustment.self_approval');
  expect((await decide('owner', body.id, 'approve')).body.decidedByName).toBe('Vasudha Nagarkar');
});

it('is withdrawn only by who asked for it', async () => {
  const { body } = await ask('stock', 'Lost', [line(SHOWCASE.everyday, -1)]);
  // Any signed-in user reaches the cancel route, so this 403 comes from comparing the user with
  // the one who asked.
  expect((await decide('manager', body.id, 'cancel')).status).toBe(403);
  expect((await decide('stock', body.id, 'cancel')).body.status).toBe('Cancelled');
  // A withdrawn adjustment is closed for good, also for an approver.
  expect((await decide('manager', body.id, 'approve')).body.code).toBe('adjustment.not_pending');
});

it('is decided and read only in its own branch', async () => {
  const [other] = [{ id: 'baner-1' }];
  const [kothruds] = pharmacy.state.adjustments.where({ branchId });
  if (!kothruds) throw new Error('There is no adjustment');
  // Copies an adjustment of Kothrud to Baner under a new id, straight into the state, and sets it
  // to Submitted so that its status can't be what stops the approval.
  pharmacy.state.adjustments.put({ ...kothruds, ...other, branchId: 'baner', status: 'Submitted' });
  // The request names Kothrud as its branch, yet the adjustment belongs to Baner, and that is what
  // counts.
  const read = await pharmacy.ask('GET', '/inventory/adjustments/baner-1', {
    as: 'manager',
    branch: branchId,
  });
  expect(read.status).toBe(403);
  expect((await decide('manager', 'baner-1', 'approve')).status).toBe(403);
});

// Each row gives the title, the reason, the lines and the expected code. The lines are functions
// because the table is built before beforeEach has opened a pharmacy, and line() looks up products
// in it. In the first row Damage only removes, so +5 has the wrong sign. The row with -3 and -2
// shows that lines about the same stock are added up: together they take 5.
it.each<[string, AdjustmentReason, () => object[], string]>([
  [
    'adds under a reason that removes',
    'Damage',
    () => [line(SHOWCASE.everyday, 5)],
    'adjustment.direction_invalid',
  ],
  ['says nothing under Other', 'Other', () => [line(SHOWCASE.everyday, 5)], 'adjustment.notes_required'],
  ['has no lines', 'Lost', () => [], 'adjustment.lines_invalid'],
  [
    'removes more than there is, in two lines',
    'Lost',
    () => [line(SHOWCASE.short, -3), line(SHOWCASE.short, -2)],
    'stock.insufficient',
  ],
  [
    'counts in four decimals',
    'Lost',
    () => [line(SHOWCASE.everyday, -0.0005)],
    'adjustment.quantity_invalid',
  ],
  [
    'takes a barcode for a quantity',
    'CountDifference',
    () => [line(SHOWCASE.everyday, 8_901_234_567_889)],
    'adjustment.quantity_invalid',
  ],
  [
    'names a place of another branch',
    'Lost',
    () => [line(SHOWCASE.everyday, -1, { locationId: 'baner-shop' })],
    'adjustment.location_invalid',
  ],
  [
    'names another product’s batch',
    'Lost',
    () => [{ ...line(SHOWCASE.everyday, -1), productId: productNamed(SHOWCASE.short).id }],
    'adjustment.batch_invalid',
  ],
])('refuses a request that %s', async (_what, reason, lines, code) => {
  // The lines are built only here, from the pharmacy of this test.
  expect((await ask('stock', reason, lines())).body.code).toBe(code);
});
