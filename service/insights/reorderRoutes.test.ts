/*
 * Tests reorder suggestions at two levels. The table calls `reorderNeed` with hand-made sales and
 * lots, where the expected number can be worked out on paper. The other tests go through the
 * routes of a test pharmacy and change its state or clock directly between requests, which works
 * because suggestions are calculated anew on each request.
 */
import type { ReorderSuggestion, ReorderSuggestionSet } from '@/features/insights/reorder/reorderSuggestion';

import { reorderNeed } from './reorderSuggestion';
import { SHOWCASE } from '../demo/showcase';
import type { Lot } from '../stock/sellingOrder';
import { openTestPharmacy } from '../testPharmacy';

/**
 * Only the expiry date and the units matter to the calculation, hence the cast.
 */
const lot = (expiryDate: string, units: number) => ({ batch: { expiryDate }, units }) as Lot;
/**
 * Sixty days that each sold the same.
 */
const daily = (units: number) => Array<number>(60).fill(units);
const level = { id: '', branchId: '', productId: '', minimumQuantity: 20, reorderQuantity: null };

// Steady sales of 10 a day over 10 days make a demand of 100 without safety stock, so the first
// row needs 100 - 30 - 20 = 50. In the second, the lot can be sold on 3 days, the 10th to the
// 12th: 30 of its 80 units go, 50 expire, and 100 - 30 = 70 are missing. With a level of 20 and no
// fixed quantity, the order fills up to twice the minimum: 40 - 5 = 35. At 21 units the minimum
// isn't reached, so 0.
it.each([
  [
    'what will be sold less what is there and on its way',
    { sold: daily(10), lots: [lot('2027-12-31', 30)], onOrder: 20 },
    50,
  ],
  ['what expires unsold as if it were not there', { sold: daily(10), lots: [lot('2026-03-12', 80)] }, 70],
  ['no more when a clinic took a lot once', { sold: daily(10).with(40, 1000) }, 100],
  [
    'what is new by how often it sells, not by how soon its first buyer came',
    { sold: [0, 18, 36].reduce((days, day) => days.with(day, 20), daily(0).slice(0, 38)) },
    30,
  ],
  ['hardly any of what sold well in one week only', { sold: [20, 20, 20, ...daily(0)] }, 8],
  ['nothing of what lasts', { sold: daily(10), lots: [lot('2027-12-31', 500)] }, -400],
  ['twice the minimum of what hardly sells', { sold: [], level, lots: [lot('2027-12-31', 5)] }, 35],
  ['nothing above the minimum', { sold: [], level, lots: [lot('2027-12-31', 21)] }, 0],
])('orders %s', (_, situation, requirement) => {
  // The row comes last, so that it overrides these defaults.
  const need = reorderNeed({
    today: '2026-03-10',
    coverDays: 10,
    level: undefined,
    lots: [],
    onOrder: 0,
    ...situation,
  });
  expect(need?.requirement).toBe(requirement);
});

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
// A new pharmacy for each test, since several of them change stock, levels, orders or the clock.
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * The header decides the language of each summary.
 */
async function suggested(language = 'en'): Promise<ReorderSuggestionSet> {
  const headers = { 'accept-language': language };
  return (await pharmacy.ask('GET', '/reorder/suggestions', { as: 'manager', branch: 'kothrud', headers }))
    .body;
}

it('suggests what will run out before the next order comes, by figures that add up', async () => {
  const { suggestions, productsChecked, insufficientHistory } = await suggested();
  // Strictly greater, because some products have enough stock and are in neither count.
  expect(productsChecked).toBeGreaterThan(suggestions.length + insufficientHistory);
  // Null means that nobody knows how fast it sells; such products belong at the end.
  const covers = suggestions.map(({ daysOfCover }) => daysOfCover ?? Infinity);
  // Sorts a copy, as `sort` would otherwise reorder the very list it is compared with.
  expect(covers).toEqual([...covers].sort((a, b) => a - b));
  for (const { explanation: why = {}, suggestedUnits } of suggestions) {
    const { demand, safetyStock, sellable, expiringUnsold, onOrder, requirement } = why;
    // Only a forecast has demand and safety stock; a need by reorder level is made up differently.
    if (why.basis === 'Forecast') {
      const wanted = Number(demand) + Number(safetyStock);
      expect(wanted - Number(sellable) + Number(expiringUnsold) - Number(onOrder)).toBeCloseTo(
        Number(requirement),
        3,
      );
    }
    // Packs are rounded up: 35 units in packs of 10 become 4 packs, so 40.
    expect(suggestedUnits).toBeGreaterThanOrEqual(Number(requirement));
  }
  const withSupplier = suggestions.filter(({ supplierId }) => supplierId);
  // Most products have a past purchase to take the supplier from, but some have none, and they
  // must be suggested too.
  expect(withSupplier.length).toBeGreaterThan(suggestions.length / 2);
  expect(withSupplier.length).toBeLessThan(suggestions.length);
});

it('follows the reorder level of what has sold too little, and lets medicines of the registers be reviewed', async () => {
  const { state } = pharmacy;
  const named = (name: string) => state.products.where({ name })[0]?.id ?? '';
  const [soldOut, registered] = [named(SHOWCASE.soldOut), named(SHOWCASE.registered)];
  // A minimum far above the stock makes the level apply, and the fixed quantity of 200 must then
  // be what is ordered.
  const ownLevel = {
    branchId: 'kothrud',
    productId: registered,
    minimumQuantity: 5000,
    reorderQuantity: 200,
  };
  state.reorderLevels.put({ id: `kothrud-${registered}`, ...ownLevel });
  const { suggestions } = await suggested('hi');
  const found = (id: string) => suggestions.find(({ productId }) => productId === id) as ReorderSuggestion;
  // Without usable stock the cover is 0 days, even where the speed of sale is unknown.
  expect(found(soldOut)).toMatchObject({ daysOfCover: 0, explanation: { sellable: 0 } });
  expect(found(registered)).toMatchObject({
    suggestedUnits: 200,
    reviewRequired: true,
    flags: expect.arrayContaining(['ScheduleH1']),
    explanation: { basis: 'ReorderLevel', summary: expect.stringContaining('स्टॉक') },
  });
});

it('goes on ordering what sells well when it has been sold out for days', async () => {
  const { clock, state } = pharmacy;
  const [{ id: productId } = { id: '' }] = state.products.where({ name: SHOWCASE.everyday });
  // Without stock and without a level, only the forecast can still ask for this product.
  for (const { id } of state.stock.where({ productId, branchId: 'kothrud' })) state.stock.remove(id);
  state.reorderLevels.remove(`kothrud-${productId}`);
  // Ten days on, in milliseconds, with nothing sold in them.
  clock.now += 10 * 24 * 60 * 60_000;
  const { suggestions } = await suggested();
  const { basis, demand, stockOutDays } =
    suggestions.find((line) => line.productId === productId)?.explanation ?? {};
  // The ten days are known as days without stock. Taken for days without demand, they would pull
  // the forecast down.
  expect({ basis, stockOutDays }).toEqual({ basis: 'Forecast', stockOutDays: 10 });
  expect(demand).toBeGreaterThan(50);
});

it('knows from past deliveries how long a product takes, and else goes by the settings', async () => {
  const { state } = pharmacy;
  const { suggestions } = await suggested();
  // Asks again at each call, so that it sees the deliveries added below.
  const why = async () => {
    const found = (await suggested()).suggestions.find(
      ({ productId }) => productId === suggestions[0]?.productId,
    );
    return found?.explanation ?? {};
  };
  const { leadTimeDays = 0, leadTimeSource, coverDays = 0 } = await why();
  expect([leadTimeDays, leadTimeSource]).toEqual([3, 'Settings']);

  // A real order and its receipt serve as patterns for the past ones, which differ in id, dates
  // and product.
  const [order] = state.purchaseOrders.where({ branchId: 'kothrud', status: 'Received' });
  const [receipt] = state.receipts.where({ purchaseOrderId: order?.id });
  const line = { productId: suggestions[0]!.productId };
  // Sent on the 10th and received 2, 9 and 5 days later: sorted 2, 5, 9, so the median is 5.
  [2, 9, 5].forEach((days, at) => {
    const id = `past-${at}`;
    // 06:00 UTC is 11:30 in India, the same date in both.
    const postedAt = `2026-02-${10 + days}T06:00:00.000Z`;
    state.purchaseOrders.put({
      ...order!,
      id,
      sentOn: '2026-02-10',
      lines: [{ ...order!.lines[0]!, ...line }],
    });
    state.receipts.put({
      ...receipt!,
      id,
      purchaseOrderId: id,
      postedAt,
      lines: [{ ...receipt!.lines[0]!, ...line }],
    });
  });
  // The cover is the lead time plus the review days, so going from 3 to 5 days adds 2.
  expect(await why()).toMatchObject({
    leadTimeDays: 5,
    leadTimeSource: 'Receipts',
    leadTimeOrders: 3,
    coverDays: coverDays! + 2,
  });
});

it('orders less when another branch has sent some', async () => {
  const { ask, state } = pharmacy;
  const kept = (productId: string) => state.stock.where({ branchId: 'baner', productId })[0];
  // The product must be suggested in one branch and be in stock at the other, or there is nothing
  // to send.
  const [before] = (await suggested()).suggestions.filter(({ productId }) => kept(productId));
  const { productId, batchId, locationId: fromLocationId } = kept(before!.productId)!;
  const line = { productId, batchId, fromLocationId, quantity: 1, toLocationId: null };
  const transfer = { fromBranchId: 'baner', toBranchId: 'kothrud', notes: null, lines: [line] };
  expect((await ask('POST', '/inventory/transfers', { as: 'owner', body: transfer })).status).toBe(200);

  const after = (await suggested()).suggestions.find((suggestion) => suggestion.productId === productId);
  // What is on its way counts like an order, and the requirement falls by as much.
  expect(after?.explanation?.onOrder).toBe(Number(before?.explanation?.onOrder) + 1);
});

it('makes a draft order of suggested lines at the last rates, and flags them without taking them off', async () => {
  const { ask, state } = pharmacy;
  const { suggestions } = await suggested();
  const free = suggestions.filter(({ supplierId, flags }) => supplierId && !flags.includes('InDraftOrder'));
  const supplierId = free[0]?.supplierId;
  // One supplier only, since a draft order has a single one.
  const ordered = free.filter((line) => line.supplierId === supplierId).slice(0, 2);
  const order = (lines: object[], as = 'manager') =>
    ask('POST', '/reorder/draft-order', { as, body: { branchId: 'kothrud', supplierId, lines } });

  const lines = ordered.map(({ productId, suggestedPacks: packs }) => ({ productId, packs }));
  const { body } = await order(lines);
  expect(state.purchaseOrders.get(body.id)).toMatchObject({
    status: 'Draft',
    supplierId,
    lines: ordered.map(({ productId, suggestedPacks: quantity, lastRatePerPack: ratePerPack }) => ({
      productId,
      quantity,
      ratePerPack,
    })),
  });
  const after = (await suggested()).suggestions.find(({ productId }) => productId === ordered[0]?.productId);
  // A draft isn't an order yet: the suggestion keeps its packs and only gets a flag, and the units
  // in drafts are told apart from `onOrder`.
  expect(after?.suggestedPacks).toBe(ordered[0]?.suggestedPacks);
  expect(after?.flags).toContain('InDraftOrder');
  expect(after?.explanation?.inDraftOrders).toBe(ordered[0]?.suggestedUnits);

  const [plenty] = state.products.where({ name: SHOWCASE.everyday });
  // One line without a suggestion refuses the whole order, and the message names its product.
  const refused = await order([...lines, { productId: plenty?.id, packs: 1 }]);
  expect(refused.body).toMatchObject({
    code: 'reorder.not_suggested',
    title: expect.stringContaining(`${SHOWCASE.everyday} has no current`),
  });
  // The same lines again, so that only the role can be the reason.
  expect((await order(lines, 'cashier')).body.code).toBe('auth.permission_denied');
});
