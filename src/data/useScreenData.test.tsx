/*
 * Drives `useScreenData` through renders, focus changes and wake-ups, and checks which answer ends
 * up on screen. Most tests start from `openReport`, which records every load instead of answering
 * it, so a test settles loads in whatever order it needs. The retry and branch tests build their
 * own loader, because they need fake timers or a session that changes. Expectations follow each
 * awaited answer, since a load that is still open leaves the hook in its waiting state.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { ApiError } from '@/api/ApiError';
import { AuthContext, type AuthValue } from '@/session/useAuth';
import { fakeNavigation } from '@/testing/fakeNavigation';
import { wakeUp } from '@/testing/wakeUp';

import { useScreenData } from './useScreenData';

/** A screen about one month; the test answers each load when it wants to. */
function openReport() {
  // Kept in the order the hook asked: `loads[0]` is the load on opening, and each later index
  // proves that one more was started.
  const loads: { month: string; answer: (bills: number) => Promise<void>; fail: () => Promise<void> }[] = [];
  const load = (month: string) =>
    new Promise<{ month: string; bills: number }>((resolve, reject) => {
      loads.push({
        month,
        // Wrapped in `act`, so that awaiting an answer also lets React apply the state it causes
        // before the next expectation reads it.
        answer: (bills) => act(async () => resolve({ month, bills })),
        fail: () => act(async () => reject(new Error('No answer'))),
      });
    });
  const { Screen, ...navigation } = fakeNavigation();
  const report = renderHook(({ month }: { month: string }) => useScreenData(() => load(month), [month]), {
    wrapper: Screen,
    initialProps: { month: 'May' },
  });
  return { ...report, ...navigation, loads };
}

it('shows the month that was chosen last, whichever answer comes first', async () => {
  const { result, rerender, loads } = openReport();
  expect(result.current).toMatchObject({ data: undefined, loading: true });
  await loads[0]?.answer(12);
  rerender({ month: 'June' });
  rerender({ month: 'July' });
  expect(result.current).toMatchObject({ data: { month: 'May' }, switching: true, loading: false });
  // July is the third load and is answered first; June's 9 bills arrive afterwards and must be
  // dropped.
  await loads[2]?.answer(7);
  await loads[1]?.answer(9);
  expect(result.current).toMatchObject({ data: { month: 'July', bills: 7 }, switching: false });
});

it('looks for news on every return, and draws nothing again when there are none', async () => {
  const { result, loads, leave, comeBack } = openReport();
  await loads[0]?.answer(12);
  const shown = result.current.data;
  await leave();
  await comeBack();
  expect(result.current).toMatchObject({ loading: false, refreshing: false, switching: false });
  await loads[1]?.answer(12);
  // `toBe` compares identity: the second answer is a new object with equal content, yet the first
  // one must stay.
  expect(result.current.data).toBe(shown);
});

it('looks for news when a phone wakes up, but only for the screen in front', async () => {
  const { result, loads, leave } = openReport();
  await loads[0]?.answer(12);
  await wakeUp();
  await loads[1]?.answer(14);
  expect(result.current.data?.bills).toBe(14);
  await leave();
  await wakeUp();
  // Two loads are the opening and the first wake-up; the wake-up behind another screen adds none.
  expect(loads).toHaveLength(2);
});

it('keeps what it shows when a refresh fails', async () => {
  const { result, loads } = openReport();
  await loads[0]?.answer(12);
  // `void` keeps the promise from `act`, which would otherwise wait for a load that is answered
  // only further down.
  act(() => void result.current.refresh());
  expect(result.current.refreshing).toBe(true);
  await loads[1]?.fail();
  await waitFor(() => expect(result.current.error?.message).toBe('No answer'));
  expect(result.current).toMatchObject({ data: { bills: 12 }, refreshing: false });
});

it("drops the figures of another month when those of the chosen one can't be loaded", async () => {
  const { result, rerender, loads } = openReport();
  await loads[0]?.answer(12);
  rerender({ month: 'June' });
  await loads[1]?.fail();
  // May's 12 bills would be wrong under June, so an error with no data is right here, unlike after
  // a failed refresh of the same month.
  expect(result.current).toMatchObject({ data: undefined, loading: false, switching: false });
  expect(result.current.error?.message).toBe('No answer');
});

it('comes by itself after a lost answer, but asks ever less often for what never gets one', async () => {
  jest.useFakeTimers();
  const load = jest.fn(() => Promise.reject<string>(new ApiError({ code: 'timeout' })));
  const { result } = renderHook(() => useScreenData(load), { wrapper: fakeNavigation().Screen });
  const pass = async (seconds: number) => {
    // Goes second by second, so that React can render and set the next timer in between.
    for (let second = 0; second < seconds; second++) await act(() => jest.advanceTimersByTimeAsync(1000));
  };
  await pass(2);
  expect(load).toHaveBeenCalledTimes(2);
  await pass(600);
  // A steady try every two seconds would make about 300 calls in this time.
  expect(load.mock.calls.length).toBeLessThan(20);
  load.mockResolvedValue('Sales');
  await pass(62);
  expect(result.current).toMatchObject({ data: 'Sales', error: null });
  jest.useRealTimers();
});

it('lets no older answer undo what has just been done, and asks again', async () => {
  const { result, loads } = openReport();
  await loads[0]?.answer(12);
  act(() => void result.current.reload());
  act(() => result.current.setData({ month: 'May', bills: 13 }));
  await loads[1]?.answer(12);
  // The reload began before 13 was set, so its 12 is out of date; a third load has to follow by
  // itself.
  expect(result.current.data?.bills).toBe(13);
  await loads[2]?.answer(14);
  expect(result.current.data?.bills).toBe(14);
});

it('never shows one branch what was loaded for another', async () => {
  const loads: ((sales: string) => void)[] = [];
  const load = () => new Promise<string>((resolve) => loads.push(resolve));
  const signedInAt = (branchId: string) =>
    ({ status: 'signedIn', user: { id: 'asha' }, branch: { branchId } }) as AuthValue;
  // The wrapper reads this variable at each render, so assigning it and rerendering switches the
  // branch while the inputs stay the same.
  let session = signedInAt('kothrud');
  const { result, rerender } = renderHook(() => useScreenData(load), {
    wrapper: ({ children }) => <AuthContext value={session}>{children}</AuthContext>,
  });
  await act(async () => loads[0]?.('Sales of Kothrud'));
  session = signedInAt('baner');
  rerender({});
  expect(result.current).toMatchObject({ data: undefined, loading: true });
  await act(async () => loads[1]?.('Sales of Baner'));
  expect(result.current.data).toBe('Sales of Baner');
});
