import { toFigure } from '@/charts/drawing/figures';
import type { ChoiceOption } from '@/components/fields/choiceOption';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { formatBusinessDate } from '@/format/dates';
import { formatInr, formatPercent, formatQuantity } from '@/format/money';
import { t } from '@/i18n/translate';

import {
  HORIZONS,
  isMade,
  type Backtest,
  type ForecastHistory,
  type Horizon,
  type ProductDemandForecast,
} from './forecast';

/** The options for how far a forecast looks ahead. */
export function horizonOptions(): ChoiceOption<Horizon>[] {
  return HORIZONS.map((value) => ({ value, label: t('insights.data.daysChip', { count: value }) }));
}

/** Methods that are called after their inventors in every language. */
const PROPER_NAMES: Partial<Record<string, string>> = {
  holt_winters: 'Holt-Winters',
  croston_sba: 'Croston (SBA)',
};

const NAMED = ['seasonal_naive', 'moving_average_7', 'moving_average_28'] as const;

/** The name of a forecast method; one that we don't know yet is shown by its code. */
export function methodName(method: string | null | undefined): string {
  const named = NAMED.find((code) => code === method);
  return named ? t(`insights.data.methods.${named}`) : (PROPER_NAMES[method ?? ''] ?? method ?? '');
}

/** The typical error of a method, "13%"; null when it couldn't be tested. */
export function typicalError(tested: Partial<Backtest> | null | undefined): string | null {
  const percent = tested?.wapePercent ?? NaN;
  return Number.isFinite(Number(percent)) ? formatPercent(Math.round(Number(percent))) : null;
}

/** The method with its typical error: "7-day average, typical error 13%". */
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

/** A forecast quantity with its unit, to one decimal: "12.5 tablets". */
export function unitsText(value: number | null | undefined, baseUnit: string | null | undefined): string {
  const units = Math.round(toFigure(value) * 10) / 10;
  return `${formatQuantity(units)} ${unitWord(baseUnit, units !== 1)}`;
}

/** Says until when the sales behind a forecast reach; null when that is up to now. */
export function staleText(stale: boolean | undefined, through: string | null | undefined): string | null {
  return stale && through ? t('insights.data.stale', { date: formatBusinessDate(through) }) : null;
}

/** What is said to be missing where the server doesn't tell. */
const UNKNOWN_HISTORY: ForecastHistory = { days: 0, requiredDays: 28, requiredSaleDays: 3 };

/** Why no forecast could be made. */
export function insufficientText(history: ForecastHistory = UNKNOWN_HISTORY): string {
  const { requiredDays, requiredSaleDays, days } = history;
  return t('insights.data.insufficient', { required: requiredDays, saleDays: requiredSaleDays, has: days });
}

/** The expected demand in words: "About 140 tablets in 14 days". */
export function demandLine(product: ProductDemandForecast, days: number): string {
  if (!isMade(product)) return t('insights.data.notEnoughHistory');
  const units = unitsText(product.total.value, product.baseUnit);
  return t('insights.data.demandLine', { units, days });
}
