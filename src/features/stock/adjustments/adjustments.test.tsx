/*
 * Runs the detail and form screens of corrections against a fake server, and checks the grouping
 * by day without a screen. `openDetail` renders a waiting correction, in which each test changes
 * the requester, the answers or the signed-in person. What the screens then show and what reached
 * the server is compared with the expected outcome.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { CASHIER, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { StockAdjustment } from './adjustment';
import { AdjustmentDetailScreen } from './AdjustmentDetail';
import { AdjustmentFormScreen } from './AdjustmentFormScreen';
import { daySections } from './adjustmentTexts';

/**
 * Replaces the permissions in all branches but keeps the id of `CASHIER`, so a request with
 * `requestedBy: CASHIER.id` is this person's own.
 */
const personWith = (...permissions: string[]) => ({
  ...CASHIER,
  branches: CASHIER.branches.map((branch) => ({ ...branch, permissions })),
});
const MANAGER = personWith('inventory.view', 'inventory.adjust', 'inventory.adjust.approve');

const WAITING: StockAdjustment = {
  id: 'a1',
  number: null,
  reason: 'Damage',
  status: 'Submitted',
  notes: null,
  requestedBy: 'user-2',
  requestedByName: 'Imtiyaz Mulani',
  requestedAt: '2026-03-10T09:00:00Z',
  lineCount: 1,
  pendingWith: [],
  decidedByName: null,
  decidedAt: null,
  selfApproved: false,
  decisionNote: null,
  lines: [],
};

/**
 * The async `act` lets the promises that a press starts run on before the test looks at the
 * screen.
 */
const press = (testID: string) => act(async () => void fireEvent.press(screen.getByTestId(testID)));

async function openDetail(
  adjustment: Partial<StockAdjustment> = {},
  answers: Answers = {},
  person = MANAGER,
) {
  // `answers` comes last, so that a test can also replace the answer for the correction itself.
  const server = fakeServer(
    { 'GET /api/v1/inventory/adjustments/a1': () => ({ ...WAITING, ...adjustment }), ...answers },
    person,
  );
  await renderInApp(AdjustmentDetailScreen, { server, params: { id: 'a1' }, routes: ['BusinessSettings'] });
  // Waits until the correction has loaded, so that tests can press at once. It needs a correction
  // that still offers approval.
  await screen.findByTestId('adjustment-approve');
  return server;
}

it('keeps the reason for a rejection until it has been sent', async () => {
  // The answer reads this flag when a request arrives, so the same server refuses the first
  // attempt and accepts the second.
  let isDown = true;
  const server = await openDetail(
    {},
    {
      'POST /api/v1/inventory/adjustments/a1/reject': () => {
        if (isDown) throw refusal(500, { detail: 'The server is busy.' });
        return { ...WAITING, status: 'Rejected', decisionNote: 'Count again' };
      },
    },
  );
  await press('adjustment-reject');
  expect(screen.getByTestId('adjustment-reject-confirm')).toBeDisabled();
  fireEvent.changeText(screen.getByTestId('reject-reason'), ' Count again ');
  await press('adjustment-reject-confirm');
  expect(await screen.findByText('The server is busy.')).toBeOnTheScreen();
  // The field keeps the text as typed, spaces included; only the note that is sent is trimmed.
  expect(screen.getByTestId('reject-reason')).toHaveProp('value', ' Count again ');

  isDown = false;
  await press('adjustment-reject-confirm');
  expect(await screen.findByText('“Count again”')).toBeOnTheScreen();
  expect(server.sent('POST').at(-1)?.body).toEqual({ note: 'Count again' });
  expect(screen.queryByTestId('adjustment-approve')).toBeNull();
});

// Null stands for settings that the user may not read. They remain unknown then, and approval
// stays open, as `mayApproveOwn` has it: only an explicit false holds it back.
it.each([
  [{ allowSelfApprovedAdjustments: false }, true],
  [{ allowSelfApprovedAdjustments: true }, false],
  [null, false],
])('holds an own request back when the settings say %p: %p', async (settings, isHeldBack) => {
  await openDetail(
    { requestedBy: CASHIER.id },
    {
      'GET /api/v1/organization/settings': () => {
        if (!settings) throw refusal(403);
        return settings;
      },
    },
  );
  // The settings come with a request of their own, so the hint may appear later than the approve
  // button.
  await waitFor(() =>
    expect(screen.queryByTestId('adjustment-self-approval-hint') !== null).toBe(isHeldBack),
  );
  const approve = expect(screen.getByTestId('adjustment-approve'));
  if (isHeldBack) approve.toBeDisabled();
  else approve.toBeEnabled();
  // Withdrawing doesn't depend on the setting: it is offered in all three cases.
  expect(screen.getByTestId('adjustment-cancel')).toBeOnTheScreen();
});

// The right to manage settings makes the difference: this person gets a way to the rule instead of
// the advice to ask the Owner.
it('leads an owner who works alone to the rule that holds her request back', async () => {
  await openDetail(
    { requestedBy: CASHIER.id },
    { 'GET /api/v1/organization/settings': () => ({ allowSelfApprovedAdjustments: false }) },
    { ...MANAGER, orgWidePermissions: ['settings.manage'] },
  );
  expect(await screen.findByText(/Turn on “Allow approving your own adjustments”/)).toBeOnTheScreen();
  expect(screen.queryByText(/Ask the Owner/)).toBeNull();
  await act(async () => void fireEvent.press(screen.getByText('Open settings')));
  expect(screen.getByText('BusinessSettings')).toBeVisible();
});

it.each([
  [true, 'Save and update stock · 1 line'],
  [false, 'Send for approval · 1 line'],
])('promises a change at once only where own requests may be approved: %p', async (isAllowed, title) => {
  const server = fakeServer(
    {
      'GET /api/v1/locations': () => [],
      'GET /api/v1/organization/settings': () => ({ allowSelfApprovedAdjustments: isAllowed }),
    },
    MANAGER,
  );
  await renderInApp(AdjustmentFormScreen, { server });
  expect(await screen.findByText(title)).toBeOnTheScreen();
  expect(screen.getByText('This branch has no locations')).toBeOnTheScreen();

  // Without locations there is none to propose, so the checks stop the form before anything is
  // posted.
  await press('adjustment-submit');
  expect(screen.getByText('Choose a location.')).toBeOnTheScreen();
  expect(server.sent('POST /api/v1/inventory')).toEqual([]);
});

it('puts corrections under their days in India, in the order in which the days first come', () => {
  // Times relative to now keep the titles right on whatever day the test runs. India has no
  // daylight saving, so 24 hours ago is always yesterday there.
  const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();
  const rows = [
    { id: 'a', requestedAt: hoursAgo(0) },
    { id: 'b', requestedAt: hoursAgo(24) },
    { id: 'c', requestedAt: hoursAgo(0) },
    { id: 'd', requestedAt: '2024-03-31T20:00:00Z' },
    { id: 'e', requestedAt: 'soon' },
  ];
  // `c` joins `a` although `b` stands between them. 20:00 UTC on 31 March is 01:30 on 1 April in
  // India, and `soon` is no moment, so it lands under the title for rows without a day.
  const sections = daySections(rows);
  expect(sections.map(({ title, items }) => [title, items.map(({ id }) => id).join('')])).toEqual([
    ['Today', 'ac'],
    ['Yesterday', 'b'],
    ['Mon, 1 Apr', 'd'],
    ['Earlier', 'e'],
  ]);
});
