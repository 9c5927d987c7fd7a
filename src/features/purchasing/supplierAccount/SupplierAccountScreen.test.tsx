/*
 * Runs the whole supplier account screen against a fake server and checks what the user sees and
 * which requests go out. Each test opens the account through `openAccount`, replacing just the
 * answers it cares about. Several answers change a local variable before they throw, which plays a
 * server that saved the change although the app was told of a failure. The next load then reads
 * that variable, so the screen has to work out the true outcome.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';

import { BEHIND_DIALOGS } from '@/testing/behindDialogs';
import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';
import { wakeUp } from '@/testing/wakeUp';

import { SupplierAccountScreen } from './SupplierAccountScreen';

/**
 * One purchase makes up the whole balance, so the closing balance, the overdue sum and the line's
 * running balance all have to stay at 335.16. No line is an opening balance, which is why the hint
 * to set one is on offer.
 */
const STATEMENT = {
  supplierName: 'Vaidehi Pharma',
  paymentTermsDays: 30,
  closingBalance: 335.16,
  dues: { overdue: 335.16, dueWithin7Days: 0, oldestUnpaidDueDate: '2026-03-01' },
  lines: [
    {
      type: 'Purchase',
      date: '2026-02-01',
      dueDate: '2026-03-01',
      amount: 335.16,
      balance: 335.16,
      reference: 'VP/118',
      sourceId: 'receipt',
    },
  ],
};

const PAYMENT = {
  id: 'p1',
  number: 'SP/1',
  status: 'Posted',
  paidOn: '2026-03-01',
  amount: 200,
  paymentMethodId: 'upi',
  paymentMethodName: 'UPI',
  reference: null,
  cancelReason: null,
};

/**
 * Just UPI is money here; points and credit are present to prove that they are left out of the
 * dialog. No method requires a reference, so choosing UPI and an amount is enough to record.
 */
const METHODS = [
  { id: 'upi', name: 'UPI', kind: 'Upi' },
  { id: 'points', name: 'Loyalty points', kind: 'Points' },
  { id: 'credit', name: 'Credit (khata)', kind: 'Credit' },
].map((method) => ({ ...method, isActive: true, requiresReference: false }));

/**
 * The same string serves as the key of a fake answer and as the filter for the requests that were
 * sent.
 */
const RECORD = 'POST /api/v1/purchasing/supplier-payments';

/**
 * The given answers are spread last and so replace the defaults for the same route. The right to
 * view is granted in any case, and `rights` adds to it. The wait for the balance also looks behind
 * dialogs, since with `pay` the payment dialog may already cover the page.
 */
async function openAccount(answers: Answers = {}, { pay = false, rights = ['purchases.payments'] } = {}) {
  const server = fakeServer(
    {
      'GET /api/v1/suppliers/vaidehi/statement': () => STATEMENT,
      'GET /api/v1/purchasing/supplier-payments': () => ({ items: [PAYMENT], page: 1, totalCount: 1 }),
      'GET /api/v1/payment-methods': () => METHODS,
      ...answers,
    },
    cashierWith('purchases.view', ...rights),
  );
  await renderInApp(SupplierAccountScreen, { server, params: { supplierId: 'vaidehi', pay } });
  await screen.findByTestId('account-balance', BEHIND_DIALOGS);
  return server;
}

/**
 * The async `act` lets promises and state updates that follow the press settle before the test
 * goes on.
 */
const press = (testID: string) => act(async () => void fireEvent.press(screen.getByTestId(testID)));
const pressText = (text: string) => act(async () => void fireEvent.press(screen.getByText(text)));

// The route's `pay` becomes request number 1. Closing the dialog marks that number as answered, so
// it must stay closed although the parameter is still set.
it('asks at once for the payment that was wanted, in money only, and once', async () => {
  await openAccount({}, { pay: true });
  const dialog = within(await screen.findByTestId('payment-dialog'));
  expect(dialog.getByText('To Vaidehi Pharma')).toBeOnTheScreen();
  expect(dialog.getByText('UPI')).toBeOnTheScreen();
  expect(dialog.queryByText('Loyalty points')).toBeNull();
  expect(dialog.queryByText('Credit (khata)')).toBeNull();
  await pressText('Cancel');
  await waitFor(() => expect(screen.queryByText('To Vaidehi Pharma')).not.toBeOnTheScreen());
});

// A 422 for a reused key means that the server knows this key with other contents. The dialog
// warns that the payment may already be recorded, and the next press on Record must carry a fresh
// key.
it('says where to look when a payment whose answer got lost was corrected', async () => {
  const server = await openAccount({
    [RECORD]: () => {
      throw refusal(422, { code: 'idempotency.key_reused', detail: 'Use a new key.' });
    },
  });
  await press('account-pay');
  await pressText('Full balance ₹335.16');
  await pressText('UPI');
  await pressText('Record');
  expect(await screen.findByText(/^This payment may already be recorded/)).toBeOnTheScreen();
  await pressText('Record');
  const [first, second] = server.sent(RECORD);
  expect(first?.body).toMatchObject({ supplierId: 'vaidehi', amount: 335.16, allowAdvance: false });
  expect(second?.headers['Idempotency-Key']).not.toBe(first?.headers['Idempotency-Key']);
});

// A 500 leaves open whether the payment was saved, so the repeat has to be identical in body and
// key for the server to recognise it. The reloaded balance of 0 must not alter the 335.16 that was
// first sent.
it('sends a payment whose answer got lost again as it was, also when the account says by now that it is paid', async () => {
  let statement = STATEMENT;
  const server = await openAccount({
    'GET /api/v1/suppliers/vaidehi/statement': () => statement,
    [RECORD]: () => {
      // The balance drops before the error is thrown: the payment counts, only its answer is lost.
      statement = { ...STATEMENT, closingBalance: 0 };
      throw refusal(500);
    },
  });
  await press('account-pay');
  await pressText('Full balance ₹335.16');
  await pressText('UPI');
  await pressText('Record');
  await wakeUp();
  await pressText('Record');
  const [first, second] = server.sent(RECORD);
  expect(second?.body).toEqual(first?.body);
  expect(second?.headers['Idempotency-Key']).toBe(first?.headers['Idempotency-Key']);
});

// The refusal triggers a reload, and the reloaded list shows the payment as cancelled. The row
// then loses its cancel button.
it('shows what a colleague has taken back meanwhile when the same is tried again', async () => {
  let status = 'Posted';
  await openAccount({
    'GET /api/v1/purchasing/supplier-payments': () => ({
      items: [{ ...PAYMENT, status }],
      page: 1,
      totalCount: 1,
    }),
    'POST /api/v1/purchasing/supplier-payments/p1/cancel': () => {
      status = 'Cancelled';
      throw refusal(422, { code: 'supplier_payment.already_cancelled', detail: 'Already cancelled.' });
    },
  });
  await pressText('Payments');
  await press('payment-p1-cancel');
  // The first confirmation has no reason yet, so it brings up the hint instead of a request; the
  // second one sends.
  await pressText('Cancel payment');
  expect(screen.getByText('Say why (e.g. cheque bounced).')).toBeOnTheScreen();
  fireEvent.changeText(screen.getByTestId('cancel-reason'), 'Bounced');
  await pressText('Cancel payment');
  expect(await screen.findByText('Cancelled', BEHIND_DIALOGS)).toBeOnTheScreen();
  expect(screen.queryByTestId('payment-p1-cancel', BEHIND_DIALOGS)).toBeNull();
});

// The failed request has no HTTP answer at all, so the screen can learn of the success only by
// loading the statement again. There it finds the new line, reports the balance as set and drops
// the hint.
it('shows an opening balance that was set though the answer got lost', async () => {
  let lines = STATEMENT.lines;
  await openAccount({
    'GET /api/v1/suppliers/vaidehi/statement': () => ({ ...STATEMENT, lines }),
    'PUT /api/v1/suppliers/vaidehi/opening-balance': ({ body }) => {
      const { amount } = body as { amount: number };
      lines = [{ ...STATEMENT.lines[0], type: 'OpeningBalance', amount } as (typeof lines)[number], ...lines];
      throw new TypeError('Network request failed');
    },
  });
  await pressText('Set opening balance');
  fireEvent.changeText(screen.getByTestId('opening-amount'), '500');
  await pressText('Set');
  expect(await screen.findByText('Opening balance set')).toBeOnTheScreen();
  await waitFor(() => expect(screen.queryByTestId('account-opening')).not.toBeOnTheScreen());
});

// Without the payment right, even a route that asks for a payment opens nothing, while the
// statement stays readable.
it('is only to be read by who may not pay', async () => {
  await openAccount({}, { pay: true, rights: [] });
  expect(screen.getByText('VP/118')).toBeOnTheScreen();
  for (const testID of ['payment-dialog', 'account-pay', 'account-opening']) {
    expect(screen.queryByTestId(testID)).toBeNull();
  }
});
