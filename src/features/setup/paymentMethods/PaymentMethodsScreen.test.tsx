/*
 * Renders the payment methods screen against a fake server and works it through its buttons and
 * fields, as a user would. Answers that change between calls play lost replies, conflicts and
 * colleagues. Most of the checks look at the requests that were sent, above all at their version,
 * because a stale one is what the server refuses.
 */
import { act, fireEvent, screen, within } from '@testing-library/react-native';

import { CASHIER, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { PaymentMethod } from './paymentMethod';
import { PaymentMethodsScreen } from './PaymentMethodsScreen';

/**
 * The permission holds for the whole organization, which is what the screen asks for before it
 * offers any change.
 */
const ADMIN = { ...CASHIER, orgWidePermissions: ['settings.manage'] };

/**
 * UPI stands before Cash although its number is higher, so the screen has to sort. Each id equals
 * the name, which makes request paths such as /payment-methods/Cash readable.
 */
const METHODS: PaymentMethod[] = [
  ['UPI', 'Upi', 20, true],
  ['Cash', 'Cash', 10, true],
  ['Shop QR', 'Upi', 30, true],
  ['Cheque', 'Cheque', 40, false],
].map(([name, kind, sortOrder, isActive]) => ({
  id: name,
  version: 1,
  name,
  kind,
  requiresReference: false,
  sortOrder,
  isActive,
})) as PaymentMethod[];

/**
 * Answers given by a test replace the usual list, as they are spread after it. Waiting for the
 * Cash row makes sure that the list has loaded, so a list without Cash would fail here.
 */
async function openMethods(answers: Answers = {}, user = ADMIN) {
  const server = fakeServer({ 'GET /api/v1/payment-methods': () => METHODS, ...answers }, user);
  await renderInApp(PaymentMethodsScreen, { server });
  await screen.findByTestId('payment-Cash');
  return server;
}

/**
 * The async act lets the promises that a press sets off settle before the test goes on.
 */
const press = (name: string | RegExp) =>
  act(async () => void fireEvent.press(screen.getByRole('button', { name })));

it('shows the methods as the counter offers them, and what is off below', async () => {
  await openMethods();
  const preview = within(screen.getByTestId('payment-preview'));
  // The pattern would also find Cheque, so its absence shows that an inactive method is left out.
  expect(preview.getAllByText(/Cash|UPI|Shop QR|Cheque/).map(({ props }) => props.children)).toEqual([
    'Cash',
    'UPI',
    'Shop QR',
  ]);
  // The name "Shop QR" doesn't tell its kind, so the row adds it.
  expect(within(screen.getByTestId('payment-Shop QR')).getByText('UPI')).toBeOnTheScreen();
  expect(within(screen.getByTestId('payment-Cheque')).getByText('Off')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Move Cash up' })).toBeDisabled();
  // Shop QR is the last active method; Cheque stands below it but has no place to swap with.
  expect(screen.getByRole('button', { name: 'Move Shop QR down' })).toBeDisabled();
});

it('loads the list again when only half of a move was saved, so that the next one is not refused', async () => {
  let version = 1;
  const server = await openMethods({
    'GET /api/v1/payment-methods': () => METHODS.map((method) => ({ ...method, version })),
    'PUT /api/v1/payment-methods/UPI': () => {
      // The first half of the move succeeds and raises the version; the second half, for Cash, is
      // then refused.
      version += 1;
      return METHODS[0];
    },
    'PUT /api/v1/payment-methods/Cash': () => {
      throw refusal(409, { code: 'concurrency_conflict' });
    },
  });
  await press('Move UPI up');
  expect(await screen.findByTestId('payment-order-error')).toBeOnTheScreen();
  await press('Move UPI up');
  // Moving UPI past Cash swaps 20 and 10, so UPI is sent with 10. The list still answers with the
  // old order, so the second press asks for the same move, now with version 2.
  expect(server.sent('PUT /api/v1/payment-methods/UPI').map(({ body }) => body)).toEqual([
    expect.objectContaining({ version: 1, sortOrder: 10 }),
    expect.objectContaining({ version: 2, sortOrder: 10 }),
  ]);
});

it('adds a method once, also when the answer was lost and the name corrected meanwhile', async () => {
  // Holds a single refusal: the first request takes it, and the second finds the list empty and
  // succeeds.
  const answers = [refusal(409, { code: 'idempotency.key_reused' })];
  const server = await openMethods({
    'POST /api/v1/payment-methods': () => {
      const refused = answers.pop();
      if (refused) throw refused;
      return METHODS[0];
    },
  });
  await press('Add payment method');
  await act(async () => void fireEvent.changeText(screen.getByTestId('payment-name'), ' Paper slip '));
  await press('Save');
  expect(await screen.findByText(/^This may already be saved\./)).toBeOnTheScreen();
  await press('Save');
  expect(await screen.findByText('Payment method saved')).toBeOnTheScreen();
  const [first, second] = server.sent('POST /api/v1/payment-methods');
  // The name arrives trimmed, and the rest are the form's first values.
  expect(second?.body).toEqual({ name: 'Paper slip', kind: 'Upi', requiresReference: true, sortOrder: 50 });
  // The refused key can't serve again, so the second try must bring another.
  expect(second?.headers['Idempotency-Key']).not.toBe(first?.headers['Idempotency-Key']);
});

it('saves with the version that turning it off gave the method', async () => {
  let cash = METHODS[1]!;
  const server = await openMethods({
    'GET /api/v1/payment-methods': () => METHODS.map((method) => (method.id === cash.id ? cash : method)),
    'POST /api/v1/payment-methods/Cash/deactivate': () => {
      // The list answers with this object from now on, so the new version reaches the screen only
      // through a reload.
      cash = { ...cash, isActive: false, version: 2 };
    },
    'PUT /api/v1/payment-methods/Cash': () => null,
  });
  await act(async () => void fireEvent.press(screen.getByTestId('payment-Cash')));
  await press('Turn off');
  expect(await screen.findByText('Cash turned off')).toBeOnTheScreen();
  // The dialog is still open and offers the opposite, so the save below comes from the same
  // opening.
  expect(screen.getByRole('button', { name: 'Turn on' })).toBeOnTheScreen();
  await press('Save');
  expect(server.sent('PUT /api/v1/payment-methods/Cash')[0]?.body).toMatchObject({ version: 2 });
});

it('knows at the next try what a colleague has made of a method', async () => {
  let version = 1;
  const server = await openMethods({
    'GET /api/v1/payment-methods': () => METHODS.map((method) => ({ ...method, version })),
    'PUT /api/v1/payment-methods/Cash': () => {
      // Every save is refused, but the list gives version 2 from the first refusal on.
      version = 2;
      throw refusal(409, { code: 'concurrency_conflict', detail: 'Someone else changed this.' });
    },
  });
  const edit = () => act(async () => void fireEvent.press(screen.getByTestId('payment-Cash')));
  await edit();
  await press('Save');
  await press('Cancel');
  await edit();
  await press('Save');
  const sent = server.sent('PUT /api/v1/payment-methods/Cash');
  expect(sent.map(({ body }) => body)).toMatchObject([{ version: 1 }, { version: 2 }]);
});

it('is only to look at for who sets up a single branch', async () => {
  const [branch] = CASHIER.branches;
  // The same permission, held in one branch only, isn't enough: no row can be pressed, and there
  // are no buttons to add or move.
  await openMethods({}, { ...CASHIER, branches: [{ ...branch!, permissions: ['settings.manage'] }] });
  expect(screen.queryAllByRole('button')).toHaveLength(0);
});
