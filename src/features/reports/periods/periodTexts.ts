import { formatBusinessDate } from '@/format/dates';
import { t } from '@/i18n/translate';

import { monthOf, type ReportRange } from './reportPeriod';

/** "Mar 2025", for any day of the month or the month itself. */
export function monthLabel(date: string): string {
  const [, ...monthAndYear] = formatBusinessDate(`${monthOf(date)}-01`).split(' ');
  return monthAndYear.join(' ');
}

/** "01 Mar 2025 to 15 Mar 2025", or the one day. */
export function rangeText({ from, to }: ReportRange): string {
  const [first, last] = [formatBusinessDate(from), formatBusinessDate(to)];
  return from === to ? first : t('reports.itemsSold.range', { from: first, to: last });
}
