import { formatBusinessDate } from '@/format/dates';
import { t } from '@/i18n/translate';

import { monthOf, type ReportRange } from './reportPeriod';

/** A month with its year, "Mar 2025", from any day of it or from "2025-03". */
export function monthLabel(date: string): string {
  const [, ...monthAndYear] = formatBusinessDate(`${monthOf(date)}-01`).split(' ');
  return monthAndYear.join(' ');
}

/** The first and last day of a period, "01 Mar 2025 to 15 Mar 2025", or its only day. */
export function rangeText({ from, to }: ReportRange): string {
  const [first, last] = [formatBusinessDate(from), formatBusinessDate(to)];
  return from === to ? first : t('reports.itemsSold.range', { from: first, to: last });
}
