/*
 * Checks how `setClockBy` shifts `timeNow`. The steps share one offset and build on each other, so
 * their order matters.
 */
import { setClockBy, timeNow } from './clock';

const NOON = Date.parse('2026-10-04T12:00:00Z');
const DAY = 86_400_000;

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

it('shows the server’s time on a device whose clock is wrong, and leaves a right one alone', () => {
  const answer = (device: number, server: number, tookMs = 0) => {
    jest.setSystemTime(device);
    setClockBy(new Date(server).toUTCString(), device - tookMs);
    return timeNow();
  };
  expect(answer(NOON + 400, NOON)).toBe(NOON + 400);
  expect(answer(NOON + 9_000, NOON + 2_000, 8_000)).toBe(NOON + 9_000);
  expect(Math.abs(answer(NOON - DAY, NOON) - NOON)).toBeLessThan(1500);
  // The offset becomes 999 + 300 ms minus a day, so `timeNow` gives NOON + 1299, just inside the
  // bound of 1500.
  expect(Math.abs(answer(NOON + DAY, NOON, 300) - NOON)).toBeLessThan(1500);
  setClockBy(null, 0);
  expect(Math.abs(timeNow() - NOON)).toBeLessThan(1500);
  // Somebody has put the device right.
  expect(Math.abs(answer(NOON, NOON) - NOON)).toBeLessThan(1500);
});
