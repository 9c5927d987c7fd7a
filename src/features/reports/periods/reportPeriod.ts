import { startYearOf, yearRange } from '@/features/setup/years/financialYear';
import { addDays, dayParts, todayIst } from '@/format/dates';

/** The periods that every report offers. A year begins in April. */
export const ITEMS_SOLD_PERIODS = ['today', 'week', 'month', 'lastMonth', 'year', 'lastYear'] as const;
export type ReportPeriod = (typeof ITEMS_SOLD_PERIODS)[number];

/** The first and last day of a report, both included. */
export interface ReportRange {
  from: string;
  to: string;
}

/** The first and the last day of a period, no later than today. */
export function itemsSoldRange(period: ReportPeriod, today: string): ReportRange {
  const month = monthRange(monthOf(today));
  const year = startYearOf(today);
  switch (period) {
    case 'week': {
      const sinceMonday = ((dayParts(today)?.weekday ?? 0) + 6) % 7;
      return { from: addDays(today, -sinceMonday), to: today };
    }
    case 'month':
      return { from: month.from, to: today };
    case 'lastMonth':
      return monthRange(monthOf(addDays(month.from, -1)));
    case 'year':
      return { from: yearRange(year).from, to: today };
    case 'lastYear':
      return yearRange(year - 1);
    default:
      return { from: today, to: today };
  }
}

/** The month of a business date, "2025-03". */
export function monthOf(date: string): string {
  return date.slice(0, 'YYYY-MM'.length);
}

/** All days of a month such as "2025-03", also those still to come. */
export function monthRange(month: string): ReportRange {
  const from = `${month}-01`;
  // 31 days on it is the next month, whatever the length of this one.
  const next = monthOf(addDays(from, 31));
  return { from, to: addDays(`${next}-01`, -1) };
}

/** The latest months with the present one first, `count` of them. */
export function recentMonths(count: number, today = todayIst()): string[] {
  const months = [monthOf(today)];
  while (months.length < count) months.push(monthOf(addDays(`${months.at(-1)}-01`, -1)));
  return months;
}
