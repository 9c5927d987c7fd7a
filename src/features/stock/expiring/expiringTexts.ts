import type { BarDatum } from '@/charts/bars/bar';
import { bucketByMonth } from '@/charts/dates/bucketByMonth';
import { sectionsOf, type ListSection } from '@/components/lists/listSections';
import { dayParts, todayIst } from '@/format/dates';
import { t } from '@/i18n/translate';

import type { ExpiringBatch, ExpiringStockRow } from './expiringStock';
import { countOf } from '../stockTexts';

type MonthNumber = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10 | 11 | 12;

/** Batches under the month in which they expire; what has expired comes together, whenever that was. */
export function expirySections(batches: readonly ExpiringBatch[]): ListSection<ExpiringBatch>[] {
  const keyOf = ({ status, expiryDate }: ExpiringBatch) => {
    if (status === 'Expired') return 'expired';
    return dayParts(expiryDate) ? (expiryDate as string).slice(0, 'YYYY-MM'.length) : 'unknown';
  };
  return sectionsOf(batches, keyOf, (_first, key) => sectionTitle(key), Infinity).map((section) => ({
    ...section,
    subtitle: batchWord(section.items.length),
  }));
}

function sectionTitle(key: string): string {
  if (key === 'expired') return t('stock.expiring.sectionExpired');
  return key === 'unknown' ? t('stock.expiring.noExpiryDate') : monthTitle(key);
}

/** "March 2027", from "2027-03". */
function monthTitle(month: string): string {
  const [year, number] = month.split('-');
  return t('stock.months.title', { month: t(`stock.months.m${Number(number) as MonthNumber}`), year });
}

/** "3 batches" */
export function batchWord(count: number): string {
  return countOf(count, 'batch');
}

/** How many months have a bar of their own. */
const CHART_MONTHS = 4;

/** A bar with what is said of it. */
interface ExpiryBar extends BarDatum {
  value: number;
  words: string;
}

/** How many batches have expired, expire in each of the next months, and later; each batch counts once. */
export function expiryBars(rows: readonly ExpiringStockRow[], today: string = todayIst()): ExpiryBar[] {
  const { expired, months, later } = bucketByMonth(rows, today, CHART_MONTHS);
  const bars: Omit<ExpiryBar, 'words'>[] = [
    { key: 'expired', label: t('stock.chart.expired'), value: expired, color: 'error' },
    ...months.map(({ key, label, count }) => ({ key, label, title: monthTitle(key), value: count })),
    { key: 'later', label: t('stock.chart.later'), value: later },
  ];
  return bars.map((bar) => ({ ...bar, words: batchWord(bar.value) }));
}
