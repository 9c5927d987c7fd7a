/*
 * Tests the GST tab through the whole reports screen, with a fake server behind it. openGst
 * renders the screen with working answers, and a test replaces just the answers, rights or
 * branches that it is about. The tests then press what a user would press and look for texts, so
 * they also cover how the tab loads registrations first and returns after them.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { CASHIER, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { monthLabel } from '../periods/periodTexts';
import { recentMonths } from '../periods/reportPeriod';
import { ReportsScreen } from '../ReportsScreen';

/**
 * These keys hold method and path without the query; an answer that depends on month or
 * registration looks for it in the path it is given.
 */
const GSTR1 = 'GET /api/v1/reports/gst/gstr1';
const GSTR3B = 'GET /api/v1/reports/gst/gstr3b';
const REGISTRATIONS = 'GET /api/v1/gst-registrations';
const [THIS_MONTH, LAST_MONTH] = recentMonths(2) as [string, string];

/**
 * The id is also the last character of the GSTIN, so /Z1/ and /Z2/ tell two registrations apart in
 * the list.
 */
const registration = (id: string, isActive = true) => ({
  id,
  gstin: `27AAKCN4821F1Z${id}`,
  stateName: 'Maharashtra',
  isActive,
});
const amounts = (taxable: number) => ({ amounts: { taxable } });
const NO_TAX = { igst: 0, cgst: 0, sgst: 0, cess: 0 };
/**
 * Two rows share the number A1, as two rates of one invoice do: 60,000 + 40,000 make 1,00,000 for
 * one invoice, and the credit note of 10,000 leaves 90,000.
 */
const gstr1 = {
  gstin: '27AAKCN4821F1Z1',
  b2b: [
    { number: 'A1', ...amounts(60_000) },
    { number: 'A1', ...amounts(40_000) },
  ],
  cdnr: [amounts(10_000)],
};
const gstr3b = {
  outwardTaxable: { taxable: 90_000, ...NO_TAX, cgst: 2250, sgst: 2250 },
  netInputTaxCredit: NO_TAX,
  outwardNilExempt: 0,
  outwardNonGst: 0,
};

/**
 * The answers are spread last, so a test's own answer wins over the usual one. The server is
 * returned for tests that count requests.
 */
async function openGst(answers: Answers = {}, rights = ['gst.reports'], branches = CASHIER.branches) {
  const server = fakeServer(
    {
      // The inactive registration has no cancelledFrom, so it isn't offered for any month, and the
      // one with id 1 is shown.
      [REGISTRATIONS]: () => [registration('0', false), registration('1')],
      [GSTR1]: () => gstr1,
      [GSTR3B]: () => gstr3b,
      ...answers,
    },
    { ...CASHIER, branches, orgWidePermissions: rights },
  );
  await renderInApp(ReportsScreen, { server, routes: ['GstRegistrations'] });
  return server;
}

/**
 * The async callback makes act wait for the promises that the press sets off, such as a new
 * request, before the test goes on.
 */
const press = (text: string) => act(async () => void fireEvent.press(screen.getByText(text)));

it('takes off what came back from the taxable value, and counts an invoice with two rates once', async () => {
  await openGst();
  expect(await screen.findByText('B2B (1 invoice) taxable')).toBeOnTheScreen();
  await press('Show values');
  expect(screen.getAllByText('₹90,000.00').length).toBeGreaterThan(0);
  expect(screen.queryByText('₹1,10,000.00')).toBeNull();
});

it('shows the returns of the whole business also to who works in no branch', async () => {
  await openGst({}, ['gst.reports', 'reports.financial'], []);
  expect(await screen.findByText(/^GSTR-1 · 27/)).toBeOnTheScreen();
  // The right to financial reports is given here, so it is the lack of a branch that keeps the
  // registers away.
  expect(screen.queryByText('Registers')).toBeNull();
});

it("never shows one month's figures under another", async () => {
  await openGst({
    [GSTR1]: ({ path }) => {
      // Just the earlier month fails, so the first figures do load and would be there to show
      // wrongly after the change.
      if (path.includes(LAST_MONTH)) throw refusal(500);
      return gstr1;
    },
  });
  await screen.findByText(`${monthLabel(THIS_MONTH)} · outward supplies`);
  await press(monthLabel(LAST_MONTH));
  expect(await screen.findByText("Couldn't load this")).toBeOnTheScreen();
  expect(screen.queryByText('B2B (1 invoice) taxable')).toBeNull();
});

it('lets another registration be chosen when the returns of one can’t be loaded', async () => {
  await openGst({
    // Two active registrations are needed, as the field to choose one appears only when more than
    // one is offered.
    [REGISTRATIONS]: () => [registration('1'), registration('2')],
    [GSTR1]: ({ path }) => {
      if (path.includes('registrationId=2')) throw refusal(500);
      return gstr1;
    },
  });
  const choose = async (gstin: RegExp) => {
    await act(async () => void fireEvent.press(screen.getByTestId('gst-registration')));
    await act(async () => void fireEvent.press(await screen.findByRole('radio', { name: gstin })));
  };
  await screen.findByText(/^GSTR-1 · 27/);
  await choose(/Z2/);
  expect(await screen.findByText("Couldn't load this")).toBeOnTheScreen();
  await choose(/Z1/);
  expect(await screen.findByText(/^GSTR-1 · 27/)).toBeOnTheScreen();
});

it('leaves the other reports alone when the returns fail', async () => {
  await openGst(
    {
      // GSTR-1 still answers, but both returns are awaited together, so one refusal fails the
      // pair.
      [GSTR3B]: () => {
        throw refusal(500);
      },
    },
    ['gst.reports', 'reports.financial'],
  );
  expect(await screen.findByText("Couldn't load this")).toBeOnTheScreen();
  await press('Registers');
  expect(screen.getByText('Sales register')).toBeOnTheScreen();
});

it.each([
  [['gst.reports', 'settings.manage'], 'Open business setup'],
  [['gst.reports'], "Ask your administrator to add the shop's GSTIN."],
])('says what to do without a registration (%s)', async (rights, said) => {
  const server = await openGst({ [REGISTRATIONS]: () => [registration('0', false)] }, rights);
  expect(await screen.findByText(said)).toBeOnTheScreen();
  // Without a registration the part that loads the returns isn't rendered, so nothing may be
  // asked.
  expect(server.sent(GSTR1)).toHaveLength(0);
});
