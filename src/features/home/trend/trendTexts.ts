/*
 * Turns the days of the sales trend into bars, figures and a spoken summary. `trendView` does the
 * work for a period, and `trendSummary` puts its result into a sentence. Texts are made in the
 * language set at the time of the call, so a view that is kept must be built again after the
 * language changes.
 */
import type { SalesSummaryDay } from '@/features/reports/sales/salesDay';
import { barTable, dayBars, weekBars } from '@/features/reports/sales/salesTexts';
import { dayParts, formatDayLabel } from '@/format/dates';
import { formatInr } from '@/format/money';
import { MONTH_NAMES, WEEKDAY_NAMES } from '@/i18n/calendarNames';
import { getLanguage, t } from '@/i18n/translate';

import { averageOfBars, isWeekly, shownDays, trendFigures, type TrendPeriod } from './salesTrend';

/** "Sat 15 Mar" */
export function shortDay(date: string): string {
  // Takes out the first comma only, so "Sat, 15 Mar" becomes "Sat 15 Mar".
  return formatDayLabel(date).replace(',', '');
}

/** "Saturday 15 March" */
export function longDay(date: string): string {
  const parts = dayParts(date);
  // A date that can't be read gives an empty text instead of a broken one.
  if (!parts) return '';
  const language = getLanguage();
  // The month serves as a position counted from 0, so the names have to stand in calendar order in
  // their table.
  return `${WEEKDAY_NAMES[language][parts.weekday]} ${parts.day} ${Object.values(MONTH_NAMES[language])[parts.month]}`;
}

/** A period of the trend: its bars, and what they come to. */
export function trendView(days: readonly SalesSummaryDay[], period: TrendPeriod) {
  // The last entry is taken for today, so `days` must be in order and end with it.
  const today = days.at(-1)?.date ?? '';
  const shown = shownDays(days, period);
  const words = {
    bills: (count: number) => t('home.summary.bills', { count }),
    today: t('home.trend.today'),
    thisWeek: t('home.trend.thisWeekSoFar'),
    dayTitle: shortDay,
    daySoFar: (day: string) => t('home.trend.soFar', { day }),
  };
  // Only the week labels its bars by weekday; over 30 days the same names would come up several
  // times.
  const bars = isWeekly(period)
    ? weekBars(shown, today, words)
    : dayBars(shown, today, { ...words, byWeekday: period === 7 });
  // Gets all the days, not `shown`: that is already cut for the chart and may lack the earlier
  // days needed for a comparison.
  const figures = trendFigures(days, period);
  return {
    ...figures,
    bars,
    table: barTable(bars),
    average: averageOfBars(bars, period, figures.dailyAverage),
    nonZero: bars.filter(({ value }) => value !== 0).length,
    latest: bars.at(-1)?.value ?? 0,
  };
}

/**
 * `period` has to be the one that `view` was built for, since the words for days or weeks follow
 * it while the amounts come from the view.
 */
export function trendSummary(view: ReturnType<typeof trendView>, period: TrendPeriod): string {
  const { bestDay } = view;
  // The average spoken is the daily one even when the bars are weeks, unlike `view.average`, which
  // sets the level of the chart's line.
  const values = {
    scope: isWeekly(period) ? t('home.trend.scopeWeeks') : t('home.trend.scopeDays', { period }),
    total: formatInr(view.total),
    average: formatInr(view.dailyAverage),
    latest: t(isWeekly(period) ? 'home.trend.latestWeek' : 'home.trend.latestDay'),
    latestAmount: formatInr(view.latest),
  };
  // Without a best day a separate text is used, so no sentence is left with a gap.
  if (!bestDay) return t('home.trend.summary', values);
  const best = { bestDay: longDay(bestDay.date), bestAmount: formatInr(bestDay.amount) };
  return t('home.trend.summaryBest', { ...values, ...best });
}
