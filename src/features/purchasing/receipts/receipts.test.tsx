/*
 * Tests the list of receipts and the page of one draft against a fake server, through what appears
 * on screen and what was sent. Several tests keep the server's copy in a variable, `stored`, and
 * change it midway, to play a colleague's edit or an answer that got lost. `openDraft` brings the
 * page to the point where its total shows; the tests then press on from there.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { GoodsReceipt, ReceiptSummary } from './goodsReceipt';
import { ReceiptDetailScreen } from './ReceiptDetail';
import { ReceiptsScreen } from './ReceiptsScreen';

/**
 * The async `act` lets promises started by the press settle before the test goes on. A missing
 * element throws, so each press also checks that its button is there.
 */
const press = (testID: string) => act(async () => void fireEvent.press(screen.getByTestId(testID)));

/**
 * Only bill 60 has another supplier. With 50 to a page it falls on the second one, out of reach of
 * a search through the first.
 */
const bill = (number: number): ReceiptSummary => ({
  id: `r${number}`,
  number: `GR-${number}`,
  status: 'Posted',
  supplierName: number === 60 ? 'Konkan Surgicals' : 'Matoshree Distributors',
  supplierInvoiceNumber: `MD/${number}`,
  supplierInvoiceDate: '2026-03-10',
  total: 100,
});

it('finds a bill of long ago by loading more of the list', async () => {
  const all = Array.from({ length: 60 }, (_, index) => bill(index + 1));
  const server = fakeServer({
    'GET /api/v1/purchasing/receipts': ({ path }) => {
      // Page 1 gives bills 1 to 50, page 2 the remaining 10; a path without a page counts as the
      // first. `totalCount` stays 60, from which the footer can say "50 of 60".
      const page = Number(new URLSearchParams(path.split('?')[1]).get('page') ?? 1);
      return { items: all.slice((page - 1) * 50, page * 50), totalCount: all.length };
    },
  });
  const params = { filter: 'all', hint: 'Batch KX1' };
  await renderInApp(ReceiptsScreen, { server, params });
  expect(await screen.findByText('Batch KX1')).toBeOnTheScreen();
  // Lower case on purpose: the search has to find "Konkan Surgicals" regardless of case.
  fireEvent.changeText(screen.getByTestId('receipts-search'), 'konkan');
  expect(await screen.findByText('No receipts match')).toBeOnTheScreen();
  expect(screen.getByText(/^Looked through 50 of 60 receipts/)).toBeOnTheScreen();
  // The search text stays as it is; the loaded page alone has to bring up the match.
  await press('receipts-more');
  expect(await screen.findByTestId('receipt-r60')).toBeOnTheScreen();
});

/**
 * Built on bill 1, but without a number, as a draft has none. Our total and the printed one are
 * both 100, so the difference is 0.
 */
const DRAFT: GoodsReceipt = {
  ...bill(1),
  number: null,
  status: 'Draft',
  version: 1,
  supplierId: 's1',
  supplierInvoiceTotal: 100,
  difference: 0,
  receivingLocationId: 'shop',
  receivingLocationName: 'Shop floor',
  purchaseOrderId: null,
  purchaseOrderNumber: null,
  notes: null,
  supplyType: 'IntraState',
  taxableTotal: 100,
  cgstTotal: 0,
  sgstTotal: 0,
  igstTotal: 0,
  cessTotal: 0,
  warnings: [],
  lines: [],
};

/**
 * `answers` is spread last, so a test can replace the default answer for the receipt. The
 * permissions decide which buttons the page offers.
 */
const openDraft = async (answers: Answers, ...permissions: string[]) => {
  const server = fakeServer(
    { 'GET /api/v1/purchasing/receipts/r1': () => DRAFT, ...answers },
    cashierWith(...permissions),
  );
  await renderInApp(ReceiptDetailScreen, { server, params: { id: 'r1' } });
  await screen.findByTestId('receipt-total');
  return server;
};

it('asks again with the warnings that came up since, and the next post accepts them', async () => {
  const warnings = [{ code: 'receipt.near_expiry', message: 'Batch PC9001 expires soon.', lineNumber: null }];
  let stored = DRAFT;
  const server = await openDraft(
    {
      'GET /api/v1/purchasing/receipts/r1': () => stored,
      'POST /api/v1/purchasing/receipts/r1/post': ({ body }) => {
        // The warning is stored before the refusal, so the next read of the receipt brings it
        // along.
        stored = { ...DRAFT, warnings };
        const { acceptWarnings } = body as { acceptWarnings: boolean };
        if (acceptWarnings) return { ...DRAFT, status: 'Posted', number: 'GR-1' };
        throw refusal(422, { code: 'receipt.warnings_unaccepted', detail: 'Check 1 warning(s).' });
      },
    },
    'purchases.approve',
  );
  await press('receipt-post');
  await press('receipt-post-confirm');
  expect(await screen.findByText('Post with warnings?')).toBeOnTheScreen();
  expect(screen.getByText('• Batch PC9001 expires soon.')).toBeOnTheScreen();
  expect(screen.getByText('Check 1 warning(s).')).toBeOnTheScreen();
  await press('receipt-post-confirm');
  expect(await screen.findByText('Receipt posted')).toBeOnTheScreen();
  // The first post must not claim that warnings were accepted, as nobody had seen them yet.
  expect(server.sent('POST /api/v1/purchasing').map(({ body }) => body)).toEqual([
    { acceptWarnings: false },
    { acceptWarnings: true },
  ]);
});

it('has posted the receipt also when the answer got lost', async () => {
  let stored = DRAFT;
  await openDraft(
    {
      'GET /api/v1/purchasing/receipts/r1': () => stored,
      'POST /api/v1/purchasing/receipts/r1/post': () => {
        // The receipt is posted first and the connection fails afterwards, so only another read of
        // it can show that the post went through.
        stored = { ...DRAFT, status: 'Posted', number: 'GR-1' };
        throw new TypeError('Network request failed');
      },
    },
    'purchases.approve',
  );
  await press('receipt-post');
  await press('receipt-post-confirm');
  expect(await screen.findByText('Receipt posted')).toBeOnTheScreen();
  await waitFor(() => expect(screen.queryByTestId('receipt-post-confirm')).not.toBeOnTheScreen());
});

it('asks again before it discards lines that a colleague has added since', async () => {
  let stored = DRAFT;
  const server = await openDraft(
    {
      'GET /api/v1/purchasing/receipts/r1': () => stored,
      'POST /api/v1/purchasing/receipts/r1/discard': () => ({ ...stored, status: 'Discarded' }),
    },
    'purchases.create',
  );
  await press('receipt-discard');
  // Changed between the question and its confirmation: the user agreed to discard a draft of 100,
  // and it now holds 2100.
  stored = { ...DRAFT, version: 2, total: 2100 };
  await press('receipt-discard-confirm');
  expect(await screen.findByText(/^Someone else has just changed this/)).toBeOnTheScreen();
  expect(screen.getByText(/₹2,100\.00$/)).toBeOnTheScreen();
  // The first confirmation must send nothing; only the second, given with the new total in view,
  // discards.
  expect(server.sent('POST /api/v1/purchasing')).toEqual([]);
  await press('receipt-discard-confirm');
  expect(await screen.findByText('Draft discarded')).toBeOnTheScreen();
});

// Without `purchases.approve` the post button must be absent. `queryByTestId` returns null for
// that, where `getByTestId` would throw.
it('lets a stock keeper edit and discard, but not post', async () => {
  await openDraft({}, 'purchases.create');
  expect(screen.getByTestId('receipt-edit')).toBeOnTheScreen();
  expect(screen.getByTestId('receipt-discard')).toBeOnTheScreen();
  expect(screen.queryByTestId('receipt-post')).toBeNull();
});
