import { dayNumber, dayText, formatWeekLabel } from '@/format/dates';

import { NO_SALES, type DayFigures } from './zeroFillDays';

export interface WeekBucket extends DayFigures {
  key: string;
  /** The first day of the week. */
  start: string;
  end: string;
  label: string;
  /** The sum of each other figure that the days have. */
  [figure: string]: number | string;
}

/** Adds days up into weeks, the oldest first. The last week ends on the given day, whatever its weekday. */
export function bucketWeeks<Day extends { date: string }>(
  days: readonly Day[] | null | undefined,
  lastDate: string,
  weeks = 13,
): WeekBucket[] {
  const last = dayNumber(lastDate);
  if (last === null || !(weeks >= 1)) return [];

  const count = Math.floor(weeks);
  return Array.from({ length: count }, (_, index) => {
    const lastOfWeek = last - 7 * (count - 1 - index);
    const start = dayText(lastOfWeek - 6);
    const end = dayText(lastOfWeek);
    const ownDays = (days ?? []).filter(
      ({ date }) => dayNumber(date) !== null && date >= start && date <= end,
    );
    return { ...NO_SALES, ...sumFigures(ownDays), key: start, start, end, label: formatWeekLabel(start) };
  });
}

function sumFigures(days: readonly object[]): Record<string, number> {
  const sums: Record<string, number> = {};
  for (const day of days) {
    for (const [name, value] of Object.entries(day)) {
      if (Number.isFinite(value)) sums[name] = (sums[name] ?? 0) + value;
    }
  }
  return sums;
}
