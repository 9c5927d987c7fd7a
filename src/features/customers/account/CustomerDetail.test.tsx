/*
 * Renders the whole customer page against a fake server and checks what a user sees, then checks
 * the texts of `customerAccount` without rendering. `openPage` supplies a working answer for each
 * request of the page, and a test replaces just the answers it is about. The statement data is
 * computed from an entry's number, so expected dates, balances and counts can be worked out by
 * hand.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import type { StatementEntry } from '@/features/ledger/statement';
import { setCurrentLanguage, t } from '@/i18n/translate';
import { BEHIND_DIALOGS } from '@/testing/behindDialogs';
import { CASHIER, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { entryTypeLabel, statementText } from './customerAccount';
import { CustomerDetailScreen } from './CustomerDetail';

const ASHA = {
  id: 'asha',
  name: 'Asha Kulkarni',
  mobile: '9823011223',
  gstin: null,
  effectiveCreditLimit: 5000,
};

/**
 * Number 45 falls on day 1 + 45 % 28 = 18 and has a balance of 450; number 28 is back on day 1.
 * The remainder keeps the day between 1 and 28, so the date exists in January however many entries
 * are made.
 */
const entry = (number: number): StatementEntry => ({
  type: 'CreditSale',
  date: `2026-01-${String(1 + (number % 28)).padStart(2, '0')}`,
  dueDate: null,
  amount: 10,
  balance: 10 * number,
  reference: `SI/${number}`,
  sourceId: String(number),
});

/**
 * Oldest first, with 450 as the last balance, which is also the closing balance in `openPage`. Of
 * these 45 the page holds back 15 at first.
 */
const ENTRIES = Array.from({ length: 45 }, (_, index) => entry(index + 1));
const NO_DUES = { overdue: 0, dueWithin7Days: 0, oldestUnpaidDueDate: null };

const RECEIPT = {
  id: 'r1',
  number: 'RC/1',
  status: 'Posted',
  receivedOn: '2026-03-01',
  amount: 200,
  methodName: 'UPI',
  reference: null,
  cancelReason: null,
};

/**
 * Extra permissions are added to each branch of the cashier, and `answers` is spread last so that
 * it wins over the defaults. It returns only after "Statement" is on the screen, so tests can
 * press things at once.
 */
async function openPage(answers: Answers = {}, permissions: string[] = []) {
  const user = {
    ...CASHIER,
    branches: CASHIER.branches.map((branch) => ({
      ...branch,
      permissions: [...branch.permissions, ...permissions],
    })),
  };
  const server = fakeServer(
    {
      'GET /api/v1/customers/asha': () => ASHA,
      'GET /api/v1/customers/asha/statement': () => ({
        closingBalance: 450,
        lines: ENTRIES,
        dues: { ...NO_DUES, dueWithin7Days: 300 },
      }),
      'GET /api/v1/customers/collections': () => ({ items: [RECEIPT], page: 1, totalCount: 1 }),
      'GET /api/v1/payment-methods': () => [],
      'GET /api/v1/customers/asha/medicines': () => ({ lastInvoiceId: 'i1', medicines: [] }),
      ...answers,
    },
    user,
  );
  await renderInApp(CustomerDetailScreen, { server, params: { id: 'asha' } });
  await screen.findByText('Statement');
  return server;
}

/**
 * The async `act` lets promises and state updates that the press sets off settle before the test
 * goes on.
 */
const press = (text: string) => act(async () => void fireEvent.press(screen.getByText(text)));

it('shows what is owed and when, and older entries on request', async () => {
  await openPage();
  expect(screen.getByText('Owes you')).toBeOnTheScreen();
  expect(screen.getByText('₹300.00 due this week')).toBeOnTheScreen();
  await press('Show 15 older entries');
  // The pattern fits both "entry" and "entries", so it would also catch a button with one entry
  // left.
  expect(screen.queryByText(/older entr/)).toBeNull();
});

it('does without the medicines where they can not be had', async () => {
  await openPage({
    'GET /api/v1/customers/asha/medicines': () => {
      // Only the medicines fail; `openPage` must still find the statement, so this also shows that
      // the rest of the page loads without them.
      throw refusal(500);
    },
  });
  expect(screen.queryByText('Medicines')).toBeNull();
  expect(screen.queryByText('Repeat last bill')).toBeNull();
});

it('lets only who may cancel take a receipt back, and shows what a colleague has done meanwhile', async () => {
  await openPage();
  await press('Payments');
  expect(screen.queryByText('Cancel receipt')).toBeNull();
  // The first page has to go before `openPage` renders a second one with other permissions.
  screen.unmount();

  // Shared by both answers below: the refusal changes it, and the next request for the collections
  // reads it. "Cancelled" can thus only show up if the page loads the account again after being
  // refused.
  let status = 'Posted';
  const server = await openPage(
    {
      'GET /api/v1/customers/collections': () => ({
        items: [{ ...RECEIPT, status }],
        page: 1,
        totalCount: 1,
      }),
      'POST /api/v1/customers/collections/r1/cancel': () => {
        status = 'Cancelled';
        throw refusal(422, { code: 'collection.already_cancelled', detail: 'Already cancelled.' });
      },
    },
    ['sales.cancel'],
  );
  await press('Payments');
  await act(async () => void fireEvent.press(screen.getByTestId('receipt-cancel-r1')));
  fireEvent.changeText(screen.getByLabelText('Reason'), ' Cheque bounced ');
  await act(async () => void fireEvent.press(screen.getByText('Cancel receipt')));
  // The spaces around the typed reason are gone in what was sent.
  expect(server.sent('POST /api/v1/customers/collections/r1')[0]?.body).toEqual({ reason: 'Cheque bounced' });
  expect(await screen.findByText('Cancelled', BEHIND_DIALOGS)).toBeOnTheScreen();
});

it('tells the customer the latest entries in English', () => {
  const text = (closingBalance: number, lines: StatementEntry[]) =>
    statementText({ customer: ASHA, statement: { closingBalance, lines } }).split('\n');
  expect(text(-250, [])).toEqual(['Statement for Asha Kulkarni', 'Advance with us: ₹250.00', '']);
  // Entry 46 is the newest: day 1 + 46 % 28 = 19, balance 460. Its kind is unknown and it has no
  // reference, so its line shows the bare type and no gap where the reference would be.
  const lines = text(450, [...ENTRIES, { ...entry(46), type: 'LoyaltyGift', reference: null, amount: -5 }]);
  // Three lines of heading, the last one empty, and then the 15 latest of 46 entries with the
  // newest first.
  expect(lines).toHaveLength(3 + 15);
  expect(lines[3]).toBe('19 Jan 2026  LoyaltyGift  -₹5.00  (balance ₹460.00)');
  expect(lines[4]).toBe('18 Jan 2026  Credit sale SI/45  ₹10.00  (balance ₹450.00)');
});

test('the lines of an account are named in the interface language, new kinds by their own name', () => {
  // A function, so that the labels are looked up again after the language has changed.
  const names = () => ['Collection', 'LoyaltyGift'].map((type) => entryTypeLabel(t, type));
  expect(names()).toEqual(['Payment received', 'LoyaltyGift']);
  setCurrentLanguage('hi');
  expect(names()).toEqual(['पेमेंट मिला', 'LoyaltyGift']);
});
