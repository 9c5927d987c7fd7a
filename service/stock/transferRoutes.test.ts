/*
 * Drives transfers through the HTTP routes, as users with different rights, and checks both the
 * answers and the stock left behind. The helpers build request lines and send, receive or call
 * back; `unitsAt` reads the state directly, so a wrong booking shows even when the answer looks
 * right. Each test opens its own pharmacy, in which the shop floor in Kothrud starts with 1200
 * units of the everyday product and 4 of the short one.
 */
import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/** A line that takes some of the product's first batch from the shop floor. */
function line(name: string, quantity: number, toLocationId: string | null = null) {
  const [product] = pharmacy.state.products.where({ name });
  const [batch] = pharmacy.state.batches.where({ productId: product?.id });
  return {
    productId: product?.id,
    batchId: batch?.id,
    fromLocationId: 'kothrud-shop',
    toLocationId,
    quantity,
  };
}

/**
 * A stock row's id is the batch id and the location id joined by a hyphen. The line is built only
 * to find the batch, and a place without a row counts as 0.
 */
const unitsAt = (locationId: string, name: string) =>
  pharmacy.state.stock.get(`${line(name, 0).batchId}-${locationId}`)?.quantity ?? 0;

/**
 * Unless told otherwise, the user `stock` sends from Kothrud.
 */
const send = (toBranchId: string, lines: object[], { as = 'stock', fromBranchId = 'kothrud' } = {}) =>
  pharmacy.ask('POST', '/inventory/transfers', {
    as,
    body: { fromBranchId, toBranchId, notes: null, lines },
  });

const receive = (id: string, toLocationId: string, as = 'stock') =>
  pharmacy.ask('POST', `/inventory/transfers/${id}/receive`, { as, body: { toLocationId, lines: null } });

const callBack = (id: string, as = 'stock') =>
  pharmacy.ask('POST', `/inventory/transfers/${id}/cancel`, { as, body: {} });

it('moves stock between shelves at once', async () => {
  const { body } = await send('kothrud', [line(SHOWCASE.everyday, 100, 'kothrud-room')]);
  expect(body).toMatchObject({
    status: 'Received',
    number: expect.stringMatching(/^ST/),
    receivedOn: '2026-03-10',
    lines: [{ fromLocationName: 'Shop floor', toLocationName: 'Store room', quantity: 100 }],
  });
  // 100 of the 1200 units have changed places, and none are on the way.
  expect([unitsAt('kothrud-shop', SHOWCASE.everyday), unitsAt('kothrud-room', SHOWCASE.everyday)]).toEqual([
    1100, 100,
  ]);
});

it('takes stock out of one branch and puts it down in the other when that receives it', async () => {
  const { body: sent } = await send('hadapsar', [line(SHOWCASE.everyday, 100)]);
  expect(sent).toMatchObject({ status: 'InTransit', lines: [{ toLocationName: null }] });
  // The units are gone from the sender at once, though nobody has received them.
  expect(unitsAt('kothrud-shop', SHOWCASE.everyday)).toBe(1100);
  // Read before receiving, so that the test depends only on the difference and not on what
  // Hadapsar already holds.
  const before = unitsAt('hadapsar-room', SHOWCASE.everyday);

  // Whoever works only in the sending branch doesn't receive it.
  expect((await receive(sent.id, 'hadapsar-room', 'manager')).status).toBe(403);
  // This place belongs to the sender. The refusal must leave the transfer in transit, or the next
  // request couldn't succeed.
  expect((await receive(sent.id, 'kothrud-room')).body.code).toBe('transfer.destination_invalid');
  expect((await receive(sent.id, 'hadapsar-room')).body).toMatchObject({
    status: 'Received',
    lines: [{ toLocationName: 'Store room' }],
  });
  expect(unitsAt('hadapsar-room', SHOWCASE.everyday)).toBe(before + 100);
  expect((await callBack(sent.id)).body.detail).toBe('This transfer is already received.');
  // A refused call back must not put the 100 units back as well.
  expect(unitsAt('kothrud-shop', SHOWCASE.everyday)).toBe(1100);
});

it('gives called back stock to its old place, or to where goods are received when that is retired', async () => {
  const first = (await send('hadapsar', [line(SHOWCASE.everyday, 100)])).body;
  await callBack(first.id);
  expect(unitsAt('kothrud-shop', SHOWCASE.everyday)).toBe(1200);
  // The reverse of the case above: once called back, a transfer can't be received.
  expect((await receive(first.id, 'hadapsar-shop')).body.detail).toBe('This transfer is already cancelled.');

  // Puts 50 units on a shelf first, because the second transfer has to start from a place that can
  // be retired.
  await send('kothrud', [line(SHOWCASE.everyday, 50, 'kothrud-a2')]);
  const fromShelf = { ...line(SHOWCASE.everyday, 50), fromLocationId: 'kothrud-a2' };
  const second = (await send('hadapsar', [fromShelf])).body;
  // Must come after the sending, since nothing can be put down on a shelf that is deactivated.
  pharmacy.state.locations.change('kothrud-a2', { isActive: false });
  expect((await callBack(second.id)).body.status).toBe('Cancelled');
  // The shop floor fell to 1150 when the shelf was filled, and gets its 50 back although they were
  // sent from `kothrud-a2`.
  expect(unitsAt('kothrud-shop', SHOWCASE.everyday)).toBe(1200);
});

it('keeps what is in transit in reach, however much has been moved since', async () => {
  const { body: sent } = await send('hadapsar', [line(SHOWCASE.everyday, 1)]);
  // 51 later moves are more than a page of 50 holds, so sorting by time alone would push the first
  // transfer off it.
  for (let move = 0; move < 51; move += 1) {
    // Gives each move a later time than the one before.
    pharmacy.clock.now += 1000;
    await send('kothrud', [line(SHOWCASE.everyday, 1, 'kothrud-room')]);
  }
  const { body } = await pharmacy.ask('GET', '/inventory/transfers?branchId=kothrud&pageSize=50', {
    as: 'stock',
  });
  expect(body.items.map(({ id }: { id: string }) => id)).toContain(sent.id);
  expect(body.items).toHaveLength(50);
});

// Each attempt is a function because the table is built while the tests are being declared, before
// `beforeEach` has opened a pharmacy.
it.each<[string, () => ReturnType<typeof send>, string]>([
  ['to another state', () => sendAbroad(), 'transfer.interstate'],
  ['without lines', () => send('hadapsar', []), 'transfer.lines_invalid'],
  ['of more than there is', () => send('hadapsar', [line(SHOWCASE.short, 5)]), 'stock.insufficient'],
  ['of less than nothing', () => send('hadapsar', [line(SHOWCASE.short, -5)]), 'transfer.quantity_invalid'],
  ['to no shelf', () => send('kothrud', [line(SHOWCASE.short, 1)]), 'transfer.destination_required'],
  [
    'to where it is',
    () => send('kothrud', [line(SHOWCASE.short, 1, 'kothrud-shop')]),
    'transfer.same_location',
  ],
  [
    'from another branch’s shelf',
    () => send('hadapsar', [{ ...line(SHOWCASE.short, 1), fromLocationId: 'baner-shop' }]),
    'transfer.source_invalid',
  ],
  [
    'out of a branch where one doesn’t work',
    () => send('kothrud', [line(SHOWCASE.short, 1)], { fromBranchId: 'baner' }),
    'auth.permission_denied',
  ],
])('refuses a transfer %s', async (_what, attempt, code) => {
  expect((await attempt()).body.code).toBe(code);
  // A refusal must leave all 4 units where they were, whichever check it came from.
  expect(unitsAt('kothrud-shop', SHOWCASE.short)).toBe(4);
});

/**
 * Changes the state code of the receiving branch first, so that the two branches lie in different
 * states.
 */
function sendAbroad() {
  pharmacy.state.branches.change('hadapsar', { stateCode: '29' });
  return send('hadapsar', [line(SHOWCASE.short, 1)]);
}
