/*
 * Puts batches into sections by month of expiry and words the titles and counts that the list and
 * the chart share. A section's key is 'expired', 'unknown' or a month such as "2026-04", and the
 * title is made from that key alone.
 */
import { sectionsOf, type ListSection } from '@/components/lists/listSections';
import { dayParts } from '@/format/dates';
import { t } from '@/i18n/translate';

import type { ExpiringBatch } from './expiringStock';
import { countOf } from '../stockTexts';

type MonthNumber = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10 | 11 | 12;

/** The batches by the month of their expiry. All expired ones stand together. */
export function expirySections(batches: readonly ExpiringBatch[]): ListSection<ExpiringBatch>[] {
  // The status is asked first, so an expired batch never lands in a month. Otherwise the first 7
  // characters are the key, "2026-04" for "2026-04-30", and a date that dayParts can't read gives
  // 'unknown'.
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

/** The title of a month: "March 2027" for "2027-03". */
export function monthTitle(month: string): string {
  // Number turns "03" into 3, since the text keys run from m1 to m12 without a leading zero.
  const [year, number] = month.split('-');
  return t('stock.months.title', { month: t(`stock.months.m${Number(number) as MonthNumber}`), year });
}

/** A number of batches: "3 batches". */
export function batchWord(count: number): string {
  return countOf(count, 'batch');
}
