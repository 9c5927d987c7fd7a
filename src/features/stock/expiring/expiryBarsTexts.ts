import type { BarDatum } from '@/charts/bars/bar';
import { bucketByMonth } from '@/charts/dates/bucketByMonth';
import { todayIst } from '@/format/dates';
import { t } from '@/i18n/translate';

import type { ExpiringStockRow } from './expiringStock';
import { batchWord, monthTitle } from './expiringTexts';

const CHART_MONTHS = 4;

/** A bar with what is said of it. */
export interface ExpiryBar extends BarDatum {
  value: number;
  words: string;
}

/** How many batches have expired, expire in each of the next months, and later; each batch counts once. */
export function expiryBars(
  rows: readonly ExpiringStockRow[],
  today: string = todayIst(),
): { data: ExpiryBar[]; nonZero: number } {
  const { expired, months, later } = bucketByMonth(rows, today, CHART_MONTHS);
  const bars: Omit<ExpiryBar, 'words'>[] = [
    { key: 'expired', label: t('stock.chart.expired'), value: expired, color: 'error' },
    ...months.map(({ key, label, count }) => ({ key, label, title: monthTitle(key), value: count })),
    { key: 'later', label: t('stock.chart.later'), value: later },
  ];
  const data = bars.filter(({ value }) => value > 0).map((bar) => ({ ...bar, words: batchWord(bar.value) }));
  return { data, nonZero: data.length };
}
