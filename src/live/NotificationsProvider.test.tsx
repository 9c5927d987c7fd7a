/*
 * Draws a small watcher inside the app with a fake hub, and checks which live events reach it and
 * how often the connection is started. What the watcher hears goes into one list that both tests
 * share and nothing empties, so the second test looks only for 'again' and at the last entry. The
 * hub's own list of calls shows when the provider opens, starts and stops it.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useEffect } from 'react';
import { Text } from 'react-native';

import { useAuth } from '@/session/useAuth';
import { fakeHub } from '@/testing/fakeHub';
import { CASHIER, fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { useNotificationEffect } from './useNotificationEffect';
import { useNotifications, useReconnected } from './useNotifications';

const [mainShop] = CASHIER.branches;
const TWO_BRANCHES = { ...CASHIER, branches: [mainShop!, { ...mainShop!, branchId: 'branch-2' }] };

const heard: unknown[] = [];

function StockWatch() {
  const { selectBranch, signOut } = useAuth();
  const { connected, subscribe } = useNotifications();
  useEffect(
    () =>
      subscribe(() => {
        // This handler subscribes first and so is called before the one that records. An error
        // that escaped here would leave the list empty.
        throw new Error('A broken listener');
      }),
    [subscribe],
  );
  useNotificationEffect(['stock.changed'], ({ branchId }) => heard.push(branchId));
  useReconnected(() => heard.push('again'));
  return (
    <>
      <Text>{connected ? 'Live' : 'Not live'}</Text>
      <Text onPress={() => void selectBranch('branch-2')}>Other branch</Text>
      <Text onPress={() => void signOut()}>Sign out</Text>
    </>
  );
}

const press = (title: string) => act(async () => fireEvent.press(screen.getByText(title)));

test('one connection serves every branch, and nobody hears anything after the sign-out', async () => {
  const hub = fakeHub();
  await renderInApp(<StockWatch />, { hub, server: fakeServer({}, TWO_BRANCHES) });
  // The event without a branch is heard nowhere, since undefined equals neither selected id.
  const sell = () =>
    ['branch-1', 'branch-2', undefined].forEach((branchId) =>
      hub.notify({ type: 'stock.changed', branchId }),
    );

  expect(await screen.findByText('Live')).toBeVisible();
  sell();
  hub.notify({ type: 'invoice.posted', branchId: 'branch-1' });
  await press('Other branch');
  sell();
  expect(heard).toEqual(['branch-1', 'branch-2']);
  expect(hub.calls).toEqual(['open', 'start']);

  await press('Sign out');
  sell();
  expect(heard).toHaveLength(2);
  expect(hub.calls).toEqual(['open', 'start', 'stop']);
  expect(screen.getByText('Not live')).toBeVisible();
});

test('a connection that fails to open, or is lost for good, is tried every 30 seconds until the sign-out', async () => {
  jest.useFakeTimers();
  const hub = fakeHub();
  hub.isReachable = false;
  await renderInApp(<StockWatch />, { hub });
  const startsAfter = async (seconds: number) => {
    await act(() => jest.advanceTimersByTimeAsync(seconds * 1000));
    return hub.calls.filter((call) => call === 'start').length;
  };

  expect(await startsAfter(0)).toBe(1);
  // The first start fails at 0 s and its retry is due at 30 s, which makes two by 31 s. The next,
  // due at 60 s, falls within the following step, which ends at 61 s.
  expect(await startsAfter(31)).toBe(2);
  hub.isReachable = true;
  expect(await startsAfter(30)).toBe(3);
  expect(screen.getByText('Live')).toBeVisible();
  act(hub.close);
  expect(screen.getByText('Not live')).toBeVisible();
  // Coming up after failed starts is no return: only a connection that was up can count as lost.
  expect(heard).not.toContain('again');
  expect(await startsAfter(31)).toBe(4);
  expect(screen.getByText('Live')).toBeVisible();
  expect(heard.at(-1)).toBe('again');
  await press('Sign out');
  act(hub.close);
  expect(await startsAfter(60)).toBe(4);
});
