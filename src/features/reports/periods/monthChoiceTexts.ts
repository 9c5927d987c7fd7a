import type { ChoiceOption } from '@/components/fields/choiceOption';
import { todayIst } from '@/format/dates';
import { addDays } from '@/format/days';

import { monthLabel } from './periodTexts';

const MONTHS = 12;

/** This month and the eleven before it, the newest first. */
export function recentMonths(today = todayIst()): ChoiceOption[] {
  const months = [firstMonth(today)];
  while (months.length < MONTHS) {
    months.push(addDays(`${months.at(-1)}-01`, -1).slice(0, 'YYYY-MM'.length));
  }
  return months.map((value) => ({ value, label: monthLabel(value) }));
}

/** The month with which the reports open: the one that isn't over yet. */
export function firstMonth(today: string): string {
  return today.slice(0, 'YYYY-MM'.length);
}
