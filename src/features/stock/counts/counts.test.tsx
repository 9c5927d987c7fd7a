/*
 * Runs the counting screens against a fake server and checks what is sent, what is shown and which
 * typed quantities survive. openCount renders one count and hands back the server's own state, so
 * a test can change it without the screen knowing; handlers that a test passes in replace the
 * usual ones. A save of new quantities reloads the count first, and several cases depend on what
 * that reload finds.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { pageOf, summaryOf, testProduct } from '@/testing/products';
import { renderInApp } from '@/testing/renderInApp';

import { differenceOf, type CountedLine, type StockCount, type StockCountLine } from './count';
import { CountDetailScreen } from './CountDetail';
import { CountsScreen } from './CountsScreen';

const line = (batchId: string, changes: Partial<StockCountLine> = {}): StockCountLine => ({
  productId: 'dolo',
  productName: `Dolo ${batchId}`,
  batchId,
  batchNumber: batchId,
  expiryDate: '2027-08-31',
  expectedAtStart: 12,
  counted: null,
  ...changes,
});

const press = (testID: string) => act(async () => void fireEvent.press(screen.getByTestId(testID)));
const type = (batch: string, text: string) =>
  fireEvent.changeText(screen.getByTestId(`count-entry-${batch}`), text);
const expectEntry = (batch: string) => expect(screen.getByTestId(`count-entry-${batch}`));

/** A count on a server that keeps what it is sent. */
async function openCount(lines: StockCountLine[], answers: Answers = {}) {
  const count: StockCount = {
    id: 'c1',
    status: 'Open',
    locationName: 'Fridge',
    startedAt: '2026-03-10T09:00:00Z',
    adjustmentId: null,
    lines,
  };
  const keep = ({ body }: { body: unknown }) => {
    const { lines: sent } = body as { lines: CountedLine[] };
    // Only batches that already have a line are updated; another one that is sent gets no line
    // here.
    count.lines = count.lines.map((known) => {
      const found = sent.find(({ batchId }) => batchId === known.batchId);
      return found ? { ...known, counted: found.counted } : known;
    });
    return { ...count };
  };
  const product = testProduct({ id: 'dolo', name: 'Dolo 650' });
  const server = fakeServer(
    {
      'GET /api/v1/inventory/counts/c1': () => count,
      'PUT /api/v1/inventory/counts/c1/lines': keep,
      'GET /api/v1/catalog/products': () => pageOf([summaryOf(product)]),
      'GET /api/v1/catalog/products/dolo': () => product,
      'GET /api/v1/catalog/products/dolo/batches': () => [
        { id: 'B1', batchNumber: 'B1', expiryDate: '2027-08-31', status: 'Ok' },
      ],
      ...answers,
    },
    cashierWith('inventory.count'),
  );
  await renderInApp(CountDetailScreen, { server, params: { id: 'c1' } });
  await screen.findByText('Fridge');
  return {
    server,
    count,
    keep,
    // One entry for each PUT, with the lines it carried, so an empty list means that no save was
    // sent.
    sent: () => server.sent('PUT').map(({ body }) => (body as { lines: [] }).lines),
  };
}

it('keeps what is typed while a save runs, and what wasn’t part of it', async () => {
  // Each PUT puts its own release function here and stays unanswered until the test calls it.
  let answer = () => {};
  const { keep, sent } = await openCount([line('B1'), line('B2')], {
    'PUT /api/v1/inventory/counts/c1/lines': (request) =>
      new Promise((resolve) => (answer = () => resolve(keep(request)))),
  });
  type('B1', '12');
  await press('count-save');
  // Makes a new draft entry while 12 is under way. Settling compares entries by identity, so 13
  // stays, with over set to the 12 that was sent.
  type('B1', '13');
  type('B2', '4');
  await act(async () => answer());
  expect(await screen.findByText('Counts saved')).toBeOnTheScreen();
  expectEntry('B1').toHaveProp('value', '13');
  expectEntry('B2').toHaveProp('value', '4');

  // The reload before this save finds 12 for B1. That equals over, so it isn't taken for a
  // colleague's count.
  await press('count-save');
  expect(sent().at(-1)).toMatchObject([
    { batchId: 'B1', counted: 13 },
    { batchId: 'B2', counted: 4 },
  ]);
  await act(async () => answer());
});

it('says what a colleague has counted for the same batch, before it is replaced', async () => {
  const { keep, sent } = await openCount([line('B1'), line('B2')]);
  type('B1', '3');
  // Plays a colleague's save: the server has 9 now, while the screen still knows the batch as
  // uncounted.
  keep({ body: { lines: [{ batchId: 'B1', counted: 9 }] } });
  await press('count-save');
  expect(await screen.findByText(/^Changed to “9” by someone else/)).toBeOnTheScreen();
  expect(sent()).toHaveLength(0);
  // The first try wrote 9 into the draft's over, so the same 3 now passes the check and is sent.
  await press('count-save');
  expect(sent()).toMatchObject([[{ batchId: 'B1', counted: 3 }]]);
});

it('sends what was kept only once, also when the answer got lost', async () => {
  const { keep, sent } = await openCount([line('B1')], {
    'PUT /api/v1/inventory/counts/c1/lines': (request) => {
      // Keeping the lines before the failure is what makes this a lost answer and not a lost
      // request.
      keep(request);
      throw new TypeError('Network request failed');
    },
  });
  type('B1', '12');
  await press('count-save');
  expect(await screen.findByText('1 of 1 batches counted')).toBeOnTheScreen();
  // The reload after the failure brought 12, which equals the typed text, so nothing is left to
  // send.
  await press('count-save');
  expect(await screen.findByText('No new counts to save')).toBeOnTheScreen();
  expect(sent()).toHaveLength(1);
});

it('says how long ago each quantity was typed, as things are sold meanwhile', async () => {
  const { sent } = await openCount([line('B1'), line('B2')]);
  // Typed at minute 0 and minute 50 and sent at minute 60, the quantities are 60 and 10 minutes
  // old.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(0);
  type('B1', '12');
  clock.mockReturnValue(50 * 60_000);
  type('B2', '4');
  clock.mockReturnValue(60 * 60_000);
  await press('count-save');
  clock.mockRestore();
  expect(sent()).toMatchObject([
    [
      { batchId: 'B1', msAgo: 60 * 60_000 },
      { batchId: 'B2', msAgo: 10 * 60_000 },
    ],
  ]);
});

it('adds something found without losing typed counts, and replaces what somebody has counted only when told so', async () => {
  const { sent } = await openCount([line('B1', { counted: 12 }), line('B2')]);
  type('B2', '30');
  await press('count-add-found');
  fireEvent.press(await screen.findByTestId('product-picker-dolo'));
  await screen.findByTestId('count-found-counted');
  // An empty text is no zero, and 1,5 is no quantity here; both are refused before the count is
  // loaded.
  for (const text of ['', '1,5']) {
    fireEvent.changeText(screen.getByTestId('count-found-counted'), text);
    await press('count-found-add');
    expect(screen.getByText('Enter a count, 0 or more.')).toBeOnTheScreen();
  }
  expect(sent()).toEqual([]);

  fireEvent.changeText(screen.getByTestId('count-found-counted'), '13');
  await press('count-found-add');
  expect(screen.getByText('Already counted: 12. Add again to replace it.')).toBeOnTheScreen();
  expect(sent()).toEqual([]);
  await press('count-found-add');
  expect(sent()).toMatchObject([[{ productId: 'dolo', batchId: 'B1', newBatch: null, counted: 13 }]]);
  // B1 shows the number from the server's answer, while the 30 for B2 is a draft that the found
  // batch's save left alone.
  expectEntry('B1').toHaveProp('value', '13');
  expectEntry('B2').toHaveProp('value', '30');
});

it('never says that a product has no batches when they could not be loaded', async () => {
  await openCount([line('B1')], {
    'GET /api/v1/catalog/products/dolo/batches': () => {
      throw new TypeError('Network request failed');
    },
  });
  await press('count-add-found');
  fireEvent.press(await screen.findByTestId('product-picker-dolo'));
  expect(await screen.findByText(/^Can't reach the server/)).toBeOnTheScreen();
  // Asked only after the error is on screen, since queryByText doesn't wait and would find nothing
  // too early.
  expect(screen.queryByText(/load it as opening stock/)).toBeNull();
});

it('steps on from the saved count', async () => {
  const { sent } = await openCount([line('B1', { counted: 12 })]);
  expectEntry('B1').toHaveProp('value', '12');
  fireEvent.press(screen.getByRole('button', { name: /^Increase/ }));
  await press('count-save');
  // The draft took the saved 12 as its over, so the reload finds no conflict and one save is
  // enough.
  expect(sent()).toMatchObject([[{ counted: 13 }]]);
});

it('sends nothing while one of the counts is wrong, and nothing that is known already', async () => {
  const { sent } = await openCount([line('B1', { counted: 12 }), line('B2')]);
  // Reads as 12, which the server has, so it is neither faulty nor new. The -1 below is faulty and
  // holds back the whole save.
  type('B1', '12.0');
  type('B2', '-1');
  await press('count-save');
  expect(screen.getAllByText('Enter a count, 0 or more.').length).toBeGreaterThan(0);
  // Blank text counts as nothing typed, not as an error.
  type('B2', ' ');
  await press('count-save');
  expect(await screen.findByText('No new counts to save')).toBeOnTheScreen();
  expect(sent()).toEqual([]);
});

it('is submitted by whoever got no answer to it', async () => {
  const { count, sent } = await openCount([line('B1')], {
    'POST /api/v1/inventory/counts/c1/submit': () => {
      // The first request submits the count and fails all the same; a repeated one gets the
      // submitted count.
      if (count.status === 'Submitted') return count;
      count.status = 'Submitted';
      throw refusal(500);
    },
  });
  type('B1', '12');
  await press('count-submit');
  expect(await screen.findByText(/^Count matched/)).toBeOnTheScreen();
  expect(sent()).toHaveLength(1);
});

// Counted 10 against 12 expected gives -2, but a difference from the server wins, even one of 0,
// as stock may have moved since the start.
it.each([
  [{}, null],
  [{ counted: 10 }, -2],
  [{ counted: 10, difference: 0 }, 0],
])('knows the difference of %p', (changes, difference) => {
  expect(differenceOf(line('B1', changes))).toBe(difference);
});

it.each([
  ['another one is in progress there', /^Fridge already has a count in progress/],
  ['the answer got lost', 'Count started'],
])('leads to the count of a place when %s', async (failure, news) => {
  const openCountAt = (id: string, locationName: string) => ({
    id,
    status: 'Open',
    locationName,
    startedAt: '2026-03-10T09:00:00Z',
  });
  const counts = [openCountAt('c1', 'Rack')];
  const fridge = { id: 'fridge', name: 'Fridge', path: 'Fridge', kind: 'Fridge', isActive: true };
  const server = fakeServer(
    {
      'GET /api/v1/inventory/counts': () => pageOf([...counts]),
      'GET /api/v1/locations': () => [fridge],
      'POST /api/v1/inventory/counts': () => {
        // In both cases the server ends up with an open count of the fridge. It is found by
        // comparing its locationName with the path of the place, which passes over the one of the
        // rack.
        counts.push(openCountAt('c2', 'Fridge'));
        // Without an answer the count that is found is presented as just started; a refusal's own
        // text is passed on as news.
        if (failure === 'the answer got lost') throw new TypeError('Network request failed');
        throw refusal(409, {
          code: 'count.already_open',
          detail: 'Fridge already has a count in progress.',
        });
      },
    },
    cashierWith('inventory.count'),
  );
  await renderInApp(CountsScreen, { server, routes: ['CountDetail'] });
  fireEvent.press(await screen.findByRole('button', { name: 'Start a count' }));
  await press('count-start-confirm');
  expect(await screen.findByText('CountDetail')).toBeOnTheScreen();
  expect(screen.getByText(news)).toBeOnTheScreen();
});
