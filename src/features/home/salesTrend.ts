import { zeroFillDays } from '@/charts/dates/zeroFillDays';
import { toFigure } from '@/charts/drawing/figures';
import { SALES_BACK, type SalesSummaryDay } from '@/features/reports/sales/salesDay';
import { barTable, dayBars, weekBars } from '@/features/reports/sales/salesTexts';
import { addDays, dayParts, formatDayLabel } from '@/format/dates';
import { formatInr } from '@/format/money';
import { MONTH_NAMES, WEEKDAY_NAMES } from '@/i18n/calendarNames';
import { getLanguage, type Translate } from '@/i18n/translate';

import type { TodaysSales } from './dashboardSummary';

export const PERIODS = [7, 30, 90] as const;
export type TrendPeriod = (typeof PERIODS)[number];

/** The number of days that the chart shows at first. */
export const USUAL_PERIOD: TrendPeriod = 7;

/**
 * The last 91 days, today with the live figures. `sales` belong to `date`; if that isn't today they change
 * nothing.
 */
export function liveDays(
  days: readonly SalesSummaryDay[],
  today: string,
  { date, sales }: { date: string; sales: TodaysSales },
): SalesSummaryDay[] {
  const { invoices, sales: gross, refunds, netSales } = sales;
  return zeroFillDays(days, addDays(today, -SALES_BACK), today).map((day) =>
    day.date === date ? { date, invoices, sales: gross, refunds, netSales } : day,
  );
}

/** Whether nothing was sold or returned on any of these days. */
export function isQuietTrend(days: readonly SalesSummaryDay[]): boolean {
  return days.every(({ invoices, sales, refunds, netSales }) =>
    [invoices, sales, refunds, netSales].every((figure) => toFigure(figure) === 0),
  );
}

/** How the last full days compare with as many before them, as a fraction; null when there is nothing to compare. */
function completedDelta(days: readonly SalesSummaryDay[], count: number): number | null {
  if (days.length < 2 * count + 1) return null;
  const recent = sum(days.slice(-count - 1, -1).map(netOf));
  const earlier = sum(days.slice(-2 * count - 1, -count - 1).map(netOf));
  return earlier > 0 ? recent / earlier - 1 : null;
}

/** Whether a period is drawn by weeks, as a quarter is. */
export function isWeekly(period: TrendPeriod): boolean {
  return period === 90;
}

function shownDays(days: readonly SalesSummaryDay[], period: TrendPeriod): readonly SalesSummaryDay[] {
  return isWeekly(period) ? days : days.slice(-period);
}

/** What a period comes to. Today, still growing, has no part in the average and the comparison. */
function trendFigures(days: readonly SalesSummaryDay[], period: TrendPeriod) {
  const shown = shownDays(days, period);
  const fullDays = days.slice(-period - 1, -1);
  const best = shown.reduce<SalesSummaryDay | null>(
    (highest, day) => (netOf(day) > (highest ? netOf(highest) : 0) ? day : highest),
    null,
  );
  return {
    total: sum(shown.map(netOf)),
    dailyAverage: mean(fullDays.map(netOf)),
    fullDays: fullDays.length,
    bestDay: best && { date: best.date, amount: netOf(best) },
    delta: isWeekly(period) ? null : completedDelta(days, period),
  };
}

/** The level of the chart's average line: the week that isn't over yet has no part in it either. */
function averageOfBars(
  bars: readonly { value: number }[],
  period: TrendPeriod,
  dailyAverage: number,
): number {
  return isWeekly(period) ? mean(bars.slice(0, -1).map(({ value }) => value)) : dailyAverage;
}

/**
 * The net sales with which today is compared: yesterday's, and the average of the seven days
 * before today. Null while the branch has fewer days.
 */
export function referenceFigures(days: readonly SalesSummaryDay[]) {
  if (days.length < 8) return null;
  const week = days.slice(-8, -1).map(netOf);
  return { yesterday: week.at(-1) ?? 0, average: mean(week) };
}

/** The bars of a period and their total. */
export function trendView(t: Translate, days: readonly SalesSummaryDay[], period: TrendPeriod) {
  const today = days.at(-1)?.date ?? '';
  const shown = shownDays(days, period);
  const words = {
    bills: (count: number) => t('home.summary.bills', { count }),
    today: t('home.trend.today'),
    thisWeek: t('home.trend.thisWeekSoFar'),
    dayTitle: shortDay,
    daySoFar: (day: string) => t('home.trend.soFar', { day }),
  };
  const bars = isWeekly(period)
    ? weekBars(shown, today, words)
    : dayBars(shown, today, { ...words, byWeekday: period === 7 });
  const figures = trendFigures(days, period);
  const { bestDay } = figures;
  return {
    ...figures,
    bestDayText: bestDay ? `${shortDay(bestDay.date)} · ${formatInr(bestDay.amount)}` : '—',
    bars,
    table: barTable(bars),
    average: averageOfBars(bars, period, figures.dailyAverage),
    nonZero: bars.filter(({ value }) => value !== 0).length,
    latest: bars.at(-1)?.value ?? 0,
  };
}

export function trendSummary(t: Translate, view: ReturnType<typeof trendView>, period: TrendPeriod): string {
  const { bestDay } = view;
  const values = {
    scope: isWeekly(period) ? t('home.trend.scopeWeeks') : t('home.trend.scopeDays', { period }),
    total: formatInr(view.total),
    average: formatInr(view.dailyAverage),
    latest: t(isWeekly(period) ? 'home.trend.latestWeek' : 'home.trend.latestDay'),
    latestAmount: formatInr(view.latest),
  };
  if (!bestDay) return t('home.trend.summary', values);
  const best = { bestDay: longDay(bestDay.date), bestAmount: formatInr(bestDay.amount) };
  return t('home.trend.summaryBest', { ...values, ...best });
}

/** "Sat 15 Mar" */
function shortDay(date: string): string {
  return formatDayLabel(date).replace(',', '');
}

/** A day in full, without its year: "Saturday 15 March". */
export function longDay(date: string): string {
  const parts = dayParts(date);
  if (!parts) return '';
  const language = getLanguage();
  return `${WEEKDAY_NAMES[language][parts.weekday]} ${parts.day} ${Object.values(MONTH_NAMES[language])[parts.month]}`;
}

function netOf({ netSales }: SalesSummaryDay): number {
  return toFigure(netSales);
}

function sum(figures: readonly number[]): number {
  return figures.reduce((total, figure) => total + figure, 0);
}

function mean(figures: readonly number[]): number {
  return figures.length > 0 ? sum(figures) / figures.length : 0;
}
