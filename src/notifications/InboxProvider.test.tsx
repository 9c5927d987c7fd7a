/*
 * Plays live events into an app that renders only the bell, then checks the two places where they
 * surface: the unread number in the bell's accessibility label, and the text of a toast. The fake
 * hub stands for live events and the fake server for the stored count. An event must change both
 * places or neither, depending on the user's permissions and branch.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { fakeHub } from '@/testing/fakeHub';
import { CASHIER, fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';
import { wakeUp } from '@/testing/wakeUp';

import { NotificationBell } from './NotificationBell';

/**
 * Puts the same permissions on each branch of the cashier, so the result doesn't depend on which
 * branch is the current one.
 */
function pharmacist(...permissions: string[]) {
  return { ...CASHIER, branches: CASHIER.branches.map((branch) => ({ ...branch, permissions })) };
}

const APPROVER = pharmacist('inventory.adjust.approve', 'inventory.view');
const ADJUSTMENT = { type: 'adjustment.submitted', branchId: 'branch-1' };
const ADJUSTMENT_TEXT = 'A stock adjustment is waiting for approval';

// A row holds the user, the event and the text to expect; null means that the event is neither
// counted nor told. The retention alerts name no branch and still reach the cashier, and an alert
// of an unfamiliar kind falls back to a general text.
test.each([
  ['an adjustment to approve', APPROVER, ADJUSTMENT, ADJUSTMENT_TEXT],
  ['an adjustment of another branch', APPROVER, { ...ADJUSTMENT, branchId: 'branch-2' }, null],
  ['an adjustment for somebody else to approve', CASHIER, ADJUSTMENT, null],
  [
    'a retention alert',
    CASHIER,
    { type: 'platform.retention_alert', payload: { alert: 'restore_failed', financialYear: '2024-25' } },
    'Retention: a restore failed (FY 2024-25)',
  ],
  [
    'an alert of a new kind',
    CASHIER,
    { type: 'platform.retention_alert', payload: { alert: 'moon_phase' } },
    'Retention needs attention',
  ],
  ['an event that the inbox does not keep', APPROVER, { type: 'stock.changed', branchId: 'branch-1' }, null],
])('%s is counted and told exactly when it concerns the user', async (_, user, event, text) => {
  const hub = fakeHub();
  await renderInApp(<NotificationBell />, { hub, server: fakeServer({}, user) });
  act(() => hub.notify(event));
  expect(
    screen.getByRole('button', { name: text ? 'Notifications, 1 unread' : 'Notifications' }),
  ).toBeVisible();
  // Rows without a text look for the adjustment's text instead, and pass only if it is absent.
  expect(screen.queryByText(text ?? ADJUSTMENT_TEXT) !== null).toBe(text !== null);
});

test('the toast of an adjustment leads to the approvals for those who may see the stock', async () => {
  const hub = fakeHub();
  const server = fakeServer({}, APPROVER);
  await renderInApp(<NotificationBell />, { hub, server, routes: ['Adjustments'] });
  act(() => hub.notify(ADJUSTMENT));
  fireEvent.press(screen.getByText('Review'));
  expect(await screen.findByText('Adjustments')).toBeVisible();
});

test('the server says how much is unread, again whenever the app returns to the foreground', async () => {
  // Typed as unknown so that the server can later answer without a number, which has to count as
  // nothing unread.
  let count: unknown = 120;
  const server = fakeServer({ 'GET /api/v1/notifications/unread-count': () => ({ count }) });
  await renderInApp(<NotificationBell />, { server });
  expect(await screen.findByRole('button', { name: 'Notifications, 120 unread' })).toBeVisible();
  // The badge stops at 99+ while the label says 120. The badge is hidden from accessibility, so
  // the query has to include hidden elements.
  expect(screen.getByText('99+', { includeHiddenElements: true })).toBeTruthy();

  count = undefined;
  await wakeUp();
  await waitFor(() => expect(screen.getByRole('button', { name: 'Notifications' })).toBeVisible());
});

test('nothing counts as unread while a new password is asked for', async () => {
  const hub = fakeHub();
  const server = fakeServer({}, { ...APPROVER, mustChangePassword: true });
  await renderInApp(<NotificationBell />, { hub, server });
  act(() => hub.notify(ADJUSTMENT));
  expect(screen.getByRole('button', { name: 'Notifications' })).toBeVisible();
  // The count isn't even asked for: with a password change pending there is no reader, and the
  // loading effect returns early.
  expect(server.sent('GET /api/v1/notifications/unread-count')).toEqual([]);
});
