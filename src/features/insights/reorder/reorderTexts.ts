/*
 * Turns the figures of a suggestion into translated text: the packs, the days of cover and the
 * table that explains the quantity. The table starts with rows for either the expected demand or
 * the reorder level, followed by the rows common to both. Rows carry a flag that says whether they
 * show, and the hidden ones are filtered out at the end.
 */
import type { ChartTableRow } from '@/charts/ChartDataTable';
import { toFigure } from '@/charts/drawing/figures';
import { formatQuantity } from '@/format/money';
import { localizeWord } from '@/i18n/serverWords';
import { t } from '@/i18n/translate';

import type { ReorderExplanation, ReorderSuggestion } from './reorderSuggestion';
import { methodLine, rangeText, unitsText } from '../forecasts/forecastTexts';

/** The suggested packs: "3 × Strip". */
export function packsText({ suggestedPacks, packName }: ReorderSuggestion): string {
  return `${formatQuantity(suggestedPacks)} × ${localizeWord('packName', packName)}`;
}

/** How long the stock lasts: "Lasts about 4.5 days"; null when nobody can tell. */
export function coverText(daysOfCover: number | null | undefined): string | null {
  // An unknown cover must leave before the comparison below, or it could pass for being out of
  // stock.
  if (daysOfCover == null) return null;
  const cover = toFigure(daysOfCover);
  if (cover <= 0) return t('insights.data.outOfStock');
  // The unrounded cover picks the branch: 4.24 gives 4.2, 9.96 gives 10 and 10.5 gives 11. A
  // sliver such as 0.04 is rounded to 0 but still reads as lasting, not as out of stock.
  const count = cover < 10 ? Math.round(cover * 10) / 10 : Math.round(cover);
  // The bare `count` goes along with the formatted text so that the translation can choose between
  // "day" and "days".
  return t('insights.data.lasts', { count, days: formatQuantity(count) });
}

/** The figures from which a suggested quantity was worked out. */
export function explanationRows(suggestion: ReorderSuggestion): ChartTableRow[] {
  // A suggestion without an explanation gets an empty one, which leads to the reorder level rows.
  const { baseUnit, suggestedUnits, explanation: why = {} } = suggestion;
  const units = (quantity: number | null | undefined) => unitsText(quantity, baseUnit);
  const days = (count: number | null | undefined) => t('insights.units.day', { count: count ?? 0 });
  const isAbove0 = (figure: number | null | undefined) => toFigure(figure) > 0;

  const leadTime = t('insights.data.why.leadTimeValue', {
    days: days(why.leadTimeDays),
    source:
      why.leadTimeSource === 'Receipts'
        ? t('insights.data.why.fromDeliveries', { count: toFigure(why.leadTimeOrders) })
        : t('insights.data.why.defaultSetting'),
  });
  // A forecast basis without a demand falls back to the reorder level, but a demand of 0 still
  // counts as a forecast. A row without a third element is shown.
  const rows: [label: string, value: string, isShown?: boolean][] = [
    ...(why.basis === 'Forecast' && why.demand != null ? demandRows(why, units) : levelRows(why, units)),
    [t('insights.data.why.leadTime'), leadTime],
    [t('insights.data.why.daysBetweenOrders'), days(why.reviewDays)],
    [t('insights.data.why.safetyStock'), units(why.safetyStock), isAbove0(why.safetyStock)],
    [t('insights.data.why.sellable'), units(why.sellable)],
    [t('insights.data.why.expiringUnsold'), units(why.expiringUnsold), isAbove0(why.expiringUnsold)],
    [t('insights.data.why.onOrder'), units(why.onOrder), isAbove0(why.onOrder)],
    [t('insights.data.why.inDraftOrders'), units(why.inDraftOrders), isAbove0(why.inDraftOrders)],
    [t('insights.data.why.stockOutDays'), days(why.stockOutDays), isAbove0(why.stockOutDays)],
    [t('insights.data.why.needed'), units(why.requirement)],
    [t('insights.data.why.suggested'), `${packsText(suggestion)} (${units(suggestedUnits)})`],
  ];
  // The label doubles as the key of the row, so two shown rows mustn't share a label.
  return rows
    .filter(([, , isShown = true]) => isShown)
    .map(([label, value]) => ({ key: label, label, value }));
}

type Units = (quantity: number | null | undefined) => string;
type Row = [label: string, value: string, isShown?: boolean];

function demandRows(
  { demand, demandLow, demandHigh, coverDays, method, wapePercent, pattern }: ReorderExplanation,
  units: Units,
): Row[] {
  // A range needs both ends; with just one of them the demand stands alone.
  const isRanged = demandLow != null && demandHigh != null;
  const line = methodLine(method, { wapePercent });
  return [
    [
      t('insights.data.why.forecastDemandOver', { count: toFigure(coverDays) }),
      isRanged
        ? t('insights.data.why.demandLikely', {
            demand: units(demand),
            range: rangeText({ low: demandLow, high: demandHigh }, units),
          })
        : units(demand),
    ],
    [
      t('insights.data.why.method'),
      pattern === 'Intermittent' ? t('insights.data.why.methodIntermittent', { method: line }) : line,
      Boolean(method),
    ],
  ];
}

/**
 * These rows hide only when the figure is missing, so a reorder level of 0 is shown, unlike a
 * safety stock of 0.
 */
function levelRows({ reorderMinimum, reorderQuantity }: ReorderExplanation, units: Units): Row[] {
  return [
    [t('insights.data.why.basis'), t('insights.data.why.basisReorderLevel')],
    [t('insights.data.why.reorderLevel'), units(reorderMinimum), reorderMinimum != null],
    [t('insights.data.why.reorderQuantity'), units(reorderQuantity), reorderQuantity != null],
  ];
}
