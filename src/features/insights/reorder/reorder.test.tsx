/*
 * Tests the reorder feature at two levels: grouping, preselection and wording as plain functions,
 * then the screens rendered against a fake server. The screen tests share one set of suggestions
 * and vary the rights of the user, the answers of the server or the suggestions it returns on a
 * later load. Much of it is about ordering twice: which idempotency key a retry sends, and which
 * ticks survive when a line turns up on a draft order.
 */
import { fireEvent, screen, waitFor, within } from '@testing-library/react-native';

import { cashierWith, fakeServer, refusal } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { ReorderScreen } from './ReorderScreen';
import { groupBySupplier, preselected, type ReorderSuggestion } from './reorderSuggestion';
import { ReorderSupplierScreen } from './ReorderSupplierDetail';
import { coverText, explanationRows } from './reorderTexts';

/**
 * A line that is ticked at first: no review, no flags, 3 packs at 20, so worth 60. Each test
 * overrides just what it is about.
 */
const line = (productId: string, changes: Partial<ReorderSuggestion> = {}): ReorderSuggestion => ({
  productId,
  productName: `Medicine ${productId}`,
  supplierId: 's-1',
  supplierName: 'Sahyog Pharma',
  daysOfCover: 4.2,
  reviewRequired: false,
  flags: [],
  suggestedPacks: 3,
  packName: 'Strip',
  suggestedUnits: 30,
  baseUnit: 'Tablet',
  lastRatePerPack: 20,
  ...changes,
});
const orphan = line('x', {
  supplierId: null,
  supplierName: null,
  flags: ['NoSupplier'],
  lastRatePerPack: null,
});
/**
 * The orphan stands first on purpose, so that its group can only end up last by being sorted
 * there. Of the three lines of s-1 only "a" is preselected: "b" needs a review and "c" is on a
 * draft order already.
 */
const SET = {
  asOf: '2026-03-10',
  productsChecked: 90,
  defaultLeadTimeDays: 3,
  reviewDays: 7,
  historyStale: false,
  historyThrough: '2026-03-09',
  insufficientHistory: 0,
  noDefaultPack: 0,
  suggestions: [
    orphan,
    line('a'),
    line('b', { reviewRequired: true, flags: ['ScheduleH1'], daysOfCover: 0 }),
    line('c', { flags: ['InDraftOrder'], lastRatePerPack: null }),
  ],
};

it('groups by supplier in the order of the lines, what has none last', () => {
  const groups = groupBySupplier(SET.suggestions);
  expect(groups.map(({ key, lines }) => [key, lines.length])).toEqual([
    ['s-1', 3],
    ['none', 1],
  ]);
  // "a" and "b" are worth 3 × 20 each, and "c" adds nothing for want of a rate, hence 120. The 0
  // days of "b" make it the most urgent.
  expect(groups[0]).toMatchObject({ urgent: 0, reviewCount: 1, value: 120 });
  expect(groups[1]).toMatchObject({ urgent: 4.2, value: 0 });
  // A missing supplier doesn't keep a line from being preselected.
  expect([...preselected(SET.suggestions)]).toEqual(['x', 'a']);
});

// The cases sit at the edges of the rounding: below 10 days one decimal is kept, so 0.04 becomes 0
// and 9.96 becomes 10, while 10.5 is rounded to a whole 11. Exactly 0 means out of stock, and null
// gives no text at all.
it.each([
  [null, null],
  [0, 'Out of stock'],
  [0.04, 'Lasts about 0 days'],
  [1, 'Lasts about 1 day'],
  [9.96, 'Lasts about 10 days'],
  [10.5, 'Lasts about 11 days'],
])('words a cover of %s days', (days, text) => expect(coverText(days)).toBe(text));

it('explains a quantity by demand, and without any by the reorder level', () => {
  const forecast = explanationRows(
    line('a', {
      explanation: { basis: 'Forecast', demand: 40, demandLow: 10, demandHigh: 70, coverDays: 10 },
    }),
  );
  expect(forecast[0]).toMatchObject({
    label: 'Forecast demand over 10 days',
    value: '40 tablets (likely 10 tablets – 70 tablets)',
  });
  // Without an explanation the rows that always show fall back to 0, and those for the reorder
  // level, safety stock, expiring stock and the like are left out.
  expect(explanationRows(line('a')).map(({ label, value }) => `${label}: ${value}`)).toEqual([
    'Basis: Reorder level set for this branch',
    'Lead time: 0 days (default setting)',
    'Days between orders: 0 days',
    'Sellable stock: 0 tablets',
    'Needed: 0 tablets',
    'Suggested: 3 × Strip (30 tablets)',
  ]);
});

it('opens the draft order of the ticked lines; after a lost answer it says that there may be one', async () => {
  // A set keeps distinct keys only, so its size tells whether a retry repeated the key or took a
  // new one.
  const keys = new Set<string>();
  // One answer per press, in this order: a timeout that leaves the outcome open, a refusal because
  // the key was used before, and a success.
  const answers = [
    refusal(504),
    refusal(409, { code: 'idempotency.key_reused', detail: 'This key was already used.' }),
    { id: 'po-1' },
  ];
  const server = fakeServer(
    {
      'GET /api/v1/reorder/suggestions': () => SET,
      'POST /api/v1/reorder/draft-order': ({ headers }) => {
        keys.add(headers['Idempotency-Key'] ?? '');
        const answer = answers.shift();
        // Refusals are responses and have to be thrown to count as failures; the plain object is
        // returned as the body.
        if (answer instanceof Response) throw answer;
        return answer;
      },
    },
    cashierWith('ai.forecast', 'purchases.create'),
  );
  await renderInApp(ReorderSupplierScreen, { server, params: { key: 's-1' }, routes: ['OrderDetail'] });
  expect(await screen.findByText('1 of 3 lines picked')).toBeOnTheScreen();
  const create = () => fireEvent.press(screen.getByTestId('reorder-create'));
  create();
  await screen.findByTestId('form-error');
  // The order changes between the attempts, yet the second one must go out under the first key,
  // since the first may have got through.
  fireEvent.press(screen.getByTestId('suggestion-b'));
  create();
  expect(await screen.findByText(/A draft order may already be made/)).toBeOnTheScreen();
  expect(keys.size).toBe(1);
  // Once the server has refused the key, the next press sends a new one, which makes two.
  create();
  expect(await screen.findByText('OrderDetail')).toBeOnTheScreen();
  expect(keys.size).toBe(2);
  // "a" was ticked from the start and "b" by hand; "c" stays out since it was never ticked.
  expect(server.sent('POST /api/v1/reorder/draft-order').at(-1)?.body).toEqual({
    branchId: 'branch-1',
    supplierId: 's-1',
    lines: [
      { productId: 'a', packs: 3 },
      { productId: 'b', packs: 3 },
    ],
  });
});

it('orders nothing that a colleague has put on a draft order since', async () => {
  let suggestions = SET.suggestions;
  const server = fakeServer(
    { 'GET /api/v1/reorder/suggestions': () => ({ ...SET, suggestions }) },
    cashierWith('ai.forecast', 'purchases.create'),
  );
  await renderInApp(ReorderSupplierScreen, { server, params: { key: 's-1' }, routes: ['OrderDetail'] });
  await screen.findByText('1 of 3 lines picked');
  // Swapped after the screen has loaded, so the change can only be noticed if pressing the button
  // fetches the suggestions again. The tick "a" no longer matches, as the line now goes by "a
  // again", and "b" was never ticked, which leaves 0 of 2.
  suggestions = [line('a', { flags: ['InDraftOrder'] }), line('b', { reviewRequired: true })];
  fireEvent.press(screen.getByTestId('reorder-create'));
  expect(await screen.findByText(/^Someone else has just changed this/)).toBeOnTheScreen();
  expect(screen.getByText('0 of 2 lines picked')).toBeOnTheScreen();
  expect(server.sent('POST /api/v1/reorder')).toEqual([]);
});

it('unticks what has got into a draft order since, also when nobody has heard of it', async () => {
  let suggestions = SET.suggestions;
  const server = fakeServer(
    {
      'GET /api/v1/reorder/suggestions': () => ({ ...SET, suggestions }),
      'POST /api/v1/reorder/draft-order'() {
        // The order does get made here although the answer is lost: the handler puts "a" on a
        // draft order first and then fails with a timeout.
        suggestions = [line('a', { flags: ['InDraftOrder'] }), line('b', { reviewRequired: true })];
        throw refusal(504);
      },
    },
    cashierWith('ai.forecast', 'purchases.create'),
  );
  await renderInApp(ReorderSupplierScreen, { server, params: { key: 's-1' }, routes: ['OrderDetail'] });
  fireEvent.press(await screen.findByTestId('reorder-create'));
  expect(await screen.findByText('0 of 2 lines picked')).toBeOnTheScreen();
  expect(screen.getByText(/A draft order may already be made/)).toBeOnTheScreen();
  // Whoever wants it twice ticks it again.
  fireEvent.press(screen.getByTestId('suggestion-a'));
  // This tick is stored as "a again", apart from the first one, so a deliberate second order
  // remains possible.
  expect(screen.getByText('1 of 2 lines picked')).toBeOnTheScreen();
});

// With the forecast right alone the lines appear, but there is no button to order, and the
// supplier list isn't requested.
it('lets who may not buy only look, and loads nothing for who may not see suggestions', async () => {
  const server = fakeServer({ 'GET /api/v1/reorder/suggestions': () => SET }, cashierWith('ai.forecast'));
  await renderInApp(ReorderSupplierScreen, { server, params: { key: 'none' } });
  expect(await screen.findByText(/You can see these suggestions/)).toBeOnTheScreen();
  expect(within(screen.getByTestId('suggestion-x')).getByText('No supplier yet')).toBeOnTheScreen();
  expect(screen.queryByTestId('reorder-create')).toBeNull();
  expect(server.sent('GET /api/v1/suppliers')).toHaveLength(0);
});

it('orders what has no supplier only once somebody has chosen one', async () => {
  const server = fakeServer(
    {
      'GET /api/v1/reorder/suggestions': () => SET,
      'GET /api/v1/suppliers': () => ({
        items: [{ id: 's-2', name: 'Konkan Surgicals', isActive: true }],
        page: 1,
        totalCount: 1,
      }),
    },
    cashierWith('ai.forecast', 'purchases.create', 'suppliers.view'),
  );
  await renderInApp(ReorderSupplierScreen, { server, params: { key: 'none' } });
  // The orphan is ticked from the start, so it is the missing supplier that keeps the button
  // disabled, not an empty selection.
  expect(await screen.findByTestId('reorder-create')).toBeDisabled();
  await waitFor(() => expect(server.sent('GET /api/v1/suppliers')).toHaveLength(1));
  fireEvent.press(screen.getByTestId('reorder-order-from'));
  fireEvent.press(await screen.findByText('Konkan Surgicals'));
  expect(screen.getByTestId('reorder-create')).toBeEnabled();
});

// Besides the locked text, this checks that no suggestions were requested behind it.
it('is locked without the right to forecasts', async () => {
  const { server } = await renderInApp(ReorderScreen);
  expect(screen.getByText("Reorder suggestions aren't available to you here")).toBeOnTheScreen();
  expect(server.sent('GET /api/v1/reorder')).toHaveLength(0);
});
