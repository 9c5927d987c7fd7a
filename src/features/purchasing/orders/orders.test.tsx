/*
 * Tests purchase orders at two levels: pure functions that turn lines, status and dates into
 * shares and text, and whole screens rendered against a fake server. The screen tests give that
 * server a map from method and path to a handler, act through test ids or visible text, then check
 * what is on screen or what was sent. Handlers run per request, so an answer can change in the
 * middle of a test. Tests that need a different order spread ORDER into a copy, which keeps the
 * shared one unchanged.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { BEHIND_DIALOGS } from '@/testing/behindDialogs';
import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { OrderDetailScreen } from './OrderDetail';
import { OrderFormScreen } from './OrderFormScreen';
import { OrdersScreen } from './OrdersScreen';
import { dueInfo, orderText } from './orderTexts';
import {
  orderProgress,
  receivedShare,
  wholePercent,
  type PurchaseOrder,
  type PurchaseOrderLine,
  type PurchaseOrderSummary,
} from './purchaseOrder';

/**
 * The async act lets promises started by the press settle before the next line of the test runs.
 */
const press = (testID: string) => act(async () => void fireEvent.press(screen.getByTestId(testID)));

/**
 * Takes base units, ten to a strip: line(300, 200) is 30 strips ordered with 100 units
 * outstanding. Too much received leaves 0 outstanding, not a negative number.
 */
const line = (orderedUnits: number, receivedUnits: number): PurchaseOrderLine => ({
  lineNumber: 1,
  productId: 'p1',
  productName: 'Paracetamol 650 mg Tablets',
  packId: 'strip',
  packName: 'Strip of 10',
  unitsPerPack: 10,
  quantity: orderedUnits / 10,
  ratePerPack: 14.5,
  orderedUnits,
  receivedUnits,
  outstandingUnits: Math.max(0, orderedUnits - receivedUnits),
});

const ORDER: PurchaseOrder = {
  id: 'o1',
  number: 'PO-1',
  status: 'Sent',
  version: 1,
  supplierId: 's1',
  supplierName: 'Matoshree Distributors',
  supplierPhone: null,
  expectedOn: '2026-03-14',
  sentOn: '2026-03-10',
  notes: 'Ring twice.',
  lineCount: 1,
  lines: [line(300, 0)],
};

// 2990 of 3000 is 99.67 percent, which would round to 100 but is held at 99. In the third case the
// 600 received count only as the 300 ordered, so the empty second line leaves 300 of 600.
it.each([
  [[line(300, 200)], 67],
  [[line(3000, 2990)], 99],
  [[line(300, 600), line(300, 0)], 50],
  [[line(300, 310)], 100],
  [[line(300, 1)], 0],
])('never says that all has come while something is missing (%#)', (lines, percent) => {
  expect(wholePercent(receivedShare(lines))).toBe(percent);
});

// A sent order with nothing received gives 0, not null: null means no progress to show at all.
it('has nothing to tell of what was never sent', () => {
  expect(orderProgress({ status: 'Draft', lines: [line(300, 0)] })).toBeNull();
  expect(orderProgress({ status: 'Cancelled', lines: [line(300, 0)] })).toBeNull();
  expect(orderProgress({ status: 'Sent', lines: [line(300, 0)] })).toBe(0);
});

it('asks the supplier in words that need no explanation', () => {
  expect(orderText(ORDER)).toBe(
    [
      'Purchase order PO-1',
      'Matoshree Distributors',
      'Please deliver by 14 Mar 2026.',
      '',
      '1. Paracetamol 650 mg Tablets — 30 × Strip of 10',
      '',
      'Ring twice.',
    ].join('\n'),
  );
  // Null parts are dropped but the empty string stays, so the blank line before the products
  // survives. The heading loses the space left by the missing number.
  const draft = { ...ORDER, number: null, expectedOn: null, notes: null };
  expect(orderText(draft).split('\n').slice(0, 3)).toEqual(['Purchase order', 'Matoshree Distributors', '']);
});

// Only the sixtieth order is open, so the first page of 50 holds nothing that the open filter
// keeps.
it('finds an open order behind many that are done', async () => {
  const all = Array.from({ length: 60 }, (_, index): PurchaseOrderSummary => ({
    ...ORDER,
    id: `o${index + 1}`,
    status: index === 59 ? 'Sent' : 'Received',
  }));
  const server = fakeServer({
    'GET /api/v1/purchasing/orders': ({ path }) => {
      // A request that names no page gets the first. Page 2 slices from 50 to 100 and so returns
      // the last ten.
      const page = Number(new URLSearchParams(path.split('?')[1]).get('page') ?? 1);
      return { items: all.slice((page - 1) * 50, page * 50), totalCount: all.length };
    },
  });
  await renderInApp(OrdersScreen, { server });
  expect(await screen.findByText('Looked through 50 of 60 orders')).toBeOnTheScreen();
  await press('orders-more');
  expect(await screen.findByTestId('order-o60')).toBeOnTheScreen();
  expect(screen.getByText('Awaiting delivery')).toBeOnTheScreen();
});

it('shows how an order stands when a step with it was refused', async () => {
  let stored = ORDER;
  const server = fakeServer(
    {
      'GET /api/v1/purchasing/orders/o1': () => stored,
      'POST /api/v1/purchasing/orders/o1/cancel': () => {
        // The stored order changes before the refusal is thrown, as if goods had arrived
        // meanwhile. Only a new GET can bring the screen to this state, since the refusal carries
        // just a code and a text.
        stored = { ...ORDER, status: 'PartlyReceived', lines: [line(300, 200)] };
        const detail = 'Only an order with nothing received can be cancelled; close it instead.';
        throw refusal(422, { code: 'purchase_order.cancel_invalid', detail });
      },
    },
    cashierWith('purchases.approve'),
  );
  await renderInApp(OrderDetailScreen, { server, params: { id: 'o1' } });
  await screen.findByTestId('order-cancel');
  await press('order-cancel');
  await press('order-end-confirm');
  expect(await screen.findByTestId('order-close', BEHIND_DIALOGS)).toBeOnTheScreen();
  expect(screen.getByText('Received 20 of 30 strips · 10 to come', BEHIND_DIALOGS)).toBeOnTheScreen();
});

describe('the form', () => {
  const product = (id: string) => ({
    id,
    name: `Product ${id}`,
    baseUnit: 'Tablet',
    packs: [{ id: 'strip', name: 'Strip of 10', unitsPerPack: 10, isDefault: true, isActive: true }],
    barcodes: [],
  });
  const suggestion = (productId: string, lastSupplierId: string | null) => ({
    productId,
    packId: 'strip',
    suggestedPacks: 10,
    lastRatePerPack: 14.5,
    lastSupplierId,
    sellable: 0,
    minimumQuantity: 20,
  });
  // The given answers are spread last, so a test can replace a default route. Waiting for the save
  // button means that the form is ready when this returns.
  const openForm = async (answers: Answers, params?: object) => {
    const server = fakeServer(
      {
        'GET /api/v1/suppliers': () => ({
          items: ['A', 'B'].map((name) => ({ id: name, name: `Supplier ${name}`, isActive: true })),
          totalCount: 2,
        }),
        ...Object.fromEntries(
          ['a', 'b', 'new'].map((id) => [`GET /api/v1/catalog/products/${id}`, () => product(id)]),
        ),
        ...answers,
      },
      cashierWith('purchases.create'),
    );
    await renderInApp(OrderFormScreen, { server, params, routes: ['OrderDetail'] });
    await screen.findByTestId('order-save');
    return server;
  };
  const choose = async (supplier: string) => {
    await press('order-supplier');
    await act(async () => void fireEvent.press(await screen.findByText(supplier)));
  };

  it('asks nobody for what another supplier delivers', async () => {
    // Holds one resolver per suggestions request, so the test decides when each answer arrives.
    const waiting: (() => void)[] = [];
    await openForm(
      {
        'GET /api/v1/purchasing/orders/suggestions': () =>
          new Promise((resolve) => {
            waiting.push(() =>
              resolve([suggestion('a', 'A'), suggestion('b', 'B'), suggestion('new', null)]),
            );
          }),
      },
      { fromLowStock: true },
    );
    // Waits first, because the request may not have gone out yet, then releases the oldest one.
    const answerNext = async () => {
      await waitFor(() => expect(waiting.length).toBeGreaterThan(0));
      await act(async () => waiting.shift()?.());
    };
    // Both suppliers are chosen before any answer arrives, so the first answer comes when A is no
    // longer the choice. Of the three suggestions, B keeps its own and the one without a last
    // supplier, hence 2 added.
    await choose('Supplier A');
    await choose('Supplier B');
    await answerNext();
    await answerNext();
    expect(await screen.findByText('Product b')).toBeOnTheScreen();
    expect(screen.getByText('Product new')).toBeOnTheScreen();
    expect(screen.queryByText('Product a')).toBeNull();
    expect(screen.getByText('Added 2 low-stock products')).toBeOnTheScreen();

    // Going back to A must also take away the line that was suggested for B.
    await choose('Supplier A');
    await answerNext();
    expect(await screen.findByText('Product a')).toBeOnTheScreen();
    expect(screen.queryByText('Product b')).toBeNull();
  });

  it('says what is missing, and never undoes a colleague’s correction', async () => {
    const draft = {
      ...ORDER,
      status: 'Draft',
      supplierId: 'A',
      lines: [{ ...line(300, 0), productId: 'a' }],
    };
    const server = await openForm(
      {
        'GET /api/v1/purchasing/orders/o1': () => draft,
        'PUT /api/v1/purchasing/orders/o1': () => draft,
      },
      { id: 'o1' },
    );
    // Zero is a number but not above 0, so it counts as missing. The rate message appears only for
    // text that parses to NaN, which an empty field does not.
    fireEvent.changeText(screen.getByTestId('oline-0-quantity'), '0');
    fireEvent.changeText(screen.getByTestId('oline-0-rate'), '1,5');
    await press('order-save');
    expect(screen.getByText('Enter packs to order.')).toBeOnTheScreen();
    expect(screen.getByText('Enter a rate, or leave blank.')).toBeOnTheScreen();
    expect(server.sent('PUT')).toEqual([]);

    // An emptied rate must go out as null, not 0 and not the draft's old 14.5. The version sent is
    // the one that was loaded, which lets the server refuse when somebody else has changed the
    // draft.
    fireEvent.changeText(screen.getByTestId('oline-0-quantity'), '100');
    fireEvent.changeText(screen.getByTestId('oline-0-rate'), '');
    await press('order-save');
    expect(server.sent('PUT').at(-1)?.body).toMatchObject({
      version: 1,
      order: { supplierId: 'A', lines: [{ productId: 'a', quantity: 100, ratePerPack: null }] },
    });
  });
});

// toMatchObject leaves the icon unchecked.
it.each([
  ['2025-03-02', 'Late by 3 days', 'error'],
  ['2025-03-05', 'Due today', 'warning'],
  ['2025-03-06', 'Due tomorrow', 'info'],
  ['2025-03-10', 'Due in 5 days', 'info'],
])('says of what is due on %s: "%s"', (date, label, tone) => {
  expect(dueInfo(date, '2025-03-05')).toMatchObject({ label, tone });
});
