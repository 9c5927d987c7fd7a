import type { ChartTableRow } from '@/charts/ChartDataTable';
import { toFigure } from '@/charts/drawing/figures';
import type { ChoiceOption } from '@/components/fields/choiceOption';
import { unitWord } from '@/features/catalog/products/unitTexts';
import type { SalesSummaryDay } from '@/features/reports/sales/salesDay';
import { addDays, formatBusinessDate, formatDayLabel } from '@/format/dates';
import { formatInr, formatPercent, formatQuantity } from '@/format/money';
import { t } from '@/i18n/translate';

import {
  historyOf,
  HORIZONS,
  isMade,
  SHOWN_HISTORY_DAYS,
  type Backtest,
  type ForecastDay,
  type ForecastHistory,
  type Horizon,
  type ProductDemandForecast,
  type SalesForecast,
} from './forecast';

/** How far a forecast can look ahead. */
export function horizonOptions(): ChoiceOption<Horizon>[] {
  return HORIZONS.map((value) => ({ value, label: t('insights.data.daysChip', { count: value }) }));
}

/** Methods that are called after their inventors in every language. */
const PROPER_NAMES: Partial<Record<string, string>> = {
  holt_winters: 'Holt-Winters',
  croston_sba: 'Croston (SBA)',
};

const NAMED = ['seasonal_naive', 'moving_average_7', 'moving_average_28'] as const;

/** A method that we don't know yet is shown by its code. */
export function methodName(method: string | null | undefined): string {
  const named = NAMED.find((code) => code === method);
  return named ? t(`insights.data.methods.${named}`) : (PROPER_NAMES[method ?? ''] ?? method ?? '');
}

/** "13%"; null when the method couldn't be tested. */
export function typicalError(tested: Partial<Backtest> | null | undefined): string | null {
  const percent = tested?.wapePercent ?? NaN;
  return Number.isFinite(Number(percent)) ? formatPercent(Math.round(Number(percent))) : null;
}

/** "7-day average, typical error 13%" */
export function methodLine(method: string | null | undefined, tested?: Partial<Backtest> | null): string {
  const name = methodName(method);
  const error = typicalError(tested);
  return error === null ? name : t('insights.data.methodLine', { name, error });
}

export function rangeText(
  { low, high }: { low: number; high: number },
  format: (end: number) => string = formatInr,
): string {
  return `${format(low)} – ${format(high)}`;
}

/** "12.5 tablets" */
export function unitsText(value: number | null | undefined, baseUnit: string | null | undefined): string {
  const units = Math.round(toFigure(value) * 10) / 10;
  return `${formatQuantity(units)} ${unitWord(baseUnit, units !== 1)}`;
}

/** Says up to when the sales behind a forecast reach, where that isn't up to now. */
export function staleText(stale: boolean | undefined, through: string | null | undefined): string | null {
  return stale && through ? t('insights.data.stale', { date: formatBusinessDate(through) }) : null;
}

/** Why no forecast could be made. */
export function insufficientText(history: ForecastHistory = historyOf([])): string {
  const { requiredDays, requiredSaleDays, days } = history;
  return t('insights.data.insufficient', { required: requiredDays, saleDays: requiredSaleDays, has: days });
}

/** "About 140 tablets in 14 days" */
export function demandLine(product: ProductDemandForecast, days: number): string {
  if (!isMade(product)) return t('insights.data.notEnoughHistory');
  const units = unitsText(product.total.value, product.baseUnit);
  return t('insights.data.demandLine', { units, days });
}

/** The forecast of a branch behind its real sales, which end on the day before; null without them. */
export function salesChart(forecast: SalesForecast, sold: readonly SalesSummaryDay[] | null) {
  const { total, method, backtest } = forecast;
  const expected = (forecast.points ?? []).map(pointOf);
  const start = expected[0]?.x;
  const netSales = new Map(sold?.map((day) => [day.date, day.netSales]));
  const actual = (start && sold ? Array.from({ length: SHOWN_HISTORY_DAYS }, (_, day) => day) : []).map(
    (day) => {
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

/** What is expected to sell of a product each day. */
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
  return points.map(({ label, y, x, ...range }) => ({
    key: `f-${x}`,
    label,
    value: format(y),
    caption: t('insights.data.forecastLikely', { range: rangeText(range, format) }),
  }));
}
