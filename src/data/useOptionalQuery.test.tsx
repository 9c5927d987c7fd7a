/*
 * Drives `useOptionalQuery` on fake time, with a fake navigator and hub events that the tests send
 * themselves. `openPanel` mounts the hook and lets a first load settle, so the tests count calls
 * of `load` from there. They pin down when it loads: after the main data, at a limited pace on
 * events, and on a return once the data are old.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { ApiError } from '@/api/ApiError';
import { createSubscribers } from '@/live/NotificationsProvider';
import { NotificationsContext, type HubEvent } from '@/live/useNotifications';
import { fakeNavigation } from '@/testing/fakeNavigation';

import { useOptionalQuery } from './useOptionalQuery';

const SECOND = 1000;

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** A panel beside a screen's main data, which reloads when bills are posted. */
async function openPanel(isMainDataThere = true) {
  const { Screen, ...navigation } = fakeNavigation();
  const { subscribe, tell } = createSubscribers();
  const load = jest.fn(async () => ['Crocin']);
  const wrapper = ({ children }: { children: ReactNode }) => (
    <NotificationsContext value={{ connected: true, subscribe }}>
      <Screen>{children}</Screen>
    </NotificationsContext>
  );
  const panel = renderHook(
    ({ after }: { after: boolean }) =>
      useOptionalQuery(load, [], { after, reloadOn: ['invoice.posted', 'stock.changed'] }),
    { wrapper, initialProps: { after: isMainDataThere } },
  );
  // Runs due timers and lets promises settle inside `act`, so an answer is rendered before the
  // next check.
  const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  await pass(0);
  return {
    ...panel,
    ...navigation,
    load,
    pass,
    /** With a frame in which the screen comes into sight. */
    async comeBack() {
      await navigation.comeBack();
      // A frame takes about 16 ms, so 20 ms also covers a timer of zero set inside it.
      await pass(20);
    },
    hear: (type: string) => act(async () => tell({ type } as HubEvent)),
  };
}

it('waits for the main data', async () => {
  const { result, rerender, load, pass } = await openPanel(false);
  expect([result.current.status, load.mock.calls.length]).toEqual(['idle', 0]);
  rerender({ after: true });
  await pass(0);
  expect([result.current.status, load.mock.calls.length]).toEqual(['ready', 1]);
});

it.each([
  [404, 'unavailable', undefined],
  [500, 'error', ['Crocin']],
])('after an answer of %i it is %s', async (status, state, data) => {
  const { result, load } = await openPanel();
  // The first load has already given `['Crocin']`, so this rejection meets the reload: a 404 drops
  // those data, a 500 keeps them.
  load.mockRejectedValueOnce(new ApiError({ status }));
  await act(() => result.current.reload());
  expect(result.current).toMatchObject({ status: state, data });
});

it('reloads at most every half minute, however many bills are posted', async () => {
  const { load, pass, hear } = await openPanel();
  await pass(10 * SECOND);
  await hear('invoice.posted');
  await hear('invoice.posted');
  // Loaded at 0 s, events at 10 s: at 29 s nothing more has run, and at 30 s one load serves both
  // events.
  await pass(19 * SECOND);
  expect(load).toHaveBeenCalledTimes(1);
  await pass(SECOND);
  expect(load).toHaveBeenCalledTimes(2);
  await pass(60 * SECOND);
  await hear('stock.changed');
  expect(load).toHaveBeenCalledTimes(2);
});

it('reloads on a return only when it has grown old', async () => {
  const { load, pass, leave, comeBack } = await openPanel();
  await leave();
  await pass(299 * SECOND);
  await comeBack();
  expect(load).toHaveBeenCalledTimes(1);
  // The return at 299 s loaded nothing, so the age still counts from the first load and is about
  // 301 s at the next return.
  await leave();
  await pass(2 * SECOND);
  await comeBack();
  expect(load).toHaveBeenCalledTimes(2);
});

it('loads nothing behind another screen, and catches up when it comes back', async () => {
  const { load, pass, hear, leave, comeBack } = await openPanel();
  await hear('invoice.posted');
  await leave();
  await hear('invoice.posted');
  await pass(60 * SECOND);
  expect(load).toHaveBeenCalledTimes(1);
  await comeBack();
  // The events from before and during the absence end in one load, not two.
  await pass(60 * SECOND);
  expect(load).toHaveBeenCalledTimes(2);
});
