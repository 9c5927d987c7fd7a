import { barTable, dayBars, weekBars } from '@/features/reports/salesDays/salesBarsTexts';
import type { SalesSummaryDay } from '@/features/reports/salesDays/salesDay';
import { dayParts, formatDayLabel } from '@/format/dates';
import { formatInr } from '@/format/money';
import { MONTH_NAMES } from '@/i18n/monthNames';
import { getLanguage, t } from '@/i18n/translate';

import { completedDelta, mean, netOf, sum, type TrendPeriod } from './salesTrend';

const WEEKDAYS = {
  en: ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'],
  hi: ['रविवार', 'सोमवार', 'मंगलवार', 'बुधवार', 'गुरुवार', 'शुक्रवार', 'शनिवार'],
};

/** "Sat 15 Mar" */
export function shortDay(date: string): string {
  return formatDayLabel(date).replace(',', '');
}

/** "Saturday 15 March" */
export function longDay(date: string): string {
  const parts = dayParts(date);
  if (!parts) return '';
  const language = getLanguage();
  return `${WEEKDAYS[language][parts.weekday]} ${parts.day} ${Object.values(MONTH_NAMES[language])[parts.month]}`;
}

/** A period of the trend: its bars, and what they come to. Today, still growing, counts in the total alone. */
export function trendView(days: readonly SalesSummaryDay[], period: TrendPeriod) {
  const isWeekly = period === 90;
  const today = days.at(-1)?.date ?? '';
  const shown = isWeekly ? days : days.slice(-period);
  const words = {
    bills: (count: number) => t('home.summary.bills', { count }),
    today: t('home.trend.today'),
    thisWeek: t('home.trend.thisWeekSoFar'),
    dayTitle: shortDay,
    daySoFar: (day: string) => t('home.trend.soFar', { day }),
  };
  const bars = isWeekly
    ? weekBars(shown, today, words)
    : dayBars(shown, today, { ...words, byWeekday: period === 7 });
  const fullDays = days.slice(-period - 1, -1);
  const dailyAverage = mean(fullDays.map(netOf));
  const best = shown.reduce<SalesSummaryDay | null>(
    (highest, day) => (netOf(day) > (highest ? netOf(highest) : 0) ? day : highest),
    null,
  );
  return {
    bars,
    table: barTable(bars),
    total: sum(shown.map(netOf)),
    dailyAverage,
    fullDays: fullDays.length,
    bestDay: best && { date: best.date, amount: netOf(best) },
    /** The level of the chart's average line. */
    average: isWeekly ? mean(bars.slice(0, -1).map(({ value }) => value)) : dailyAverage,
    delta: isWeekly ? null : completedDelta(days, period),
    nonZero: bars.filter(({ value }) => value !== 0).length,
    latest: bars.at(-1)?.value ?? 0,
  };
}

export function trendSummary(view: ReturnType<typeof trendView>, period: TrendPeriod): string {
  const { bestDay } = view;
  const isWeekly = period === 90;
  const values = {
    scope: isWeekly ? t('home.trend.scopeWeeks') : t('home.trend.scopeDays', { period }),
    total: formatInr(view.total),
    average: formatInr(view.dailyAverage),
    latest: t(isWeekly ? 'home.trend.latestWeek' : 'home.trend.latestDay'),
    latestAmount: formatInr(view.latest),
  };
  if (!bestDay) return t('home.trend.summary', values);
  const best = { bestDay: longDay(bestDay.date), bestAmount: formatInr(bestDay.amount) };
  return t('home.trend.summaryBest', { ...values, ...best });
}
