import { todayIst } from '@/format/dates';

import type { Service } from './service';
import type { Branch } from '../setup/branch';

/**
 * What the records of a branch come to today. Every screen that shows it asks after each bill, so it is worked out anew
 * only when a record has changed, or on another day.
 */
export function sumToday<Sum>(
  { now, untilChanged }: Service,
  { id }: Branch,
  name: string,
  sumUp: (today: string) => Sum,
): Sum {
  const today = todayIst(now());
  return untilChanged(`${name} ${id} ${today}`, () => sumUp(today));
}
