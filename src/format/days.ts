import { isIsoDate } from './dates';

const DAY_MS = 86_400_000;

/** Business dates ("2025-03-07") as whole days since 1970, which no time zone can move; null for any other text. */
export function dayNumber(date: string | null | undefined): number | null {
  return date && isIsoDate(date) ? Date.parse(date) / DAY_MS : null;
}

/** The business date of a day number. */
export function dayText(day: number): string {
  return new Date(day * DAY_MS).toISOString().slice(0, 'YYYY-MM-DD'.length);
}

/** The business date so many days later, or earlier; the empty text when there is no date to start from. */
export function addDays(date: string | null | undefined, days: number): string {
  const day = dayNumber(date);
  return day === null ? '' : dayText(day + days);
}
