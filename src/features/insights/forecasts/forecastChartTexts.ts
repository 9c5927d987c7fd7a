/*
 * Turns forecasts into what a chart card needs: points, table rows and a spoken summary. Both
 * builders map the expected days in the same way, and the one for sales puts the real days in
 * front of them.
 */
import type { ChartTableRow } from '@/charts/ChartDataTable';
import { toFigure } from '@/charts/drawing/figures';
import type { SalesSummaryDay } from '@/features/reports/sales/salesDay';
import { addDays, formatDayLabel } from '@/format/dates';
import { formatInr } from '@/format/money';
import { t } from '@/i18n/translate';

import {
  SHOWN_HISTORY_DAYS,
  type ForecastDay,
  type ProductDemandForecast,
  type SalesForecast,
} from './forecast';
import { methodLine, rangeText, unitsText } from './forecastTexts';

/** The chart of a branch's forecast behind its real sales, which end yesterday; null without these. */
export function salesChart(forecast: SalesForecast, sold: readonly SalesSummaryDay[] | null) {
  const { total, method, backtest } = forecast;
  const expected = (forecast.points ?? []).map(pointOf);
  // Undefined when there are no points; the real days are counted back from this date, so they are
  // then left out as well.
  const start = expected[0]?.x;
  const netSales = new Map(sold?.map((day) => [day.date, day.netSales]));
  const actual = (start && sold ? Array.from({ length: SHOWN_HISTORY_DAYS }, (_, day) => day) : []).map(
    (day) => {
      // With 28 days shown, slot 0 lies 28 days before the forecast's first day and slot 27 one
      // day before it. Each slot is filled even if its date is missing from the sales, so the days
      // stay evenly spaced.
      const x = addDays(start, day - SHOWN_HISTORY_DAYS);
      return { x, y: toFigure(netSales.get(x)), label: formatDayLabel(x) };
    },
  );

  const summary =
    total &&
    t('insights.data.salesSummary', {
      count: forecast.days,
      value: formatInr(total.value),
      range: rangeText(total),
      method: methodLine(method, backtest),
    });
  const after = actual.length > 0 ? t('insights.data.afterActual', { days: actual.length }) : '';
  // The index of the first expected point equals the number of real ones: 28 with history, 0
  // without. The table lists the forecast first and then the real days, newest first.
  return {
    points: [...actual, ...expected],
    dashedFrom: actual.length,
    table: [
      ...expectedRows(expected, formatInr),
      ...actual.toReversed().map(({ x, y, label }) => ({
        key: `a-${x}`,
        label,
        value: formatInr(y),
        caption: t('insights.data.actual'),
      })),
    ],
    summary: summary ? summary + after : '',
  };
}

/** The chart of what is expected to sell of a product each day. */
export function demandChart({ name, baseUnit, total, method, backtest, ...forecast }: ProductDemandForecast) {
  const points = (forecast.points ?? []).map(pointOf);
  const units = (quantity: number) => unitsText(quantity, baseUnit);
  const summary =
    total &&
    t('insights.data.demandSummary', {
      name,
      total: units(total.value),
      days: points.length,
      range: rangeText(total, units),
      method: methodLine(method, backtest),
    });
  // Without a total there is no summary, and the empty string keeps the type a plain string.
  return { points, table: expectedRows(points, units), summary: summary ?? '' };
}

function pointOf({ date, value, low, high }: ForecastDay) {
  return {
    x: date,
    y: toFigure(value),
    low: toFigure(low),
    high: toFigure(high),
    label: formatDayLabel(date),
  };
}

function expectedRows(
  points: readonly ReturnType<typeof pointOf>[],
  format: (figure: number) => string,
): ChartTableRow[] {
  // Taking out label, y and x leaves low and high for rangeText. The prefix keeps these keys apart
  // from those of the real days in the same table.
  return points.map(({ label, y, x, ...range }) => ({
    key: `f-${x}`,
    label,
    value: format(y),
    caption: t('insights.data.forecastLikely', { range: rangeText(range, format) }),
  }));
}
