/*
 * Runs the whole billing screen against a fake server and checks what the cashier reads and which
 * requests go out. Tests open the screen with openCounter, pick products through add and wait for
 * a price through priced. They then change a variable that the fake answers read, or hold an
 * answer back, and let the screen notice through the hub or wakeUp. Timers are faked and bill
 * drafts cleared before each test.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';

import type { Product } from '@/features/catalog/products/product';
import { CASHIER, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { pageOf, summaryOf, testProduct } from '@/testing/products';
import { renderInApp } from '@/testing/renderInApp';
import { wakeUp } from '@/testing/wakeUp';

import { clearAllBillDrafts } from './bill/billDrafts';
import type { SaleRequest } from './bill/saleRequest';
import { BillingScreen } from './BillingScreen';

const dolo = testProduct({ id: 'dolo', name: 'Dolo 650' });
const zinc = testProduct({ id: 'zinc', name: 'Zinc 20', requiresPrescription: true, schedule: 'ScheduleH1' });
const METHODS = [
  { id: 'cash', name: 'Cash', kind: 'Cash', isActive: true, requiresReference: false },
  { id: 'upi', name: 'UPI', kind: 'Upi', isActive: true, requiresReference: true },
];

/** Every pack costs ₹30. */
const quoteOf = ({ lines }: SaleRequest) => ({
  payable: lines.reduce((sum, { quantity }) => sum + 30 * quantity, 0),
  taxableTotal: 100,
  supplyType: 'IntraState',
  cgstTotal: 2.5,
  sgstTotal: 2.5,
  igstTotal: 0,
  discountTotal: 0,
  deliveryCharge: null,
  roundOff: 0,
  sellPriceAvailable: false,
  atSellPrice: false,
  deliveryChargeDefault: 0,
  customer: null,
  warnings: [{ requestLine: 1, code: 'batch.near_expiry', message: 'Batch A12 expires 10/26.' }],
  lines: lines.map(({ productId, quantity }, index) => ({
    requestLine: index + 1,
    productId,
    batchId: `batch-${index}`,
    batchNumber: 'A12',
    expiryDate: '2026-10-31',
    locationName: 'Store room',
    atDefaultLocation: false,
    quantity,
    saleUnitName: 'Strip of 10',
    unitPrice: 30,
    discount: 0,
    net: 30 * quantity,
  })),
});

/**
 * The given answers are spread last, so a test replaces single routes and keeps the other
 * defaults. By the time this resolves the add button is there.
 */
async function openCounter(answers: Answers = {}, params = {}) {
  // Counts within one call, so the first invoice saved in a test is INV-1 whatever other tests
  // have saved.
  let nextNumber = 1;
  const server = fakeServer({
    'GET /api/v1/catalog/products': () => pageOf([dolo, zinc].map(summaryOf)),
    'GET /api/v1/catalog/products/dolo': () => dolo,
    'GET /api/v1/catalog/products/zinc': () => zinc,
    'POST /api/v1/sales/quote': ({ body }) => quoteOf(body as SaleRequest),
    'GET /api/v1/payment-methods': () => METHODS,
    'POST /api/v1/sales/invoices': () => ({
      id: 'invoice',
      number: `INV-${nextNumber++}`,
      customerMobile: null,
    }),
    'GET /api/v1/inventory/low-stock': () => [],
    ...answers,
  });
  const { hub } = await renderInApp(BillingScreen, { server, params, routes: ['InvoiceDetail'] });
  await screen.findByTestId('billing-add');
  return { server, hub };
}

/**
 * The callback is async so that act also lets promise callbacks run that the press sets off. A
 * request that a test holds open is still open afterwards.
 */
const press = (target: Parameters<typeof fireEvent.press>[0]) =>
  act(async () => void fireEvent.press(target));
const type = (testID: string, text: string) => fireEvent.changeText(screen.getByTestId(testID), text);

/**
 * Resolves once the product has been picked, which may be before it is on the bill: the tests
 * about late products hold its details back.
 */
async function add(product: Product) {
  await press(screen.getByTestId('billing-add'));
  await press(await screen.findByTestId(`product-picker-${product.id}`));
}
/**
 * Gives the element that was found, ready to be pressed. A price may take longer than the one
 * second that findBy waits by default.
 */
const priced = (amount: string) => screen.findByText(`Take payment · ${amount}`, {}, { timeout: 3000 });
const invoices = 'POST /api/v1/sales/invoices';

beforeEach(() => {
  // With advanceTimers the fake clock moves on with real time, so waiting queries still finish,
  // while a test can set the date or jump ahead.
  jest.useFakeTimers({ advanceTimers: true });
  // Returned so that Jest waits if this is a promise; a draft from the test before could otherwise
  // turn up in the next one.
  return clearAllBillDrafts();
});

test('a product is priced, paid in two tenders with change, and the next customer finds an empty bill', async () => {
  const { server } = await openCounter();
  await add(dolo);
  await priced('₹30.00');
  type('cart-0-quantity', '10');
  const pay = await priced('₹300.00');
  expect(screen.getByTestId('cart-0')).toHaveTextContent(/Batch A12 · Exp 10\/26 · 10 Strip of 10 × ₹30.00/);
  expect(screen.getByTestId('cart-0-location-batch-0')).toHaveTextContent('Kept in Store room');

  await press(pay);
  // Of the ₹300, 200 in the first row leaves 100, which the split puts in a second row. The 500 is
  // tendered against the 200 alone, so the change is 300, not the 200 that the whole bill would
  // give.
  fireEvent.changeText(await screen.findByTestId('pay-0-amount'), '200');
  expect(screen.getByTestId('pay-remaining')).toHaveTextContent('₹100.00 still to pay');
  await press(screen.getByTestId('pay-split'));
  await press(screen.getByTestId('pay-0-tender-500'));
  expect(screen.getByText('Change ₹300.00')).toBeOnTheScreen();
  // This press must not reach the server, since the UPI row lacks its reference. The first
  // request, checked below, comes from submitting the reference field.
  await press(screen.getByRole('button', { name: 'Save invoice' }));
  expect(screen.getByText('Enter the reference for UPI.')).toBeOnTheScreen();
  type('pay-1-reference', 'T42');
  await act(async () => void fireEvent(screen.getByTestId('pay-1-reference'), 'submitEditing'));

  expect(await screen.findByText('Invoice INV-1 saved')).toBeOnTheScreen();
  expect(screen.queryByTestId('cart-0')).toBeNull();
  expect(server.sent(invoices)[0]?.body).toMatchObject({
    branchId: 'branch-1',
    lines: [{ productId: 'dolo', packId: 'dolo-strip', quantity: 10 }],
    payments: [
      { paymentMethodId: 'cash', amount: 200, reference: null, tendered: 500 },
      { paymentMethodId: 'upi', amount: 100, reference: 'T42', tendered: null },
    ],
    expectedPayable: 300,
  });

  await press(screen.getByRole('button', { name: 'Open invoice' }));
  expect(screen.getByText('InvoiceDetail')).toBeOnTheScreen();
});

test('a delivery charge can be typed slowly', async () => {
  await openCounter();
  await add(dolo);
  await priced('₹30.00');
  await press(screen.getByTestId('billing-delivery-add'));
  // This is what stands in the field halfway to 45.5. It stops the pricing and takes the old
  // totals away until the next character completes the number.
  type('billing-delivery-charge', '45.');
  expect(await screen.findByText('Fix the delivery charge', {}, { timeout: 3000 })).toBeOnTheScreen();
  await waitFor(() => expect(screen.queryByText('Taxable value')).toBeNull());
  expect(screen.getByText('Enter the charge as a number, like 30 or 45.50')).toBeOnTheScreen();
  type('billing-delivery-charge', '45.5');
  // quoteOf leaves the charge out of its sum, so this is ₹30.00 and not ₹75.50; what counts is
  // that there is a price again.
  await priced('₹30.00');
});

test('what the server refuses is said, and the same key is kept until it was used', async () => {
  const refusals = [
    { status: 422, code: 'sales.total_changed', detail: 'The total is now 60.00, it was 30.00.' },
    { status: 422, code: 'sales.pharmacist_confirmation_required', detail: 'Dolo 650 was added by voice.' },
    { status: 409, code: 'idempotency.key_reused', detail: 'This key was used.' },
  ];
  const { server } = await openCounter({
    [invoices]: () => {
      const next = refusals.shift();
      if (next) throw refusal(next.status, next);
      return { id: 'invoice', number: 'INV-7', customerMobile: null };
    },
  });
  await add(dolo);
  await press(await priced('₹30.00'));
  await screen.findByTestId('pay-0-amount');
  const save = () => press(screen.getByRole('button', { name: 'Save invoice' }));
  // Takes the number of quotes since the screen was opened, not of new ones: the first price is 1,
  // so the two refusals make it 2 and 3. It also waits for the button, as a press on a disabled
  // one does nothing.
  const pricedAnew = async (times: number) => {
    await waitFor(() => expect(server.sent('POST /api/v1/sales/quote')).toHaveLength(times));
    await waitFor(() => expect(screen.getByRole('button', { name: 'Save invoice' })).toBeEnabled());
  };

  await save();
  expect(screen.getByTestId('pay-error')).toHaveTextContent(/The total is now 60.00, it was 30.00./);
  await pricedAnew(2);
  await save();
  expect(screen.getByTestId('pay-error')).toHaveTextContent(/added by voice. Ask a pharmacist to sign in/);
  await pricedAnew(3);
  await save();
  expect(screen.getByTestId('pay-error')).toHaveTextContent(/This bill may already be saved./);
  // Closing the payment must not end the doubt, so the counter shows the notice as well.
  await press(screen.getByRole('button', { name: 'Cancel' }));
  expect(screen.getByTestId('billing-unanswered')).toHaveTextContent(/Check today's invoices/);
  await press(await priced('₹30.00'));
  await screen.findByTestId('pay-0-amount');
  await save();
  await screen.findByText('Invoice INV-7 saved');

  // One key per attempt, in order. Refusals that only ask for a change leave the key alone, so the
  // third attempt carries the first one's. After the server has called it used, the fourth needs
  // another.
  const keys = server.sent(invoices).map(({ headers }) => headers['Idempotency-Key']);
  expect(keys[0]).toBe(keys[2]);
  expect(keys[3]).not.toBe(keys[2]);
});

test('a sale whose answer got lost is sent again as it was, whatever it has done to the stock', async () => {
  let isCut = true;
  const { server, hub } = await openCounter({
    [invoices]: () => {
      // A lost connection reaches the app as a TypeError without a status, so it can't tell
      // whether the sale was saved.
      if (isCut) throw new TypeError('Network request failed');
      return { id: 'invoice', number: 'INV-3', customerMobile: null };
    },
  });
  await add(dolo);
  await press(await priced('₹30.00'));
  await screen.findByTestId('pay-0-amount');
  await press(screen.getByRole('button', { name: 'Save invoice' }));
  expect(screen.getByTestId('pay-error')).toHaveTextContent(/Can't reach the server/);
  await press(screen.getByRole('button', { name: 'Cancel' }));

  expect(screen.getByTestId('billing-unanswered')).toHaveTextContent(/This bill may already be saved/);

  // The stock message and the new product both come while the answer is unknown. Neither may
  // change the sale that is kept for sending again.
  act(() => hub.notify({ type: 'stock.changed', branchId: 'branch-1', payload: { productIds: ['dolo'] } }));
  await add(zinc);
  isCut = false;
  await press(screen.getByRole('button', { name: 'Save invoice' }));
  await screen.findByText('Invoice INV-3 saved');
  expect(screen.getByTestId('cart-0')).toHaveTextContent(/Zinc 20/);
  expect(screen.queryByTestId('cart-1')).toBeNull();
  expect(server.sent('POST /api/v1/sales/quote')).toHaveLength(1);
  const [first, second] = server.sent(invoices);
  // The same body under the same key is what lets a server recognise the sale, so that it isn't
  // booked twice if the first request did arrive.
  expect(second?.body).toEqual(first?.body);
  expect(second?.headers['Idempotency-Key']).toBe(first?.headers['Idempotency-Key']);
});

test('a payment that was opened without a connection can be taken once that is back', async () => {
  let isCut = true;
  await openCounter({
    'GET /api/v1/payment-methods': () => {
      if (isCut) throw new TypeError('Network request failed');
      return METHODS;
    },
  });
  await add(dolo);
  await press(await priced('₹30.00'));
  expect(await screen.findByTestId('pay-error')).toHaveTextContent(/Can't reach the server/);
  isCut = false;
  // Fetches the methods again while the payment stays open. The ₹30 can then be filled in, and the
  // error of the failed attempt must go.
  await wakeUp();
  expect(await screen.findByText('Fully paid')).toBeOnTheScreen();
  expect(screen.queryByTestId('pay-error')).toBeNull();
});

test('a price that changes while somebody pays is said, and what is typed stays', async () => {
  let price = 33;
  const { hub } = await openCounter({
    'POST /api/v1/sales/quote': ({ body }) => ({ ...quoteOf(body as SaleRequest), payable: price }),
  });
  await add(dolo);
  await press(await priced('₹33.00'));
  await screen.findByTestId('pay-0-amount');
  type('pay-0-tendered', '500');

  price = 34;
  act(() => hub.notify({ type: 'stock.changed', branchId: 'branch-1', payload: { productIds: ['dolo'] } }));
  const note = within(await screen.findByTestId('pay-price-changed', {}, { timeout: 3000 }));
  expect(note.getByText(/^The bill is now ₹34.00 \(was ₹33.00\)/)).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Save invoice' })).toBeDisabled();
  // The new total has to be accepted before the sale can be saved. The typed 500 stays, so the
  // change goes from 467 to 466.
  await press(note.getByRole('button', { name: 'Take ₹34.00' }));
  expect(screen.getByText('Change ₹466.00')).toBeOnTheScreen();
  expect(screen.queryByTestId('pay-price-changed')).toBeNull();
  expect(screen.getByRole('button', { name: 'Save invoice' })).toBeEnabled();
});

test('where another counter has spent the points meanwhile, nothing counts as paid in their place', async () => {
  let loyaltyValue = 50;
  const points = { id: 'points', name: 'Points', kind: 'Points', isActive: true, requiresReference: false };
  const { hub } = await openCounter({
    'POST /api/v1/sales/quote': ({ body }) => ({
      ...quoteOf(body as SaleRequest),
      customer: { loyaltyPoints: loyaltyValue, loyaltyValue },
    }),
    'GET /api/v1/payment-methods': () => [...METHODS, points],
  });
  await add(dolo);
  await press(await priced('₹30.00'));
  await press(await screen.findByText('Points'));
  expect(screen.getByText('Fully paid')).toBeOnTheScreen();

  // The points were worth ₹50 and covered the ₹30 alone. Now they are worth nothing, so the amount
  // is emptied and the whole sum is open again, instead of passing to another method.
  loyaltyValue = 0;
  act(() => hub.notify({ type: 'stock.changed', branchId: 'branch-1', payload: { productIds: ['dolo'] } }));
  expect(await screen.findByText('₹30.00 still to pay', {}, { timeout: 3000 })).toBeOnTheScreen();
  expect(screen.getByTestId('pay-0-amount')).toHaveDisplayValue('');
});

test('a product that arrives after the next customer has come goes on the bill it was meant for', async () => {
  // Becomes the resolve function once the screen asks for zinc, so the test decides when the
  // product arrives.
  let arrive: (product: Product) => void = () => {};
  await openCounter({
    'GET /api/v1/catalog/products/zinc': () => new Promise((resolve) => (arrive = resolve)),
  });
  await add(dolo);
  await add(zinc);
  await press(screen.getByRole('button', { name: 'Close' }));
  await press(screen.getByTestId('billing-bill-new'));
  // The new bill is on show by now, but zinc was picked for bill 1. It has to land there as the
  // second line and leave the new bill empty.
  await act(async () => arrive(zinc));
  expect(screen.queryByTestId('cart-0')).toBeNull();

  await press(screen.getByTestId('billing-bill-1'));
  expect(screen.getByTestId('cart-1')).toHaveTextContent(/Zinc 20/);
});

/** Somebody picks a second product, and sells the first one before the server has answered. */
async function sellBeforeZincIsThere() {
  await add(dolo);
  await add(zinc);
  await press(screen.getByRole('button', { name: 'Close' }));
  await press(await priced('₹30.00'));
  await screen.findByTestId('pay-0-amount');
  await press(screen.getByRole('button', { name: 'Save invoice' }));
}

test('a product that comes too late for its bill, or not at all, is not forgotten without a word', async () => {
  // Holds both ends of the latest request for zinc. The second add makes a new request, so arrive
  // settles the first one and fail the second.
  let answer: { arrive: (product: Product) => void; fail: (error: Error) => void } | undefined;
  await openCounter({
    'GET /api/v1/catalog/products/zinc': () =>
      new Promise((arrive, fail) => {
        answer = { arrive, fail };
      }),
  });
  await sellBeforeZincIsThere();
  await screen.findByText('Invoice INV-1 saved');
  await act(async () => answer?.arrive(zinc));
  expect(await screen.findByText(/^Zinc 20 is not billed/)).toBeOnTheScreen();

  await add(zinc);
  await press(screen.getByRole('button', { name: 'Close' }));
  await press(screen.getByTestId('billing-customer-pick'));
  // The failure comes while the customer search is open, and has to be said without closing it.
  await act(async () => answer?.fail(new TypeError('Network request failed')));
  expect(await screen.findByText(/^Can't reach the server/)).toBeOnTheScreen();
  expect(screen.getByTestId('customer-search')).toBeOnTheScreen();
});

test('what comes on a bill while it is being saved stays there, unsold', async () => {
  let arrive: (product: Product) => void = () => {};
  let answer: (invoice: object) => void = () => {};
  await openCounter({
    'GET /api/v1/catalog/products/zinc': () => new Promise((resolve) => (arrive = resolve)),
    [invoices]: () => new Promise((resolve) => (answer = resolve)),
  });
  await sellBeforeZincIsThere();
  await act(async () => arrive(zinc));
  // The bill lies behind the payment and counts as hidden, and queries skip hidden elements unless
  // told otherwise.
  expect(screen.getByTestId('cart-1', { includeHiddenElements: true })).toHaveTextContent(/Zinc 20/);

  await act(async () => answer({ id: 'invoice', number: 'INV-1', customerMobile: null }));
  await screen.findByText('Invoice INV-1 saved');
  // The test ids follow the position on the bill: with dolo sold and taken off, zinc moves from
  // cart-1 to cart-0.
  expect(screen.getByTestId('cart-0')).toHaveTextContent(/Zinc 20/);
  expect(screen.queryByTestId('cart-1')).toBeNull();
  expect(screen.queryByTestId('billing-unanswered')).toBeNull();
});

test('a prescription medicine is priced once its details are there', async () => {
  await openCounter();
  await add(zinc);
  expect(screen.getByText('Rx · H1')).toBeOnTheScreen();
  expect(screen.getByTestId('billing-pay-reason')).toHaveTextContent(
    'Enter doctor and patient to price this bill',
  );
  // This Schedule H1 product is completed with doctor, registration and patient; the Schedule H
  // one in the next test is priced without a registration.
  type('rx-doctor', 'Dr Rao');
  type('rx-registration', 'MMC 1');
  type('rx-patient', 'Asha');
  expect(screen.getByText('Prescription complete')).toBeOnTheScreen();
  await priced('₹30.00');
});

test('a medicine that has come under a schedule since it was billed asks for its prescription', async () => {
  // What the server holds about dolo at the moment. The product and the quote answers both read
  // it, so one assignment changes them together.
  let now = dolo;
  const { server, hub } = await openCounter({
    'GET /api/v1/catalog/products/dolo': () => now,
    'POST /api/v1/sales/quote': ({ body }) => {
      const sale = body as SaleRequest;
      if (now.requiresPrescription && !sale.prescription)
        throw refusal(422, { code: 'sales.prescription_required', detail: 'Enter doctor and patient.' });
      return quoteOf(sale);
    },
  });
  await add(dolo);
  await priced('₹30.00');
  now = { ...dolo, requiresPrescription: true, schedule: 'ScheduleH' };
  act(() => hub.notify({ type: 'stock.changed', branchId: 'branch-1', payload: { productIds: ['dolo'] } }));
  await screen.findByTestId('rx-doctor', {}, { timeout: 3000 });
  type('rx-doctor', 'Dr Rao');
  type('rx-patient', 'Asha');
  await priced('₹30.00');
  // One fetch when the product was added and one after the change; filling in the prescription
  // causes no third.
  expect(server.sent('GET /api/v1/catalog/products/dolo')).toHaveLength(2);

  // The schedule was a mistake, and somebody has corrected it.
  type('rx-doctor', '');
  type('rx-patient', '');
  // With both fields empty the prescription is unready again, which is when BillingScreen
  // refreshes the products on focus. Only a fresh product can tell that no prescription is needed.
  now = dolo;
  await wakeUp();
  await priced('₹30.00');
  expect(screen.queryByTestId('rx-doctor')).toBeNull();
});

test('a bill that stays open overnight is priced again, since a batch on it may have expired', async () => {
  // Half a minute before midnight in India, on the last day of batch A12. The minute skipped below
  // ends on 1 November, and no stock message or key press is there to cause the second quote.
  jest.setSystemTime(Date.parse('2026-10-31T23:59:30+05:30'));
  const { server } = await openCounter();
  await add(dolo);
  await priced('₹30.00');
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  await waitFor(() => expect(server.sent('POST /api/v1/sales/quote')).toHaveLength(2));
});

test('the last strips go to another counter: the cashier reads it and is offered something else', async () => {
  let isSoldOut = false;
  const { hub } = await openCounter({
    'POST /api/v1/sales/quote': ({ body }) => {
      const sale = body as SaleRequest;
      const detail = 'Line 1: only 0 strips of Dolo 650 can be sold here (unexpired).';
      if (isSoldOut && sale.lines[0]?.productId === 'dolo')
        throw refusal(422, { code: 'stock.insufficient', detail });
      return quoteOf(sale);
    },
    'GET /api/v1/catalog/products/dolo/substitutes': () => ({
      productName: 'Dolo 650',
      candidates: [
        { productId: 'zinc', name: 'Zinc 20', flags: [], sources: [], groups: [], sellableUnits: 10 },
      ],
    }),
  });
  await add(dolo);
  await priced('₹30.00');
  isSoldOut = true;
  act(() => hub.notify({ type: 'stock.changed', branchId: 'branch-1', payload: { productIds: ['dolo'] } }));
  expect(await screen.findByTestId('billing-stock-changed')).toHaveTextContent(
    /Stock changed: no Dolo 650 left. Change the quantity, batch or remove it before taking payment./,
  );
  expect(screen.getByTestId('cart-0-short')).toBeOnTheScreen();
  expect(screen.getByTestId('billing-pay')).toBeDisabled();

  await press(await screen.findByTestId('cart-0-substitutes'));
  await press(screen.getByTestId('billing-substitutes-add-zinc'));
  expect(await screen.findByText('Added Zinc 20 to the bill')).toBeOnTheScreen();
  // The substitute joins as a second line and doesn't replace dolo, which stays until the cashier
  // changes or removes it.
  expect(screen.getByTestId('cart-1')).toHaveTextContent(/Zinc 20/);
});

test('a past sale comes back with the products and the customer as they are today', async () => {
  let balance = 900;
  await openCounter(
    {
      'GET /api/v1/sales/invoices/old': () => ({
        number: 'INV-1',
        customerId: 'asha',
        lines: ['dolo', 'gone'].map((productId) => ({
          productId,
          productName: productId,
          saleUnitName: 'Strip of 10',
          unitsPerSaleUnit: 10,
          quantity: 3,
          baseUnits: 30,
          returnedUnits: 0,
        })),
      }),
      'GET /api/v1/customers/asha': () => ({
        id: 'asha',
        name: 'Asha Rao',
        balance,
        effectiveCreditLimit: 1000,
      }),
    },
    { repeatInvoiceId: 'old' },
  );
  // No answer is set up for the product called gone, so it is left out and named. The line for
  // dolo keeps the 3 from the old sale.
  expect(await screen.findByText('Bill INV-1 repeated without gone (no longer sold).')).toBeOnTheScreen();
  expect(await screen.findByTestId('billing-customer')).toHaveTextContent('Asha Rao');
  expect(screen.getByText('Owes ₹900.00 · credit limit ₹1,000.00')).toBeOnTheScreen();
  expect(screen.getByTestId('cart-0-quantity')).toHaveDisplayValue('3');

  // A negative balance is money the customer has paid ahead, shown without its sign as an advance.
  // wakeUp makes the screen ask for the customer again.
  balance = -210;
  await wakeUp();
  expect(screen.getByText('Advance ₹210.00 · credit limit ₹1,000.00')).toBeOnTheScreen();
});

test('ten bills are open at most', async () => {
  await openCounter();
  // Nine presses open bills 2 to 10. The tenth is refused, so bill 10 remains the selected one.
  for (let number = 1; number <= 10; number++) {
    await add(dolo);
    await press(screen.getByTestId('billing-bill-new'));
  }
  expect(screen.getByText('Up to 10 bills can be open at once. Save or clear one first.')).toBeOnTheScreen();
  expect(screen.getByTestId('billing-bill-10')).toBeSelected();
});

test('who may not sell sees why, and has no bill', async () => {
  const [branch] = CASHIER.branches;
  // Keeps the branch and cuts the permissions down to viewing sales. Without a branch the screen
  // would offer the choice of one instead.
  const viewer = { ...CASHIER, branches: branch ? [{ ...branch, permissions: ['sales.view'] }] : [] };
  await renderInApp(BillingScreen, { server: fakeServer({}, viewer) });
  expect(await screen.findByTestId('billing-readonly')).toBeOnTheScreen();
  expect(await screen.findByText(/Making bills isn't part of your role/)).toBeOnTheScreen();
  expect(screen.queryByTestId('billing-customer-pick')).toBeNull();
});
