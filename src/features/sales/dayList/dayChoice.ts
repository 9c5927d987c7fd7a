import { addDays, isIsoDate } from '@/format/dates';

/** Which day's bills are wanted: today and yesterday move on at midnight, a date stays. */
export type DayChoice = 'today' | 'yesterday' | { date: string };

export const FIRST_CHOICE: DayChoice = 'today';

export function dateOf(choice: DayChoice, today: string): string {
  if (choice === 'today') return today;
  return choice === 'yesterday' ? addDays(today, -1) : choice.date;
}

/** Which of the three ways to choose a day this one belongs to. */
export function kindOfDay(date: string, today: string): 'today' | 'yesterday' | 'other' {
  if (date === today) return 'today';
  return date === addDays(today, -1) ? 'yesterday' : 'other';
}

export function choiceOf(date: string, today: string): DayChoice {
  const kind = kindOfDay(date, today);
  return kind === 'other' ? { date } : kind;
}

/** Of a day to come there are no bills to choose. */
export function isToCome(typed: string, today: string): boolean {
  return isIsoDate(typed) && typed > today;
}
