/*
 * Runs the day's bill list against a fake server whose answers depend on the requested path, with
 * the clock fixed on the evening of 10 March 2026. Tests open the screen through one helper, act
 * on it by pressing, typing or sending a live notification, and then check either the visible text
 * or the requests the server received. Moving the clock between two steps is how the change of day
 * is tested. The sums of a day are also checked directly, without a screen.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';

import { fakeServer, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';
import { setWindow } from '@/testing/setWindow';

import { figuresOf } from './dayInvoices';
import { InvoicesScreen } from './InvoicesScreen';
import type { InvoiceSummary } from '../invoices/salesInvoice';

/**
 * India is five and a half hours ahead of UTC, so this is 22:30 on 10 March there, still the same
 * date as in UTC.
 */
const EVENING = '2026-03-10T17:00:00Z';
/** Ten past midnight in India. */
const AFTER_MIDNIGHT = '2026-03-10T18:40:00Z';

/**
 * Created at 04:10 UTC, which is 9:40 in India, so unchanged bills fall into the hour from 9 to 10
 * AM.
 */
const bill = (number: number, changes: Partial<InvoiceSummary> = {}): InvoiceSummary => ({
  id: `i${number}`,
  number: `SI${number}`,
  status: 'Posted',
  createdAt: '2026-03-10T04:10:00Z',
  customerName: null,
  payable: 21,
  ...changes,
});
/**
 * By default the count equals the items given, so the first page is the whole day and no second
 * one is requested.
 */
const pageOf = (items: InvoiceSummary[], totalCount = items.length) => ({ items, page: 1, totalCount });

// Only the date is faked. Timers and microtasks stay real, so awaited queries can go on polling
// and promises settle without a test advancing the clock.
beforeEach(() => {
  jest.useFakeTimers({
    now: Date.parse(EVENING),
    doNotFake: [
      'setTimeout',
      'clearTimeout',
      'setInterval',
      'clearInterval',
      'setImmediate',
      'clearImmediate',
      'nextTick',
      'queueMicrotask',
      'requestAnimationFrame',
      'performance',
    ],
  });
  setWindow({ width: 360, height: 800 });
});
afterEach(() => jest.useRealTimers());

/**
 * Resolves once the list is on screen; its rows may still need a wait of their own.
 */
async function openList(answers: Answers) {
  const server = fakeServer(answers);
  const opened = await renderInApp(InvoicesScreen, { server, routes: ['InvoiceDetail', 'SalesReturns'] });
  await screen.findByTestId('invoice-list');
  return opened;
}
/**
 * The async act lets the promises started by a press settle before the test goes on.
 */
const press = (name: string | RegExp) =>
  act(async () => void fireEvent.press(screen.getByRole('button', { name })));

it('adds a day up without what was cancelled', () => {
  // Plain addition of 0.1 and 0.2 gives 0.30000000000000004, so this also requires the sum to be
  // exact in paise. The average is 0.3 / 2, as the cancelled bill does not count.
  const bills = [bill(1, { payable: 0.1 }), bill(2, { payable: 0.2 }), bill(3, { status: 'Cancelled' })];
  expect(figuresOf(bills)).toMatchObject({ total: 0.3, paid: 0.3, average: 0.15, cancelled: 1 });
  expect(figuresOf([]).average).toBeNull();
});

it('loads a long day in pages as long as the server gives them, each bill once, and finds a bill by number or customer', async () => {
  const later = bill(2, { customerName: 'Baban Wagle', status: 'Cancelled' });
  // The first page brings 2 of 4 bills although 100 were asked for, so the page count is 4 / 2 = 2
  // and one more request follows. That page repeats SI1 and reports a grown total of 102.
  const { server } = await openList({
    'GET /api/v1/sales/invoices': ({ path }) =>
      path.endsWith('&page=2') ? pageOf([bill(1), later], 102) : pageOf([bill(1), bill(3)], 4),
  });
  expect(await screen.findByText('Baban Wagle')).toBeOnTheScreen();
  expect(server.sent('GET /api/v1/sales/invoices').map(({ path }) => path.split('?')[1])).toEqual([
    'branchId=branch-1&date=2026-03-10&pageSize=100',
    'branchId=branch-1&date=2026-03-10&pageSize=100&page=2',
  ]);
  expect(screen.getAllByText('SI1')).toHaveLength(1);
  expect(screen.getByText('Showing 3 of 102')).toBeOnTheScreen();

  // Blanks around the search and its letter case must not matter.
  fireEvent.changeText(screen.getByTestId('invoices-search'), ' wagle ');
  expect(screen.queryByText('SI1')).toBeNull();
  expect(screen.getByText('1 of 3')).toBeOnTheScreen();
  // Filter and search apply together: the bill found for this customer is cancelled, so nothing is
  // left.
  await press('Paid');
  expect(screen.getByText('No bills match')).toBeOnTheScreen();
  await press('Show all');
  expect(screen.getByText('SI1')).toBeOnTheScreen();
});

it('never calls a bill paid that was put on account', async () => {
  // The whole 21 is on account. Any credit other than zero keeps a bill out of the paid ones.
  const onAccount = bill(2, { customerName: 'Baban Wagle', creditAmount: 21 });
  await openList({ 'GET /api/v1/sales/invoices': () => pageOf([bill(1), onAccount]) });
  expect(await screen.findByTestId('invoice-i2')).toHaveTextContent(/Part on credit/);
  // Looked up inside the filter, because the rows show the word too.
  const filter = within(screen.getByTestId('invoices-filter'));
  await act(async () => void fireEvent.press(filter.getByText('Paid')));
  expect(screen.queryByTestId('invoice-i2')).toBeNull();
  expect(screen.getByTestId('invoice-i1')).toHaveTextContent(/Paid/);
});

it('follows the day past midnight, and leaves a past day alone', async () => {
  const { server, hub } = await openList({
    'GET /api/v1/sales/invoices': ({ path }) => pageOf(path.includes('2026-03-11') ? [bill(9)] : [bill(1)]),
  });
  await screen.findByText('SI1');
  // The notification makes the screen work out the date again, and it then asks for 11 March.
  jest.setSystemTime(Date.parse(AFTER_MIDNIGHT));
  await act(async () => hub.notify({ type: 'invoice.posted', branchId: 'branch-1' }));
  expect(await screen.findByText('SI9')).toBeOnTheScreen();

  // Yesterday is now 10 March. News of a posted bill concerns today, so the number of requests
  // must stay the same.
  await press('Yesterday');
  await screen.findByText('SI1');
  const loads = server.sent('GET /api/v1/sales/invoices').length;
  await act(async () => hub.notify({ type: 'invoice.posted', branchId: 'branch-1' }));
  expect(server.sent('GET /api/v1/sales/invoices')).toHaveLength(loads);
});

it('shows any past day, but none to come', async () => {
  await openList({ 'GET /api/v1/sales/invoices': () => pageOf([]) });
  expect(await screen.findByText('No invoices today')).toBeOnTheScreen();
  await press('Other day');
  const show = () => screen.getByRole('button', { name: 'Show' });
  // It is still 10 March in India, so this is tomorrow. The next date, 30 February, is refused
  // because it does not exist.
  fireEvent.changeText(screen.getByTestId('invoices-date'), '2026-03-11');
  expect(screen.getByText("Invoices can't be from a future day.")).toBeOnTheScreen();
  expect(show()).toBeDisabled();
  fireEvent.changeText(screen.getByTestId('invoices-date'), '2025-02-30');
  expect(show()).toBeDisabled();
  fireEvent.changeText(screen.getByTestId('invoices-date'), '2025-01-01');
  await press('Show');
  expect(await screen.findByText('No invoices on 01 Jan 2025')).toBeOnTheScreen();
});

it('says when all bills fell into one hour, and draws the hours as soon as there are two', async () => {
  const bills = [bill(1), bill(2)];
  // Each load gets a copy, so the later push cannot alter an answer the screen already holds.
  const { hub } = await openList({ 'GET /api/v1/sales/invoices': () => pageOf([...bills]) });
  expect(await screen.findByText("All of today's bills were between 9–10 AM")).toBeOnTheScreen();
  // 07:00 UTC is 12:30 in India. This one bill of 100 outweighs the two of 21 at nine, so the
  // busiest hour goes by amount and not by number of bills.
  bills.push(bill(3, { createdAt: '2026-03-10T07:00:00Z', payable: 100 }));
  await act(async () => hub.notify({ type: 'invoice.posted', branchId: 'branch-1' }));
  await waitFor(() => expect(screen.getByText('Busiest hour 12–1 PM, ₹100.00')).toBeOnTheScreen());
});
