/*
 * Drives the notifications screen against a fake server and judges it by the rows marked unread
 * and the requests sent. The first test covers opening single rows, the second paging and marking
 * all as read. The two differ in timing: a single row turns read at once, all rows only after the
 * server agrees.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { fakeServer, refusal } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { NotificationsScreen } from './NotificationsScreen';

function adjustment(id: string, read = false) {
  return { id, type: 'adjustment.submitted', payload: {}, read, occurredAt: '2025-04-01T08:35:00Z' };
}

/**
 * The async act also lets the promises started by the press settle before the next check.
 */
const press = (testID: string) => act(async () => fireEvent.press(screen.getByTestId(testID)));
const unreadRows = () => screen.queryAllByText('Unread').length;

test('opening a notification reads it and leads to what it is about', async () => {
  const alert = { ...adjustment('3'), type: 'platform.retention_alert' };
  const server = fakeServer({
    'GET /api/v1/notifications': () => ({
      items: [adjustment('1'), adjustment('2', true), alert, { ...adjustment('4'), type: 'unknown' }],
      totalCount: 4,
    }),
    'GET /api/v1/notifications/unread-count': () => ({ count: 2 }),
  });
  await renderInApp(NotificationsScreen, { server, routes: ['Adjustments'] });
  // Three dates for four items, because an unknown type has no text and gets no row. 08:35 UTC
  // appears as 02:05 PM, five and a half hours later.
  expect(await screen.findAllByText('01 Apr 2025, 02:05 PM')).toHaveLength(3);
  // Items 1 and 3; item 2 came already read, and item 4 isn't shown.
  expect(unreadRows()).toBe(2);

  await press('notification-3');
  expect(unreadRows()).toBe(1);
  // An alert is read by opening it but leads to no screen.
  expect(screen.queryByText('Adjustments')).toBeNull();

  await press('notification-1');
  expect(screen.getByText('Adjustments')).toBeVisible();
  expect(server.sent('POST /api/v1/notifications/').map(({ path }) => path)).toEqual([
    '/api/v1/notifications/3/read',
    '/api/v1/notifications/1/read',
  ]);
});

test('older pages are added once each, and all are marked read when the server has done so', async () => {
  let isRefused = true;
  const server = fakeServer({
    'GET /api/v1/notifications': () => ({
      items: [adjustment('1'), adjustment('2')],
      page: 1,
      totalCount: 3,
    }),
    'GET /api/v1/notifications?page=2': () => ({
      items: [adjustment('2'), adjustment('3')],
      page: 2,
      totalCount: 3,
    }),
    'GET /api/v1/notifications/unread-count': () => ({ count: 3 }),
    'POST /api/v1/notifications/read-all': () => {
      if (isRefused) throw refusal(500);
    },
  });
  await renderInApp(NotificationsScreen, { server });
  await screen.findByTestId('notification-1');
  await press('notifications-more');
  // Item 2 is on both pages but is held once, which makes three rows. That equals the total count,
  // so the button for more goes away.
  expect(unreadRows()).toBe(3);
  expect(screen.queryByTestId('notifications-more')).toBeNull();

  await press('notifications-read-all');
  // The server refused, so nothing may look read, and the button stays for another try.
  expect(unreadRows()).toBe(3);
  isRefused = false;
  await press('notifications-read-all');
  expect(unreadRows()).toBe(0);
  expect(screen.queryByTestId('notifications-read-all')).toBeNull();
});
