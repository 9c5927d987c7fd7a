/*
 * Turns the daily series into bars with their texts, and the bars into a total, an average and a
 * best. Short periods give a bar per day and the longest gives one per week. The highlight mark
 * links the two steps: it is set on the bar that ends today, and the figures read it as "not
 * complete yet".
 */
import type { BarDatum } from '@/charts/bars/bar';
import { bucketWeeks } from '@/charts/dates/bucketWeeks';
import { formatDayLabel, formatWeekLabel } from '@/format/dates';

import { TODAY, type SampleDay } from './sampleSales';

export type Period = '7' | '30' | '90';

interface SalesBar extends BarDatum {
  title: string;
  value: number;
  caption: string;
}

/**
 * 13 weeks of 7 days are the 91 days of the series, so the period called 90 shows one day more
 * than its name.
 */
const WEEKS = 13;
const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

/** The last days one by one, or the whole series by weeks; the last bar is still growing. */
export function salesBars(days: readonly SampleDay[], period: Period): SalesBar[] {
  if (period === '90') return weekBars(days);
  // Takes the tail, so the days have to come oldest first with today at the end.
  return days.slice(-Number(period)).map(({ date, weekday, netSales, invoices }) => {
    const isToday = date === TODAY;
    // Weekdays tell seven bars apart, but would repeat over 30, which therefore show the date.
    const label = period === '7' ? WEEKDAYS[weekday] : dayAndMonth(date);
    return {
      key: date,
      label: isToday ? 'Today' : (label ?? ''),
      title: formatDayLabel(date).replace(',', ''),
      value: netSales,
      caption: `${invoices} bills${isToday ? ' (so far)' : ''}`,
      highlight: isToday,
    };
  });
}

function weekBars(days: readonly SampleDay[]): SalesBar[] {
  return bucketWeeks(days, TODAY, WEEKS).map(({ key, start, end, netSales, invoices }) => {
    // The newest week runs from 7 to 13 October and counts as still growing because its last day
    // does.
    const isThisWeek = end === TODAY;
    return {
      key,
      label: dayAndMonth(start),
      title: isThisWeek ? 'This week (so far)' : formatWeekLabel(start),
      value: netSales,
      caption: `${invoices} bills`,
      highlight: isThisWeek,
    };
  });
}

/** "7 Oct" */
function dayAndMonth(date: string): string {
  // Takes what follows the comma in a label such as "Wed, 7 Oct"; a label without a comma gives an
  // empty text.
  return formatDayLabel(date).split(', ')[1] ?? '';
}

/** The total of all bars; average and best of those that are complete. */
export function salesFigures(bars: readonly SalesBar[]) {
  const sum = (some: readonly SalesBar[]) => some.reduce((total, { value }) => total + value, 0);
  // A bar highlighted for some other reason would drop out of the average and the best as well.
  const complete = bars.filter(({ highlight }) => !highlight);
  // Of equal bars the earlier one stays best; with no complete bar the result is undefined.
  const best = complete.reduce<SalesBar | undefined>(
    (highest, bar) => (highest && highest.value >= bar.value ? highest : bar),
    undefined,
  );
  // The divisor is at least 1, so without complete bars the average is 0 and not NaN.
  return { total: sum(bars), average: sum(complete) / Math.max(1, complete.length), best };
}
