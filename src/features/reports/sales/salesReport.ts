/*
 * Builds what the sales report shows for one period out of daily figures that are already loaded.
 * `salesView` asks `periodRange` for the dates, cuts and fills the days, and derives the bars,
 * table and totals from that one list, so they agree with each other. `salesSummary` then words
 * the finished view. Nothing here fetches or keeps state; the translator and today's date are
 * passed in.
 */
import { zeroFillDays } from '@/charts/dates/zeroFillDays';
import { toFigure } from '@/charts/drawing/figures';
import { addDays, formatDayLabel } from '@/format/dates';
import { formatInr } from '@/format/money';
import type { Translate } from '@/i18n/translate';

import { SALES_BACK, type SalesSummaryDay } from './salesDay';
import { barTable, dayBars, weekBars, type SalesBar } from './salesTexts';
import { monthLabel } from '../periods/periodTexts';
import { monthOf, monthRange, type ReportRange } from '../periods/reportPeriod';

/** The periods of the sales report. All of them lie within the days that are loaded. */
export const SALES_PERIODS = ['7d', '30d', '90d', 'month', 'lastMonth'] as const;
export type SalesPeriod = (typeof SALES_PERIODS)[number];
export const USUAL_SALES_PERIOD: SalesPeriod = '7d';

/** A longer period than a month is drawn by weeks. */
const MOST_DAY_BARS = 31;

/**
 * Both dates of the range are inclusive.
 */
interface SalesPeriodRange extends ReportRange {
  /** Whether the period ends today, so that its figures still grow. */
  partial: boolean;
  /** "Last 7 days" */
  scope: string;
}

export function periodRange(t: Translate, period: SalesPeriod, today: string): SalesPeriodRange {
  const toToday = { to: today, partial: true };
  const month = monthRange(monthOf(today));
  switch (period) {
    case '30d':
      return { ...toToday, from: addDays(today, -29), scope: t('reports.sales.scope.last30') };
    case '90d':
      // 90 days back plus today makes 91 dates, which is 13 weeks of seven.
      return { ...toToday, from: addDays(today, -SALES_BACK), scope: t('reports.sales.scope.last90') };
    case 'month': {
      const scope = t('reports.sales.scope.monthSoFar', { month: monthLabel(today) });
      return { ...toToday, from: month.from, scope };
    }
    case 'lastMonth': {
      // The day before the first of this month always lies in the month before. On 2024-03-31 that
      // is 2024-02-29, whereas going 30 days back from today would still land in March.
      const last = monthRange(monthOf(addDays(month.from, -1)));
      return { ...last, partial: false, scope: monthLabel(last.from) };
    }
    // Stands for '7d': six days back plus today. A period added to the list without its own case
    // would get this range as well.
    default:
      return { ...toToday, from: addDays(today, -6), scope: t('reports.sales.scope.last7') };
  }
}

/**
 * Derived from what `salesView` returns, so a field added or renamed there changes this type too.
 */
export type SalesReportView = ReturnType<typeof salesView>;

/** A number of bills: "12 bills". */
export function billCount(t: Translate, count: number): string {
  return t('reports.sales.bills', { count });
}

/** The sales of a period, cut out of the days that are loaded. */
export function salesView(
  t: Translate,
  days: readonly SalesSummaryDay[],
  period: SalesPeriod,
  today: string,
) {
  const range = periodRange(t, period, today);
  // Days without sales get an entry too, so the number of entries is the length of the period, on
  // which the choice between days and weeks below relies.
  const shown = zeroFillDays(days, range.from, range.to);
  const words = {
    bills: (count: number) => billCount(t, count),
    today: t('reports.sales.today'),
    thisWeek: t('reports.sales.thisWeekSoFar'),
    dayTitle: formatDayLabel,
    daySoFar: (day: string) => t('reports.sales.daySoFar', { day }),
  };
  // Even a full month of 31 days stays with daily bars; of the periods offered, only '90d' with
  // its 91 days goes over.
  const weekly = shown.length > MOST_DAY_BARS;
  const bars = weekly
    ? weekBars(shown, today, words)
    : dayBars(shown, today, { ...words, byWeekday: period === '7d' });
  const sumOf = (figure: 'netSales' | 'sales' | 'refunds' | 'invoices') =>
    shown.reduce((sum, day) => sum + toFigure(day[figure]), 0);
  const [netSales, invoices] = [sumOf('netSales'), sumOf('invoices')];
  // The average is null without bills, which avoids a division by zero. The best bar has to beat 0
  // and then the best so far, so a tie keeps the earlier bar, and a period without a positive bar
  // has none.
  return {
    range,
    weekly,
    netSales,
    sales: sumOf('sales'),
    refunds: sumOf('refunds'),
    invoices,
    average: invoices > 0 ? netSales / invoices : null,
    bars,
    table: barTable(bars),
    best: bars.reduce<SalesBar | null>((best, bar) => (bar.value > (best?.value ?? 0) ? bar : best), null),
    nonZero: bars.filter(({ value }) => value !== 0).length,
  };
}

/** The sales of a period in one or two sentences, for reading aloud. */
export function salesSummary(
  t: Translate,
  { range, weekly, netSales, invoices, best }: SalesReportView,
): string {
  // The scope stands in mid-sentence here, so "Last 7 days" becomes "last 7 days"; a scope such as
  // "Mar 2025 so far" stays as it is.
  const scope = range.scope.replace(/^Last /, 'last ');
  const total = formatInr(netSales);
  const said = t('reports.sales.spoken', { scope, total, bills: billCount(t, invoices) });
  if (!best) return said;
  const bestOf = weekly ? 'reports.sales.spokenBestWeek' : 'reports.sales.spokenBestDay';
  return `${said} ${t(bestOf, { title: best.title, amount: formatInr(best.value) })}`;
}
