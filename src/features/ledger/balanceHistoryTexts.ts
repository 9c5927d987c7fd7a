import { shortDate } from '@/format/dates';

import type { StatementEntry } from './statement';

/** The balance at the end of each day on which something was booked, for a chart. */
export function balanceHistory(lines: readonly StatementEntry[]) {
  const days = new Map<string, number>();
  for (const { date, balance } of lines) days.set(date, balance);
  return [...days].map(([x, y]) => ({ x, y, label: shortDate(x) })).filter(({ label }) => label !== '');
}
