/*
 * Checks the accounts card through its buttons and dialogs, with a fake server that can refuse,
 * delay or change its answers. Most of the cases are about what must survive trouble: figures
 * already loaded, an amount half typed, and the idempotency key of a request whose answer was
 * lost. openAccounts renders the card alone for one branch, and one case opens the whole reports
 * screen instead, because the failure it needs lies outside the card.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { RefreshControl } from 'react-native';

import { BEHIND_DIALOGS } from '@/testing/behindDialogs';
import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { AccountsCard } from './AccountsCard';
import { ReportsScreen } from '../ReportsScreen';

const PROFIT = 'GET /api/v1/reports/profit';
const EXPENSES = 'GET /api/v1/accounts/expenses';
const METHODS = 'GET /api/v1/payment-methods';
const RECORD = 'POST /api/v1/accounts/expenses';
const COUNT = 'POST /api/v1/accounts/cash-counts';

const CASH = { id: 'cash', name: 'Cash', kind: 'Cash', isActive: true, sortOrder: 1, version: 1 };
/**
 * Leaves out netProfit and expensesByCategory, so the card shows the gross profit as net profit
 * and says that no expenses are recorded. The 2.5 units without a cost bring up the note about
 * stock.
 */
const profitOf = (sales: number) => ({
  sales,
  returns: 0,
  netSales: sales,
  costOfGoodsSold: 0,
  grossProfit: sales,
  uncostedUnits: 2.5,
  purchases: 0,
});

async function openAccounts(answers: Answers = {}) {
  const server = fakeServer({ [METHODS]: () => [CASH], ...answers }, cashierWith('reports.financial'));
  await renderInApp(<AccountsCard branchId="branch-1" />, { server });
  return server;
}

/**
 * The async act lets the promises that a press sets off settle before the next step. A plain
 * change of text needs no such wait.
 */
const press = (text: string) => act(async () => void fireEvent.press(screen.getByText(text)));
const pressId = (testID: string) => act(async () => void fireEvent.press(screen.getByTestId(testID)));
const type = (testID: string, text: string) => fireEvent.changeText(screen.getByTestId(testID), text);

// The pattern matches only when from and to are the same day, as in the period the card starts
// with. That answer is held back while last year's 900 arrives. When the 7 comes at last, it
// belongs to a period no longer chosen and must stay out of sight.
it('loads nothing unasked, and never shows the figures of one period under another', async () => {
  let sendToday: (answer: unknown) => void = () => {};
  const today = new Promise((resolve) => (sendToday = resolve));
  const server = await openAccounts({
    [PROFIT]: ({ path }) => (/from=(.*)&to=\1/.test(path) ? today : profitOf(900)),
  });
  expect(server.sent('GET /api/v1/reports')).toHaveLength(0);
  await press('Profit');
  await press('Last year (Apr–Mar)');
  expect((await screen.findAllByText('₹900.00')).length).toBeGreaterThan(0);
  await act(async () => sendToday(profitOf(7)));
  expect(screen.queryByText('₹7.00')).toBeNull();
  expect(screen.getByText(/^No expenses recorded .* 2\.5 units came from stock/)).toBeOnTheScreen();
});

// Profit is loaded and Expenses then fails for the same period, so the profit stays above the
// error. A new period takes the profit away too, since its figures would stand under the wrong
// dates.
it('keeps the book in sight when another one fails to load', async () => {
  await openAccounts({
    [PROFIT]: () => profitOf(900),
    [EXPENSES]: () => {
      throw refusal(500);
    },
  });
  await press('Profit');
  await press('Expenses');
  expect(await screen.findByTestId('accounts-error')).toBeOnTheScreen();
  expect(screen.getByTestId('accounts-net-profit')).toHaveTextContent(/900/);
  await press('Last year (Apr–Mar)');
  expect(screen.queryByTestId('accounts-net-profit')).toBeNull();
});

// The amount must be plain digits above zero: no grouping comma, no sign, and a digit on both
// sides of the point. A refused amount shows the message and sends no request.
it.each(['', '0', '1,000', '.5', '5.', '-3'])('takes no expense of "%s"', async (amount) => {
  const server = await openAccounts();
  await pressId('accounts-add-expense');
  type('expense-amount', amount);
  await pressId('expense-save');
  expect(screen.getByText('Enter the amount.')).toBeOnTheScreen();
  expect(server.sent(RECORD)).toHaveLength(0);
});

// The first opening finds no ways to pay. Cancel keeps the typed 99.50, and opening the dialog
// again loads the methods, where the one of kind Credit is passed over for Cash although it comes
// first.
it('sends a lost expense again under its key, and asks again for the ways to pay that failed to load', async () => {
  let tries = 0;
  let isDown = true;
  const server = await openAccounts({
    [METHODS]: () => {
      if (isDown) throw refusal(500);
      return [{ ...CASH, id: 'khata', kind: 'Credit' }, CASH];
    },
    [RECORD]: () => {
      tries += 1;
      if (tries === 1) throw refusal(500);
      return {};
    },
  });
  await pressId('accounts-add-expense');
  type('expense-amount', '99.50');
  await press('Cancel');
  isDown = false;
  await pressId('accounts-add-expense');
  await waitFor(() => expect(screen.getByTestId('expense-method')).toHaveAccessibleName('Paid by: Cash'));
  expect(screen.getByTestId('expense-amount').props.value).toBe('99.50');

  // The first Save is refused and the second repeats it. Both must carry the same key, so that the
  // server can tell a repeat from a second expense.
  await pressId('expense-save');
  await pressId('expense-save');
  const [lost, again] = server.sent(RECORD);
  expect(lost?.body).toEqual({
    branchId: 'branch-1',
    date: null,
    category: 'Rent',
    description: null,
    amount: 99.5,
    paymentMethodId: 'cash',
  });
  expect(again?.headers['Idempotency-Key']).toBe(lost?.headers['Idempotency-Key']);
  // No book has been opened here, so saving an expense must not load one.
  expect(server.sent(EXPENSES)).toHaveLength(0);
});

// The first Save tries the methods again, fails, and sends no expense. The second one gets them
// and goes on to record the 250 in the same press.
it('saves no expense without its way to pay: when that failed to load, Save loads it first', async () => {
  let isDown = true;
  const server = await openAccounts({
    [METHODS]: () => {
      if (isDown) throw refusal(500);
      return [CASH];
    },
    [RECORD]: () => ({}),
  });
  await pressId('accounts-add-expense');
  type('expense-amount', '250');
  await pressId('expense-save');
  expect(server.sent(RECORD)).toHaveLength(0);
  isDown = false;
  await pressId('expense-save');
  expect(server.sent(RECORD).map(({ body }) => body)).toMatchObject([
    { amount: 250, paymentMethodId: 'cash' },
  ]);
});

// The summary answers once so that the card is on screen, and fails on the pull. The message about
// the failed refresh lies behind the open dialog, hence the special query option. The typed amount
// survives only if the card isn't mounted anew.
it('keeps an expense that is being typed when the sales above it fail to load again', async () => {
  let isDown = false;
  const server = fakeServer(
    {
      [METHODS]: () => [CASH],
      'GET /api/v1/reports/top-products': () => [],
      'GET /api/v1/reports/sales-summary': () => {
        if (isDown) throw refusal(500);
        return { days: [] };
      },
    },
    cashierWith('reports.view', 'reports.financial'),
  );
  await renderInApp(ReportsScreen, { server, params: { tab: 'sales' } });
  await act(async () => void fireEvent.press(await screen.findByTestId('accounts-add-expense')));
  type('expense-amount', '15000');
  isDown = true;
  await act(async () => void screen.UNSAFE_getByType(RefreshControl).props.onRefresh());
  expect(screen.getByText(/^Couldn't refresh/, BEHIND_DIALOGS)).toBeOnTheScreen();
  expect(screen.getByTestId('expense-amount').props.value).toBe('15000');
});

// Two answers are lost and the third one counts: 4700 counted against 4792 expected is 92 short.
// The set of keys has one member, so all three tries were the same count to the server.
it('repeats a count whose answer was lost, so that a shortage is told', async () => {
  let tries = 0;
  const server = await openAccounts({
    [COUNT]: () => {
      tries += 1;
      if (tries !== 3) throw refusal(500);
      return { counted: 4700, expected: 4792, difference: -92 };
    },
  });
  await pressId('accounts-count-cash');
  type('cash-count-amount', '4700');
  await pressId('cash-count-save');
  await pressId('cash-count-save');
  await pressId('cash-count-save');
  expect(screen.getByText('The drawer is ₹92.00 short (the book expected ₹4,792.00).')).toBeOnTheScreen();
  const keys = server.sent(COUNT).map(({ headers }) => headers['Idempotency-Key']);
  expect(new Set(keys).size).toBe(1);
});

// The answer to the cancel request changes this same object, so the list that is loaded afterwards
// shows the expense as cancelled.
it('cancels an expense for a reason, and shows it struck out', async () => {
  const expense = {
    id: 'e1',
    version: 3,
    date: '2026-03-10',
    category: 'Transport',
    description: null,
    paymentMethod: 'Cash',
    amount: 250,
    cancelled: false,
    cancelReason: null as string | null,
  };
  const server = await openAccounts({
    [EXPENSES]: () => [expense],
    'POST /api/v1/accounts/expenses/e1/cancel': () => {
      Object.assign(expense, { cancelled: true, cancelReason: 'Typed twice' });
      return expense;
    },
  });
  await press('Expenses');
  await act(async () => void fireEvent.press(await screen.findByTestId('expense-cancel-e1')));
  expect(screen.getByText('Cancel this ₹250.00 expense?')).toBeOnTheScreen();
  expect(screen.getByText('Close')).toBeOnTheScreen();
  // A reason of blanks must leave the dialog open, or the next typing would find no field. The
  // real reason is sent without its trailing space, along with the version of the expense.
  type('expense-cancel-reason', '  ');
  await pressId('expense-cancel-confirm');
  type('expense-cancel-reason', 'Typed twice ');
  await pressId('expense-cancel-confirm');
  expect(await screen.findByText(/^10 Mar 2026.+Cash.+cancelled: Typed twice$/)).toBeOnTheScreen();
  expect(server.sent('POST').map(({ body }) => body)).toContainEqual({ reason: 'Typed twice', version: 3 });
  expect(screen.queryByTestId('expense-cancel-e1')).toBeNull();
});
