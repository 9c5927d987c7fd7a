import type { BrowserContext } from '@playwright/test';

/** Journeys take place on one Friday at half past twelve, so that the demo pharmacy is the same whenever they run. */
const SHIFT_MS = Date.parse('2027-01-01T12:30:00+05:30') - Date.now();

export const now = () => Date.now() + SHIFT_MS;

/** Sets the clock of every page that opens from now on. */
export async function setClock(context: BrowserContext): Promise<void> {
  await context.addInitScript((shiftMs) => {
    const { now: realNow } = Date;
    Date.now = () => realNow() + shiftMs;
    window.Date = new Proxy(Date, {
      construct(date, given) {
        return Reflect.construct(date, given.length > 0 ? given : [date.now()]) as Date;
      },
    });
  }, SHIFT_MS);
}
