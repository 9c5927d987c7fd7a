/*
 * Plays whole counts through the routes of a test pharmacy: start, save what was found, submit,
 * and let a manager approve the difference. Most tests follow one batch of insulin, of which 1200
 * units lie in the fridge at first, and compare the stock left at the end. In between, goods are
 * sold, received or written off at different moments, since a difference must be booked once and
 * later movements must not distort it. Time passes only where a test moves the clock, and the
 * order of those steps is what many cases are about.
 */
import type { StockCount, StockCountLine } from '@/features/stock/counts/count';

import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';
import { bookStock } from './bookStock';

const MINUTE_MS = 60_000;

/**
 * Opened anew for each test, so that stock, counts and the clock of one don't reach the next.
 */
let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

const INSULIN = SHOWCASE.refrigerated;

const start = (locationId = 'kothrud-cold') =>
  pharmacy.ask('POST', '/inventory/counts', {
    as: 'stock',
    body: { branchId: 'kothrud', locationId, notes: null },
  });

const save = (id: string, lines: object[], headers = {}) =>
  pharmacy.ask('PUT', `/inventory/counts/${id}/lines`, { as: 'stock', body: { lines }, headers });

const submit = (id: string, as = 'stock') =>
  pharmacy.ask('POST', `/inventory/counts/${id}/submit`, { as, body: {} });

const approve = (id: string) =>
  pharmacy.ask('POST', `/inventory/adjustments/${id}/approve`, { as: 'manager', body: {} });

/** All as expected, but of insulin so many fewer. */
function found({ lines }: StockCount, short = 0) {
  // The shortage is taken from what was expected at the start, not from the books of the moment:
  // with 2 short it is 1198, even if some were sold since.
  return lines.map(({ productId, batchId, productName, expectedAtStart }) => ({
    productId,
    batchId,
    newBatch: null,
    counted: expectedAtStart - (productName === INSULIN ? short : 0),
  }));
}

const insulinIn = (count: StockCount) =>
  count.lines.find(({ productName }) => productName === INSULIN) as StockCountLine;

/**
 * Changes the stock row directly, past bookStock, so no movement is noted for the open count.
 * Tests that need the count to know of a sale have to book it instead.
 */
function move(count: StockCount, units: number) {
  const id = `${insulinIn(count).batchId}-kothrud-cold`;
  pharmacy.state.stock.change(id, { quantity: (pharmacy.state.stock.get(id)?.quantity ?? 0) + units });
}

const insulinLeft = (count: StockCount) =>
  pharmacy.state.stock.get(`${insulinIn(count).batchId}-kothrud-cold`)?.quantity;

// The difference of -2 is applied to whatever lies there by then: 1200 - 1 - 2 = 1197, and 1200 +
// 100 - 2 = 1298.
it.each([
  ['sold', -1, 1197],
  ['received', 100, 1298],
])('takes nothing for a difference that was %s after it was counted', async (_what, units, left) => {
  const { body: count } = await start();
  const { body: saved } = await save(count.id, found(count, 2));
  expect(insulinIn(saved)).toMatchObject({ expectedAtStart: 1200, counted: 1198, difference: -2 });
  move(count, units);

  // The owner may approve, but a count always waits for somebody to look at it.
  const { body: submitted } = await submit(count.id, 'owner');
  expect(insulinIn(submitted).difference).toBe(-2);
  const adjustment = pharmacy.state.adjustments.get(submitted.adjustmentId);
  expect(adjustment).toMatchObject({
    status: 'Submitted',
    reason: 'CountDifference',
    lines: [{ quantity: -2 }],
  });
  await approve(submitted.adjustmentId);
  expect(insulinLeft(count)).toBe(left);
});

// The count misses 3, but just 2 are left in the books when it is submitted. If 1 more is sold,
// the approval can take the last 1; if both are sold, it takes 0 and must still go through.
it.each([
  [1, -1],
  [2, 0],
])(
  'goes through although %s of two missing ones have been found elsewhere and sold',
  async (sold, missing) => {
    const { body: count } = await start();
    await save(count.id, found(count, 3));
    move(count, -1198);
    const { body: submitted } = await submit(count.id);
    expect(submitted).toMatchObject({ status: 'Submitted' });
    move(count, -sold);

    const { body: approved } = await approve(submitted.adjustmentId);
    expect(approved).toMatchObject({ status: 'Approved', lines: [{ quantity: missing }] });
    // A row may be gone once nothing is left, which counts as 0 here.
    expect(insulinLeft(count) ?? 0).toBe(0);
    const today = 'branchId=kothrud&from=2026-03-10&to=2026-03-10';
    // The approved line may have 0 units, and the report must still come to a number.
    const { body: profit } = await pharmacy.ask('GET', `/reports/profit?${today}`, { as: 'owner' });
    expect(profit.netProfit).toEqual(expect.any(Number));
  },
);

it('takes nothing for a difference that was sold between typing and saving', async () => {
  const { service, clock } = pharmacy;
  const { body: count } = await start();
  const { batchId } = insulinIn(count);
  // Booked properly, unlike with move, because the save has to find these movements again by their
  // time.
  const sell = (units: number) =>
    bookStock(service, [{ batchId, locationId: 'kothrud-cold', units: -units }]);
  clock.now += MINUTE_MS;
  sell(3);
  clock.now += MINUTE_MS;
  // Here 1195 are typed where 1197 should lie.
  clock.now += MINUTE_MS;
  sell(5);

  // The save comes a minute after typing, when the books say 1192. The 5 sold within that minute
  // are added back, so 1197 were expected and 1195 typed: a difference of -2, which leaves 1190.
  const typed = found(count, 5).map((line) => ({ ...line, msAgo: MINUTE_MS }));
  const { body: saved } = await save(count.id, typed);
  expect(insulinIn(saved)).toMatchObject({ expectedAtStart: 1200, counted: 1195, difference: -2 });
  const { body: submitted } = await submit(count.id);
  await approve(submitted.adjustmentId);
  expect(insulinLeft(count)).toBe(1190);
  // Submitting forgets the movements noted for the count, as nothing needs them afterwards.
  expect(pharmacy.state.countMoves.where({ countId: count.id })).toEqual([]);
});

it('keeps each long answer to a save only while the phone itself may ask again', async () => {
  const { body: count } = await start();
  const answers = [];
  // The repeated key gets the first answer back, though a unit has left in between; worked out
  // anew it would be 1198 - 1199 = -1. The new key is worked out against 1198 and gives 0.
  for (const key of ['first-save', 'first-save', 'second-save']) {
    answers.push(await save(count.id, found(count, 2), { 'idempotency-key': key }));
    move(count, -1);
    pharmacy.clock.now += 1.5 * MINUTE_MS;
  }
  expect(answers.map(({ body }) => insulinIn(body).difference)).toEqual([-2, -2, 0]);
  // Three minutes after the first save its answer is gone, and just the one for the second key is
  // kept.
  expect(pharmacy.state.savedAnswers.all()).toHaveLength(1);
});

// Each row gives when the report is approved, how many are short, what the count asks for (null
// for nothing) and what is left. With 12 short, the report explains 10 and the count asks for 2:
// 1200 - 10 - 2 = 1188. With 0 short, the broken ones still lay on the shelf when counted, so the
// report alone takes them.
it.each([
  ['after the count', 10, null, 1190],
  ['after the count', 12, -2, 1188],
  ['after the count', 0, null, 1190],
  ['before the count is submitted', 10, null, 1190],
  ['before the count is submitted', 12, -2, 1188],
  ['before the count is saved', 10, null, 1190],
  ['before the count is saved', 0, null, 1190],
  ['before anybody counts', 2, -2, 1188],
])(
  'books ten broken ones once when they are approved %s, with %s missing',
  async (when, short, asked, left) => {
    const { clock } = pharmacy;
    const { body: count } = await start();
    const { batchId, productId } = insulinIn(count);
    const broken = {
      batchId,
      productId,
      locationId: 'kothrud-cold',
      quantity: -10,
      newBatch: null,
      note: null,
    };
    const { body: report } = await pharmacy.ask('POST', '/inventory/adjustments', {
      as: 'stock',
      branch: 'kothrud',
      body: { reason: 'Damage', notes: null, lines: [broken] },
    });
    // Called at all four moments, but approves just at the one that the row names.
    const approveIf = async (moment: string) => {
      if (when === moment) expect((await approve(report.id)).body.status).toBe('Approved');
    };
    clock.now += MINUTE_MS;
    await approveIf('before anybody counts');
    clock.now += MINUTE_MS;
    // Here the count is typed before the approval and saved after it, so the save must say how old
    // its numbers are.
    const msAgo = when === 'before the count is saved' ? MINUTE_MS : 0;
    clock.now += msAgo;
    await approveIf('before the count is saved');
    // The count started before the approval and still expects 1200, so the 10 that are already
    // written off have to be missing from the typed number too: 1200 - 12 = 1188.
    const typed = found(count, when === 'before anybody counts' ? short + 10 : short);
    await save(
      count.id,
      typed.map((line) => ({ ...line, msAgo })),
    );
    await approveIf('before the count is submitted');

    const { body: submitted } = await submit(count.id);
    expect(insulinIn(submitted).difference).toBe(asked ?? 0);
    const difference = pharmacy.state.adjustments.get(submitted.adjustmentId ?? '');
    // Without a difference no adjustment is made, and both sides are null.
    expect(difference?.lines.map(({ quantity }) => quantity) ?? null).toEqual(asked && [asked]);
    await approveIf('after the count');
    if (difference) await approve(difference.id);
    expect(insulinLeft(count)).toBe(left);
  },
);

it('books once what somebody finds broken while counting, and writes off at once', async () => {
  const { body: count } = await start();
  const { batchId, productId } = insulinIn(count);
  await save(count.id, found(count, 12));
  pharmacy.clock.now += MINUTE_MS;
  const place = { locationId: 'kothrud-cold', newBatch: null, note: null };
  const { body: writtenOff } = await pharmacy.ask('POST', '/inventory/adjustments', {
    as: 'owner',
    branch: 'kothrud',
    body: { reason: 'Damage', notes: null, lines: [{ batchId, productId, quantity: -10, ...place }] },
  });
  // The owner's write-off is already booked. Approving it again must not take the 10 a second
  // time, or the 1188 below would not hold.
  await approve(writtenOff.id);
  const { body: submitted } = await submit(count.id);
  expect(insulinIn(submitted).difference).toBe(-2);
  await approve(submitted.adjustmentId);
  expect(insulinLeft(count)).toBe(1188);
});

describe('a second count while the first one’s difference waits', () => {
  const decide = (id: string, decision: string) =>
    pharmacy.ask('POST', `/inventory/adjustments/${id}/${decision}`, {
      as: 'manager',
      body: { note: 'Look again' },
    });

  // An approved first count leaves 1198 in the books, so a second one that finds 1195 asks for 3
  // more. Rejected or undecided, it leaves them at 1200, and the second count asks for the whole
  // difference itself.
  it.each([
    ['is approved', 'approve', 2, 1198, null],
    ['is approved, with more missing by now', 'approve', 5, 1195, -3],
    ['is rejected', 'reject', 2, 1198, -2],
    ['is left alone', null, 2, 1198, -2],
    ['is left alone, but all is found', null, 0, 1200, null],
  ])('puts the books right when that %s', async (_what, decision, short, left, asked) => {
    const { body: first } = await start();
    await save(first.id, found(first, 2));
    const { adjustmentId } = (await submit(first.id)).body;

    const { body: second } = await start();
    // What the first count found missing isn't booked before somebody approves it.
    expect(insulinIn(second).expectedAtStart).toBe(1200);
    await save(second.id, found(second, short));
    if (decision) await decide(adjustmentId, decision);
    const { body: submitted } = await submit(second.id);
    const adjustment = pharmacy.state.adjustments.get(submitted.adjustmentId ?? '');
    expect(adjustment?.lines.map(({ quantity }) => quantity) ?? null).toEqual(asked && [asked]);

    // What the first count asked for can't be approved any more.
    expect((await decide(adjustmentId, 'approve')).body.code).toBe('adjustment.not_pending');
    if (adjustment) await approve(adjustment.id);
    expect(insulinLeft(second)).toBe(left);
  });

  it('looks again at what the first one has found', async () => {
    const [product] = pharmacy.state.products.where({ name: SHOWCASE.everyday });
    const [batch] = pharmacy.state.batches.where({ productId: product?.id });
    const { body: first } = await start();
    const tablets = { productId: product?.id, batchId: batch?.id, newBatch: null, counted: 12 };
    await save(first.id, [...found(first), tablets]);
    await submit(first.id);

    const { body: second } = await start();
    // The tablets aren't in the books of the fridge yet, but the waiting adjustment names them, so
    // the new count gets a line for them.
    expect(second.lines).toHaveLength(first.lines.length + 1);
    // The helper already gives the tablets with the 0 that the books expect. The later entry for
    // the same batch wins.
    await save(second.id, [...found(second), tablets]);
    await approve((await submit(second.id)).body.adjustmentId);
    // Booked from both counts, it would be 24.
    expect(pharmacy.state.stock.get(`${batch?.id}-kothrud-cold`)?.quantity).toBe(12);
  });
});

it('wants every batch to be counted, and keeps what was', async () => {
  const { body: count } = await start();
  await save(count.id, found(count).slice(2));
  const refused = await submit(count.id);
  expect(refused.body).toMatchObject({
    code: 'count.incomplete',
    detail: '2 batches have not been counted yet. Enter 0 for any not found.',
  });
  const { body: summary } = await pharmacy.ask('GET', '/inventory/counts?branchId=kothrud', { as: 'stock' });
  // The refused submit has changed nothing: the lines saved before are still counted, and two are
  // open.
  expect(summary.items.find(({ id }: StockCount) => id === count.id)).toMatchObject({
    lines: count.lines.length,
    counted: count.lines.length - 2,
  });
});

it('takes in a batch that nobody expected there', async () => {
  const { body: count } = await start();
  const [product] = pharmacy.state.products.where({ name: SHOWCASE.everyday });
  const [batch] = pharmacy.state.batches.where({ productId: product?.id });
  const line = { productId: product?.id, batchId: batch?.id, newBatch: null };
  const { body } = await save(count.id, [{ ...line, counted: 12 }]);
  // A batch without a line takes what the books say at saving as its start, here 0, so all 12 are
  // a surplus.
  expect(body.lines.at(-1)).toMatchObject({ expectedAtStart: 0, counted: 12, difference: 12 });

  for (const counted of [null, 10_000_000]) {
    expect((await save(count.id, [{ ...line, counted }])).body.code).toBe('count.quantity_invalid');
  }
  // The batch of the tablets under the product of the insulin: the two must belong together.
  const other = { ...line, productId: insulinIn(count).productId, counted: 1 };
  expect((await save(count.id, [other])).body.code).toBe('count.batch_invalid');
});

it('counts a place once at a time, and keeps open counts in reach', async () => {
  const { body: count } = await start();
  expect((await start()).body.detail).toBe(
    'Fridge already has a count in progress. Finish or cancel it first.',
  );
  const { body: kept } = await pharmacy.ask('GET', '/inventory/counts?branchId=kothrud', { as: 'stock' });
  const statuses = kept.items.map(({ status }: StockCount) => status);
  // One open count is from this test, as the second start was refused; the others come with the
  // test pharmacy.
  expect(statuses).toEqual(['Open', 'Open', 'Cancelled', 'Submitted']);

  await pharmacy.ask('POST', `/inventory/counts/${count.id}/cancel`, { as: 'stock' });
  expect((await save(count.id, found(count))).body.detail).toBe('This count is cancelled.');
  // Cancelling frees the place for a new count.
  expect((await start()).status).toBe(200);
  expect((await start('baner-shop')).body.code).toBe('count.location_invalid');
});
