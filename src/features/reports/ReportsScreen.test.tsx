/*
 * Runs the whole reports screen against a fake server and checks what the user reads and which
 * requests went out. openReports signs in a user with the given permissions, answers the sales
 * summary and the best sellers by default, and returns the server so that a test can count its
 * requests. Tests about timing hold an answer back with later, and tests about failures flip a
 * flag or throw a refusal from an answer.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { RefreshControl, Share } from 'react-native';

import { addDays, todayIst } from '@/format/dates';
import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { ReportsScreen } from './ReportsScreen';

const TODAY = todayIst();
const SUMMARY = 'GET /api/v1/reports/sales-summary';
const TOP = 'GET /api/v1/reports/top-products';
const DOCTORS = 'GET /api/v1/reports/doctors';

/**
 * The net sales add up to 400 + 42 = 442, so "₹442.00" on the screen is the sign, in several
 * tests, that the summary has arrived.
 */
const DAYS = [
  { date: addDays(TODAY, -1), invoices: 4, sales: 400, refunds: 0, netSales: 400 },
  { date: TODAY, invoices: 1, sales: 42, refunds: 0, netSales: 42 },
];

/**
 * The caller's answers are spread last, so they replace the default ones for the same route. With
 * no permissions named, the user gets reports.view alone.
 */
async function openReports(answers: Answers = {}, ...permissions: string[]) {
  const user = cashierWith(...(permissions.length > 0 ? permissions : ['reports.view']));
  const server = fakeServer({ [SUMMARY]: () => ({ days: DAYS }), [TOP]: () => [], ...answers }, user);
  await renderInApp(ReportsScreen, { server });
  return server;
}

const press = (text: string) => act(async () => void fireEvent.press(screen.getByText(text)));

/** An answer that comes when the test says so. */
function later() {
  // The promise runs its callback at once, so send is the real resolve before later returns. The
  // empty function only gives the variable a value until then.
  let send: (answer: unknown) => void = () => {};
  const answer = new Promise((resolve) => (send = resolve));
  return { answer, send: (body: unknown) => act(async () => send(body)) };
}

it('offers the tabs that the user may see', async () => {
  await openReports({}, 'reports.view', 'reports.financial');
  expect(screen.getByText('Registers')).toBeOnTheScreen();
  expect(screen.getByText('Sales')).toBeOnTheScreen();
  await press('Sales');
  expect(await screen.findByText('₹442.00')).toBeOnTheScreen();
});

it('loads nothing for who may see no report', async () => {
  const server = await openReports({}, 'sales.view');
  expect(await screen.findByText('No reports for you yet')).toBeOnTheScreen();
  expect(server.sent('GET /api/v1/reports')).toHaveLength(0);
});

// The 30 days include today, so the range starts 29 days back. The best sellers are asked for
// twice, once on opening and once for the new period, while the summary stays at one request.
it('cuts every period out of the days that are there; only the best sellers are asked for again', async () => {
  const server = await openReports();
  await screen.findByText('₹442.00');
  await press('30 days');
  await waitFor(() => expect(server.sent(TOP)).toHaveLength(2));
  expect(server.sent(TOP)[1]?.path).toContain(`from=${addDays(TODAY, -29)}&to=${TODAY}`);
  expect(server.sent(SUMMARY)).toHaveLength(1);
});

// The request by units stays open while the one by value is answered at once. Until the units
// arrive, the heading must go on saying "by value", because those are the figures still in sight;
// even an empty answer then changes it.
it('names the best sellers that it shows, not those on their way', async () => {
  const units = later();
  await openReports({
    [TOP]: ({ path }) =>
      path.includes('quantity')
        ? units.answer
        : [{ productId: 'p', name: 'Zinc', salesValue: 90, unitsSold: 30, baseUnit: 'Tablet', invoices: 3 }],
  });
  expect(await screen.findByText('₹90.00')).toBeOnTheScreen();
  await press('By units');
  expect(screen.getByText('Last 7 days · by value')).toBeOnTheScreen();
  await units.send([]);
  expect(await screen.findByText('Last 7 days · by units')).toBeOnTheScreen();
});

// The server goes down only after the sales and the doctors are both on screen, so the reload has
// something to lose. Calling onRefresh on the RefreshControl stands for the pull.
it('keeps the figures and the reports below when a reload fails', async () => {
  let isDown = false;
  await openReports({
    [SUMMARY]: () => {
      if (isDown) throw refusal(500);
      return { days: DAYS };
    },
    [DOCTORS]: () => [{ doctorName: 'Dr. Rao', registrationNumber: null, bills: 3, patients: 2, value: 300 }],
  });
  await screen.findByText('₹442.00');
  await press('Show doctors');
  await screen.findByText('Bills: 3 · Patients: 2');
  isDown = true;
  await act(async () => void screen.UNSAFE_getByType(RefreshControl).props.onRefresh());
  expect(screen.getByText('₹442.00')).toBeOnTheScreen();
  expect(screen.getByText('Dr. Rao')).toBeOnTheScreen();
});

// The last column counts the "Items sold" cards that remain: one after a 500, none after a 404,
// where the server doesn't know the sales reports at all.
it.each([
  { status: 500, said: "Couldn't load sales.", reports: 1 },
  { status: 404, said: "Sales reports aren't available on this server yet.", reports: 0 },
])('says with an answer of $status that there are no figures', async ({ status, said, reports }) => {
  await openReports({
    [SUMMARY]: () => {
      throw refusal(status);
    },
  });
  expect(await screen.findByText(said)).toBeOnTheScreen();
  expect(screen.queryByText('Top products')).toBeNull();
  expect(screen.queryAllByText('Items sold')).toHaveLength(reports);
});

// It takes both a text of 600,000 characters and a share dialog that fails to open. The title
// names today twice because the card starts with a period of one day. Choosing the week must take
// the message away, as it was about another file.
it('says so when a file is too long for other apps, as long as the same period is chosen', async () => {
  const share = jest.spyOn(Share, 'share').mockRejectedValue(new Error('Failed to open share dialog'));
  await openReports({ 'GET /api/v1/reports/items-sold.csv': () => 'x'.repeat(600_000) });
  await press('Share as CSV');
  expect(await screen.findByText(/^This file is too long for other apps/)).toBeOnTheScreen();
  expect(share.mock.calls[0]?.[0].title).toBe(`Items sold ${TODAY} to ${TODAY}`);
  await act(async () => void fireEvent.press(screen.getByTestId('items-sold-period-week')));
  expect(screen.queryByText(/^This file is too long for other apps/)).toBeNull();
  share.mockRestore();
});

// The first request ends today and is held back; last month always ends before today, so its path
// misses the match and is answered at once. The held answer then comes last and must not replace
// "Dr. Late".
it('shows the latest period that was chosen, however late the answer to an earlier one', async () => {
  const thisMonth = later();
  const doctor = (doctorName: string) => [{ doctorName, bills: 1, patients: 1, value: 10 }];
  await openReports({
    [DOCTORS]: ({ path }) => (path.includes(`to=${TODAY}`) ? thisMonth.answer : doctor('Dr. Late')),
  });
  await act(async () => void fireEvent.press(await screen.findByText('Show doctors')));
  await act(async () => void fireEvent.press(screen.getByTestId('doctors-period-lastMonth')));
  expect(await screen.findByText('Dr. Late')).toBeOnTheScreen();
  await thisMonth.send(doctor('Dr. Early'));
  expect(screen.queryByText('Dr. Early')).toBeNull();
});
