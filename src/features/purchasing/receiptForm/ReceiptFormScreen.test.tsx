/*
 * Drives the whole receipt form through its fields and buttons, against a fake server whose
 * answers each test supplies. `openForm` renders the screen and waits until it can be used; the
 * tests then type, press Save and look at the screen or at the requests sent. Several keep the
 * server's state in a variable that they change midway, which plays the part of a colleague
 * working at the same time. `wakeUp` then gives the screen the occasion to notice.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { navigationRef } from '@/navigation/openScreen';
import { BEHIND_DIALOGS } from '@/testing/behindDialogs';
import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';
import { wakeUp } from '@/testing/wakeUp';

import { ReceiptFormScreen } from './ReceiptFormScreen';
import type { GoodsReceipt } from '../receipts/goodsReceipt';

/**
 * One strip holds 10 tablets, which the order tests rely on: 100 outstanding tablets become 10
 * packs on the line.
 */
const PRODUCT = {
  id: 'p1',
  name: 'Paracetamol 650 mg Tablets',
  baseUnit: 'Tablet',
  packs: [{ id: 'strip', name: 'Strip of 10', unitsPerPack: 10, isDefault: true, isActive: true }],
  barcodes: [],
};

/**
 * A stored receipt of one line. With a quantity of 10 its total fits: 10 × 14.5 = 145, and 5% GST
 * on that makes 152.25. Version, quantity and batch are parameters because these are what a
 * colleague changes in the tests.
 */
const draft = (version: number, quantity: number, batchNumber = 'PC9001') =>
  ({
    id: 'r1',
    version,
    status: 'Draft',
    supplierId: 's1',
    supplierName: 'Matoshree Distributors',
    supplierInvoiceNumber: 'MD/9001',
    supplierInvoiceDate: '2026-03-10',
    supplierInvoiceTotal: 152.25,
    receivingLocationId: 'shop',
    purchaseOrderId: null,
    notes: null,
    lines: [
      {
        productId: 'p1',
        packId: 'strip',
        batchNumber,
        expiryDate: '2028-12-31',
        quantity,
        freeQuantity: 0,
        ratePerPack: 14.5,
        discount: 0,
        mrp: 21,
        sellPrice: null,
        treatment: 'Taxable',
        ratePercent: 5,
      },
    ],
  }) as unknown as GoodsReceipt;

const supplier = (number: number) => ({ id: `s${number}`, name: `Supplier ${number}`, isActive: true });

/**
 * The answers of a test are spread last, so they replace a default for the same route.
 */
const openForm = async (answers: Answers = {}, params?: object) => {
  const server = fakeServer(
    {
      'GET /api/v1/suppliers': () => ({ items: [supplier(1)], totalCount: 1 }),
      'GET /api/v1/locations': () => [],
      'GET /api/v1/catalog/products/p1': () => PRODUCT,
      ...answers,
    },
    cashierWith('purchases.create', 'suppliers.manage'),
  );
  // Both routes are places the form goes to: the detail page after saving, and the supplier form
  // when one is added.
  await renderInApp(ReceiptFormScreen, { server, params, routes: ['ReceiptDetail', 'SupplierForm'] });
  // Save is drawn only once the form's data has loaded, so a test that goes on from here finds its
  // fields.
  await screen.findByTestId('receipt-save');
  return server;
};

/**
 * The async `act` also lets the promises settle that the press has started, so that a test can
 * look at the result straight away.
 */
const press = (testID: string) => act(async () => void fireEvent.press(screen.getByTestId(testID)));

it('says what an empty bill lacks, and sends nothing', async () => {
  const server = await openForm();
  await press('receipt-save');
  // The count joins the faults of the invoice with those of the blank line. The two messages below
  // come from one side each: the supplier from the invoice, the packs from the line.
  expect(screen.getByText('9 fields need attention')).toBeOnTheScreen();
  expect(screen.getByText('Choose the supplier.')).toBeOnTheScreen();
  expect(screen.getByText('Enter packs billed or free.')).toBeOnTheScreen();
  expect(server.sent('POST /api/v1/purchasing')).toEqual([]);
});

it('goes on from the last field of a line to the next product, and leaves no empty line when there is none', async () => {
  await openForm({ 'GET /api/v1/catalog/products': () => ({ items: [PRODUCT], totalCount: 1 }) });
  await press('rline-0-product');
  await act(async () => void fireEvent.press(await screen.findByTestId('product-picker-p1')));
  // Discount is the last field of a line as long as the bill gives no GST rate, so the keyboard's
  // key here asks for the next product.
  fireEvent(screen.getByTestId('rline-0-discount'), 'submitEditing');
  // The new line exists while the picker is still open over it, so the query has to look behind
  // the dialog.
  expect(await screen.findByTestId('rline-1-batch', BEHIND_DIALOGS)).toBeOnTheScreen();
  await act(async () => void fireEvent.press(await screen.findByLabelText('Close')));
  // Closing the picker without a choice takes the added line away again, and leaves the first one
  // alone.
  expect(screen.queryByTestId('rline-1-batch')).toBeNull();
  expect(screen.getByTestId('rline-0-batch')).toBeOnTheScreen();
});

it('offers every active supplier, however many there are', async () => {
  // One more than fits on a page of 100, so that the last supplier comes only with a second
  // request.
  const all = Array.from({ length: 101 }, (_, index) => supplier(index + 1));
  await openForm({
    'GET /api/v1/suppliers': ({ path }) => {
      // A request without a page counts as the first. Page 2 gives `slice(100, 200)`, which holds
      // just Supplier 101.
      const page = Number(new URLSearchParams(path.split('?')[1]).get('page') ?? 1);
      return { items: all.slice((page - 1) * 100, page * 100), totalCount: all.length };
    },
  });
  await press('receipt-supplier');
  fireEvent.changeText(await screen.findByTestId('receipt-supplier-search'), 'Supplier 101');
  expect(await screen.findByText('Supplier 101')).toBeOnTheScreen();
});

it('takes the supplier who was added for the bill, and nobody whom a colleague adds later', async () => {
  const all = [supplier(1)];
  await openForm({ 'GET /api/v1/suppliers': () => ({ items: all, totalCount: all.length }) });
  // Goes to the supplier form and back. `then` runs while that form is on top, which is when a new
  // supplier would be saved.
  const add = async (then = () => {}) => {
    await press('receipt-supplier');
    fireEvent.changeText(await screen.findByTestId('receipt-supplier-search'), 'Supplier');
    await press('receipt-supplier-create');
    then();
    await act(async () => navigationRef.goBack());
    await wakeUp();
  };
  const chosen = () => screen.getByTestId('receipt-supplier');
  // Supplier 2 appears on the server during the visit, so the bill takes it on return.
  await add(() => all.push(supplier(2)));
  await waitFor(() => expect(chosen()).toHaveTextContent(/Supplier 2/));
  // This visit adds nobody. Supplier 3 turns up only after the return, and must not be mistaken
  // for the result of the visit.
  await add();
  all.push(supplier(3));
  await wakeUp();
  expect(chosen()).toHaveTextContent(/Supplier 2/);
});

it('never undoes what a colleague has corrected unseen, and is never refused for good', async () => {
  let stored = draft(1, 10);
  const server = await openForm(
    {
      'GET /api/v1/purchasing/receipts/r1': () => stored,
      'PUT /api/v1/purchasing/receipts/r1': ({ body }) => {
        const { version } = body as { version: number };
        // Accepts a save only if it is based on the stored version, as a server with optimistic
        // locking does.
        if (version === stored.version) return stored;
        throw refusal(409, { code: 'concurrency_conflict' });
      },
    },
    { id: 'r1' },
  );
  fireEvent.changeText(screen.getByTestId('receipt-notes'), 'Two strips are crushed');
  // The colleague changes a quantity the user hasn't touched. The refused save brings in the new
  // version, and the field follows from 10 to 100 while the typed note stays.
  stored = draft(2, 100);
  await press('receipt-save');
  expect(await screen.findByText(/^A newer version was saved meanwhile/)).toBeOnTheScreen();
  expect(screen.getByTestId('rline-0-quantity')).toHaveProp('value', '100');

  fireEvent.changeText(screen.getByTestId('rline-0-quantity'), '98');
  // Now both have changed the same field: the user typed 98 and the colleague 60. The batch was
  // changed by the colleague alone.
  stored = draft(3, 60, 'PC9002');
  await press('receipt-save');
  expect(await screen.findByText(/^Changed to “60” by someone else/)).toBeOnTheScreen();
  // Saving again after the message is the user's decision. It sends their 98, the colleague's
  // batch, and version 3, which the server accepts.
  await press('receipt-save');
  expect(server.sent('PUT').at(-1)?.body).toMatchObject({
    version: 3,
    receipt: { notes: 'Two strips are crushed', lines: [{ quantity: 98, batchNumber: 'PC9002' }] },
  });
});

it('finds out what has arrived when a line is corrected after a lost answer, and books nothing twice', async () => {
  let stored = draft(1, 10);
  const server = await openForm(
    {
      'GET /api/v1/purchasing/receipts/r1': () => stored,
      'PUT /api/v1/purchasing/receipts/r1'({ body }) {
        const { version, receipt } = body as { version: number; receipt: GoodsReceipt };
        if (version !== stored.version) throw refusal(409, { code: 'concurrency_conflict' });
        // Stored before the refusal below: the first save has arrived although its answer is lost,
        // so the server is at version 2 while the form has only seen an error.
        stored = { ...stored, ...receipt, version: version + 1 };
        if (version === 1) throw refusal(504);
        return stored;
      },
    },
    { id: 'r1' },
  );
  fireEvent.changeText(screen.getByTestId('rline-0-batch'), 'PC9002');
  await press('receipt-save');
  await screen.findByTestId('form-error');
  // A correction after the lost answer makes the next request differ from the one that arrived, so
  // it can't pass as a mere repetition.
  await act(async () => fireEvent.changeText(screen.getByTestId('rline-0-rate'), '15'));
  await press('receipt-save');
  expect(await screen.findByText('ReceiptDetail')).toBeOnTheScreen();
  // The last request builds on version 2 and holds both the batch from the first save and the new
  // rate.
  expect(server.sent('PUT').at(-1)?.body).toMatchObject({
    version: 2,
    receipt: { lines: [{ batchNumber: 'PC9002', ratePerPack: 15 }] },
  });
});

it('keeps what stands on the bill when a colleague receives some of its order meanwhile', async () => {
  let outstandingUnits = 100;
  await openForm(
    {
      'GET /api/v1/purchasing/orders/o1': () => ({
        id: 'o1',
        number: 'PO/7',
        supplierId: 's1',
        supplierName: 'Matoshree Distributors',
        lines: [{ productId: 'p1', packId: 'strip', unitsPerPack: 10, outstandingUnits }],
      }),
    },
    { orderId: 'o1' },
  );
  const quantity = () => screen.getByTestId('rline-0-quantity');
  fireEvent.changeText(screen.getByTestId('rline-0-batch'), 'PC9');
  expect(quantity()).toHaveProp('value', '10');
  // 60 units would be 6 packs and 0 would be none, yet the line keeps the 10 it started with: the
  // bill tells what came, not what the order still expects.
  for (const left of [60, 0]) {
    outstandingUnits = left;
    await wakeUp();
    expect(quantity()).toHaveProp('value', '10');
  }
});

it('keeps a typed bill whose order a colleague has ended meanwhile, and saves it without the order', async () => {
  const server = await openForm(
    {
      'GET /api/v1/purchasing/orders/o1': () => ({
        id: 'o1',
        number: 'PO/7',
        supplierId: 's1',
        supplierName: 'Matoshree Distributors',
        lines: [{ productId: 'p1', packId: 'strip', outstandingUnits: 100 }],
      }),
      'POST /api/v1/purchasing/receipts': ({ body }) => {
        const { purchaseOrderId } = body as GoodsReceipt;
        // Refuses as long as the order is named, so the bill can be saved only without it.
        if (purchaseOrderId) throw refusal(409, { code: 'purchase_order.not_open', detail: 'Received.' });
        return draft(1, 10);
      },
    },
    { orderId: 'o1' },
  );
  const bill = { 'receipt-invoice-number': 'MD/9', 'receipt-invoice-total': '152.25' };
  const line = { batch: 'PC9', expiry: '1228', quantity: '10', mrp: '21', rate: '14.5' };
  // Turns the short names into the test IDs of the first line, such as `rline-0-batch`.
  const typed = Object.entries(line).map(([name, text]) => [`rline-0-${name}`, text] as const);
  for (const [field, text] of [...Object.entries(bill), ...typed]) {
    fireEvent.changeText(screen.getByTestId(field), text);
  }
  await press('receipt-save');
  expect(screen.getByText(/save again without the order/)).toBeOnTheScreen();
  expect(screen.queryByText(/^Against order/)).toBeNull();
  await press('receipt-save');
  const sent = server.sent('POST /api/v1/purchasing/receipts').map(({ body }) => body as GoodsReceipt);
  // Two requests in this order: the refused one with the order, then the same bill without it.
  expect(sent.map(({ purchaseOrderId }) => purchaseOrderId)).toEqual(['o1', null]);
});
