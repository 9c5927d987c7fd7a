/** How far the server's clock is ahead of the device's, in milliseconds. */
let aheadMs = 0;

/** The time by the server's clock, in milliseconds since 1970: a cheap phone may be a day off, and sales are not. */
export const timeNow = () => Date.now() + aheadMs;

/**
 * Sets the clock by an answer's `Date`, which was written after the request was sent (`sentAt`, by the device) and
 * before now. It names whole seconds. A clock that agrees with it stays as it is.
 */
export function setClockBy(date: string | null, sentAt: number): void {
  const written = Date.parse(date ?? '');
  if (Number.isNaN(written)) return;
  aheadMs = Math.min(Math.max(aheadMs, written - Date.now()), written + 999 - sentAt);
}
