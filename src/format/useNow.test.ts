/*
 * Runs the hook on fake timers from a fixed start, so that its readings can be compared as exact
 * seconds.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useNow } from './useNow';

const START = Date.parse('2026-10-04T09:00:00Z');

beforeEach(() => jest.useFakeTimers({ now: START }));
afterEach(() => jest.useRealTimers());

// Undefined takes the default minute, which passes twice in 150 seconds; 0 and NaN start no timer.
it.each([
  { interval: undefined, shown: [0, 60, 120] },
  { interval: 0, shown: [0] },
  { interval: NaN, shown: [0] },
])(
  'shows the seconds $shown in two and a half minutes with an interval of $interval',
  ({ interval, shown }) => {
    // One entry per render, so a needless render would fail the test too.
    const seen: number[] = [];
    renderHook(() => seen.push((useNow(interval).getTime() - START) / 1000));
    for (let second = 0; second < 150; second++) act(() => jest.advanceTimersByTime(1000));
    expect(seen).toEqual(shown);
  },
);

it('reads the time at once when the interval changes', () => {
  const { result, rerender } = renderHook(({ interval }: { interval: number }) => useNow(interval), {
    initialProps: { interval: 60_000 },
  });
  // Half a minute is too short for the first interval to fire, so the new time can only come from
  // the change.
  act(() => jest.advanceTimersByTime(30_000));
  rerender({ interval: 1000 });
  expect(result.current.getTime()).toBe(START + 30_000);
});
