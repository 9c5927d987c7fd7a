/*
 * Gathers the figures, bars and table of one sales period, and words them as a sentence. The
 * period's range decides the dates and whether the bars stand for days or weeks. Totals are added
 * up from the days and not from the bars, but both start from the same filled list. The words come
 * from the shared `t`, so callers pass no translator.
 */
import { zeroFillDays } from '@/charts/dates/zeroFillDays';
import { toFigure } from '@/charts/drawing/figures';
import { formatDayLabel } from '@/format/dates';
import { formatInr } from '@/format/money';
import { t } from '@/i18n/translate';

import { periodRange, type SalesPeriod } from './salesPeriodTexts';
import { barTable, dayBars, weekBars, type SalesBar } from '../salesDays/salesBarsTexts';
import type { SalesSummaryDay } from '../salesDays/salesDay';

export type SalesReportView = ReturnType<typeof salesView>;

/** "12 bills" */
export function billCount(count: number): string {
  return t('reports.sales.bills', { count });
}

/** What the branch sold in a period, cut out of the days that are loaded. */
export function salesView(days: readonly SalesSummaryDay[], period: SalesPeriod, today: string) {
  const range = periodRange(period, today);
  // Entries outside the range are dropped here, so callers can pass all the loaded days whatever
  // the period.
  const shown = zeroFillDays(days, range.from, range.to);
  const words = {
    bills: billCount,
    today: t('reports.sales.today'),
    thisWeek: t('reports.sales.thisWeekSoFar'),
    dayTitle: formatDayLabel,
    daySoFar: (day: string) => t('reports.sales.daySoFar', { day }),
  };
  // Weekday labels are unique only within seven days, so the longer daily charts are labelled by
  // date.
  const bars = range.weekly
    ? weekBars(shown, today, words)
    : dayBars(shown, today, { ...words, byWeekday: period === '7d' });
  const sumOf = (figure: 'netSales' | 'sales' | 'refunds' | 'invoices') =>
    shown.reduce((sum, day) => sum + toFigure(day[figure]), 0);
  const [netSales, invoices] = [sumOf('netSales'), sumOf('invoices')];
  // A refund can make a day negative. Such a bar counts in `nonZero` but can't become `best`,
  // which starts from 0.
  return {
    range,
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

/** A view in one or two sentences, for reading aloud. */
export function salesSummary({ range, netSales, invoices, best }: SalesReportView): string {
  const scope = range.scope.replace(/^Last /, 'last ');
  const total = formatInr(netSales);
  const said = t('reports.sales.spoken', { scope, total, bills: billCount(invoices) });
  // With no bar above zero, the sentence about the best day or week is left out.
  if (!best) return said;
  const bestOf = range.weekly ? 'reports.sales.spokenBestWeek' : 'reports.sales.spokenBestDay';
  return `${said} ${t(bestOf, { title: best.title, amount: formatInr(best.value) })}`;
}
