import type { ChoiceOption } from '@/components/fields/choiceOption';
import { formatBusinessDate, todayIst } from '@/format/dates';
import { addDays } from '@/format/days';
import { t } from '@/i18n/translate';

import type { ReportRange } from './reportPeriod';

const MONTHS = 12;

/** "Mar 2025", for any day of the month or the month itself. */
export function monthLabel(date: string): string {
  const [, ...monthAndYear] = formatBusinessDate(`${date.slice(0, 'YYYY-MM'.length)}-01`).split(' ');
  return monthAndYear.join(' ');
}

/** This month and the eleven before it, the newest first. */
export function recentMonths(today = todayIst()): ChoiceOption[] {
  const months = [today.slice(0, 'YYYY-MM'.length)];
  while (months.length < MONTHS) {
    months.push(addDays(`${months.at(-1)}-01`, -1).slice(0, 'YYYY-MM'.length));
  }
  return months.map((value) => ({ value, label: monthLabel(value) }));
}

/** "01 Mar 2025 to 15 Mar 2025", or the one day. */
export function rangeText({ from, to }: ReportRange): string {
  const [first, last] = [formatBusinessDate(from), formatBusinessDate(to)];
  return from === to ? first : t('reports.itemsSold.range', { from: first, to: last });
}
