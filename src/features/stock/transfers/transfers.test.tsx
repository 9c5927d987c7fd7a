/*
 * Tests the transfer form, the detail screen and the list, from the pure line functions up to
 * whole screens. The first group calls `readLine`, `problemsOf` and `requestLine` directly on
 * lines built from two batches. The other tests render a screen against a fake server whose
 * answers are keyed by method and path, then press by test ID and look at the texts shown. They
 * see everything from branch-1, so whether a transfer is incoming or outgoing follows from the
 * branch ids in its data.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { pageOf, summaryOf, testProduct } from '@/testing/products';
import { renderInApp } from '@/testing/renderInApp';

import type { StockTransfer, TransferSummary } from './transfer';
import { TransferDetailScreen } from './TransferDetail';
import { emptyLine, problemsOf, readLine, requestLine, type TransferFormLine } from './transferFields';
import { TransferFormScreen } from './TransferFormScreen';
import { TransfersScreen } from './TransfersScreen';
import type { BatchStock, ProductStockView } from '../productStock/productStock';

/**
 * The async `act` lets the promises and state updates that a press sets off run before the test
 * goes on.
 */
const press = (testID: string) => act(async () => void fireEvent.press(screen.getByTestId(testID)));

const place = (locationId: string, onHand: number) => ({ locationId, locationName: locationId, onHand });
/**
 * The changes replace whole fields: a batch given its own locations keeps an onHand of 8 unless
 * that is changed too.
 */
const batch = (batchId: string, changes: Partial<BatchStock> = {}): BatchStock => ({
  batchId,
  batchNumber: batchId.toUpperCase(),
  expiryDate: '2027-08-31',
  status: 'Ok',
  mrp: 10,
  mrpPackName: 'Strip of 10',
  onHand: 8,
  locations: [place('shop', 8)],
  ...changes,
});
const stockOf = (...batches: BatchStock[]): ProductStockView => ({
  productName: 'Dolo 650',
  baseUnit: 'Tablet',
  onHand: 0,
  sellable: 0,
  batches,
});

describe('a line of the form', () => {
  const product = testProduct({ id: 'dolo', name: 'Dolo 650' });
  // Comes first in the stock, so a test that gets the other batch shows that expired ones are
  // passed over and not just that the first is taken.
  const old = batch('old', { status: 'Expired' });
  // Its two places add up to the batch's 8, but a line can take no more than its one place holds:
  // 5 from the shop.
  const spread = batch('spread', { locations: [place('shop', 5), place('room', 3)] });
  const lineWith = (changes: Partial<TransferFormLine>): TransferFormLine => ({
    ...emptyLine(),
    product,
    stock: stockOf(old, spread),
    ...changes,
  });

  it('offers the first batch that can be sold, from its first place', () => {
    expect(readLine(lineWith({}))).toMatchObject({
      batch: { batchId: 'spread' },
      from: { locationId: 'shop' },
    });
    // With nothing but expired stock the first batch is still offered, so it can be moved away.
    expect(readLine(lineWith({ stock: stockOf(old) })).batch?.batchId).toBe('old');
  });

  it('asks from where a chosen batch is taken when it lies in two places', () => {
    expect(readLine(lineWith({ batchId: 'spread' })).from).toBeUndefined();
    // A single place leaves nothing to ask, even though the user chose the batch.
    expect(readLine(lineWith({ batchId: 'old' })).from?.locationId).toBe('shop');
  });

  it('never moves stock to where it is', () => {
    // No source was chosen here, so it is the proposed one, the shop, that rules out the shop as
    // destination.
    expect(readLine(lineWith({ toLocationId: 'shop' })).toLocationId).toBeUndefined();
    // The room differs from the source and passes `readLine`; it is dropped because the move goes
    // to another branch, which picks the place itself.
    expect(requestLine(lineWith({ toLocationId: 'room', quantity: '2' }), false).toLocationId).toBeNull();
  });

  // The order of the expected fields counts, as the keys are compared as a list. A missing product
  // hides the batch problem, and a missing batch hides the one about its place, so only the first
  // open choice of that chain is reported. The limit is the 5 in the shop: 5.5 is too much, while
  // exactly 5 passes.
  it.each<[string, Partial<TransferFormLine>, string[]]>([
    ['nothing', { product: null, stock: undefined }, ['product', 'toLocationId', 'quantity']],
    ['a batch that is gone', { batchId: '', toLocationId: 'room', quantity: '1' }, ['batchId']],
    ['two places', { batchId: 'spread', toLocationId: 'room', quantity: '1' }, ['fromLocationId']],
    ['a comma', { toLocationId: 'room', quantity: '1,5' }, ['quantity']],
    ['more than there is', { toLocationId: 'room', quantity: '5.5' }, ['quantity']],
    ['all that there is', { toLocationId: 'room', quantity: '5' }, []],
  ])('says what is wrong with %s', (_what, changes, fields) => {
    expect(Object.keys(problemsOf(lineWith(changes), true))).toEqual(fields);
  });
});

it('keeps the medicine that was chosen last, whichever stock arrives first', async () => {
  const products = [
    testProduct({ id: 'dolo', name: 'Dolo 650' }),
    testProduct({ id: 'azee', name: 'Azee 500' }),
  ];
  // Keeps the resolver of each stock request by product id, so that the test decides which answer
  // arrives first.
  const arrivals: Record<string, (stock: ProductStockView) => void> = {};
  const stockAnswers = products.map(({ id }) => [
    `GET /api/v1/inventory/stock?productId=${id}&branchId=branch-1`,
    () => new Promise((resolve) => (arrivals[id] = resolve)),
  ]);
  const server = fakeServer(
    {
      'GET /api/v1/branches': () => [],
      'GET /api/v1/locations': () => [],
      'GET /api/v1/catalog/products': () => pageOf(products.map(summaryOf)),
      'GET /api/v1/catalog/products/dolo': () => products[0],
      'GET /api/v1/catalog/products/azee': () => products[1],
      ...(Object.fromEntries(stockAnswers) as Answers),
    },
    cashierWith('inventory.transfer'),
  );
  await renderInApp(TransferFormScreen, { server });
  // There is no other branch and no location, so this is a shelf move with fewer than two places,
  // which `readFields` reports as blocked.
  await screen.findByTestId('transfer-no-shelf-move');
  expect(screen.getByTestId('transfer-submit')).toBeDisabled();

  for (const id of ['dolo', 'azee']) {
    await press('tline-0-product');
    fireEvent.press(await screen.findByTestId(`product-picker-${id}`));
    // Lets the product load and its stock request go out before the next product is picked;
    // otherwise there might be no resolver to call below.
    await act(async () => undefined);
  }
  // The later choice is answered first. The answer for dolo then comes late and must not replace
  // the product or the batches of azee.
  await act(async () => arrivals.azee?.(stockOf(batch('a1'))));
  await act(async () => arrivals.dolo?.(stockOf(batch('d1'))));
  expect(screen.getByTestId('tline-0-product')).toHaveTextContent(/Azee 500/);
  expect(screen.getByText(/^A1 · Exp/)).toBeOnTheScreen();
});

/**
 * On its way from branch-2 to branch-1: `mayReceive` holds for branch-1 and `mayCallBack` doesn't.
 * Tests spread it and change only what they need.
 */
const SENT: StockTransfer = {
  id: 't1',
  number: 'STKTD/2526/00007',
  fromBranchId: 'branch-2',
  fromBranchCode: 'BNR',
  toBranchId: 'branch-1',
  toBranchCode: 'MAIN',
  status: 'InTransit',
  dispatchedOn: '2026-03-09',
  lineCount: 1,
  receivedOn: null,
  cancelledAt: null,
  notes: null,
  lines: [],
};

it('receives what comes in at the usual place, and says why it was refused', async () => {
  // Makes the server refuse the first attempt and accept the second, so one test covers both the
  // message and the retry.
  let isTaken = true;
  const server = fakeServer(
    {
      'GET /api/v1/inventory/transfers/t1': () => SENT,
      'GET /api/v1/locations': () => [
        { id: 'room', path: 'Store room', isDefaultReceiving: false },
        { id: 'shop', path: 'Shop floor', isDefaultReceiving: true },
      ],
      'POST /api/v1/inventory/transfers/t1/receive': () => {
        if (isTaken) throw refusal(422, { detail: 'Choose an active location.' });
        return { ...SENT, status: 'Received', receivedOn: '2026-03-10' };
      },
    },
    cashierWith('inventory.transfer'),
  );
  await renderInApp(TransferDetailScreen, { server, params: { id: 't1' } });
  expect(await screen.findByText('On the way')).toBeOnTheScreen();
  // Only the sender calls it back.
  expect(screen.queryByTestId('transfer-cancel')).toBeNull();
  await press('transfer-receive');
  await press('transfer-receive-confirm');
  expect(await screen.findByText('Choose an active location.')).toBeOnTheScreen();

  isTaken = false;
  await press('transfer-receive-confirm');
  expect(await screen.findByText('Transfer received')).toBeOnTheScreen();
  // The last request is the accepted one. The shop is second in the list of locations, so it was
  // picked for being the default for receiving and not for its position.
  expect(server.sent('POST /api/v1/inventory').at(-1)?.body).toEqual({ toLocationId: 'shop', lines: null });
  // Once the status is Received, nothing is left to receive.
  expect(screen.queryByTestId('transfer-receive')).toBeNull();
});

// In the first case the second row is a shelf move, which would come first if nothing were
// waiting. In the second case one transfer has been received and one goes out to branch-3:
// outgoing is tried before incoming, so the list opens on MAIN → CBD. Without rows it falls back
// to the shelf moves.
it.each<[string, Partial<TransferSummary>[], string]>([
  ['something waits to be received', [{}, { toBranchId: 'branch-2' }], '1 transfer waiting to be received'],
  [
    'nothing does',
    [{ status: 'Received' }, { fromBranchId: 'branch-1', toBranchId: 'branch-3' }],
    'MAIN → CBD',
  ],
  ['there is nothing at all', [], 'No transfers'],
])('opens on what matters when %s', async (_when, rows, text) => {
  // Each row starts as the incoming transfer and overrides parts of it; the codes are changed
  // along with the sender so that the text on screen fits the ids.
  const items = rows.map((row, index) => ({
    ...SENT,
    id: `t${index}`,
    ...row,
    ...(row.fromBranchId === 'branch-1' && { fromBranchCode: 'MAIN', toBranchCode: 'CBD' }),
  }));
  const server = fakeServer({ 'GET /api/v1/inventory/transfers': () => pageOf(items) });
  await renderInApp(TransfersScreen, { server });
  expect(await screen.findByText(text)).toBeOnTheScreen();
});
