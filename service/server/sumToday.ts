import { todayIst } from '@/format/dates';

import type { Service } from './service';

/**
 * What the records of a branch, or of a whole pharmacy, come to today. Many devices ask for it, some after each bill, so
 * it is worked out anew only when a record has changed, or on another day.
 */
export function sumToday<Sum>(
  { now, untilChanged }: Service,
  { id }: { id: string },
  name: string,
  sumUp: (today: string) => Sum,
): Sum {
  const today = todayIst(now());
  return untilChanged(`${name} ${id} ${today}`, () => sumUp(today));
}
