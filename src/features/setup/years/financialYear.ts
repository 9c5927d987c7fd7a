import type { ApiClient } from '@/api/createApiClient';
import { timeNow } from '@/format/clock';
import { dayNumber, todayIst } from '@/format/dates';

/** A year of the books, from 1 April to 31 March. */
export interface FinancialYear {
  startYear: number;
  /** "2026-27". */
  code: string;
  startDate: string;
  endDate: string;
  /** No document can be dated in a year that isn't "Open". */
  status: 'Open' | 'Closed';
  isCurrent: boolean;
}

export function fetchFinancialYears(api: ApiClient): Promise<FinancialYear[]> {
  return api.get('/api/v1/financial-years');
}

export function closeYear(
  api: ApiClient,
  { startYear }: FinancialYear,
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', `/api/v1/financial-years/${startYear}/close`, undefined, { idempotencyKey });
}

export function reopenYear(
  api: ApiClient,
  { startYear }: FinancialYear,
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', `/api/v1/financial-years/${startYear}/reopen`, undefined, { idempotencyKey });
}

export function isOpen({ status }: Pick<FinancialYear, 'status'>): boolean {
  return status === 'Open';
}

/** The present year, and the others with the latest first. */
export function splitYears(years: readonly FinancialYear[]) {
  const others = years.filter(({ isCurrent }) => !isCurrent);
  return {
    current: years.find(({ isCurrent }) => isCurrent),
    others: others.sort((one, other) => other.startYear - one.startYear),
  };
}

/** How many days of a year have gone, today included, and how many it has. */
export function daysOf({ startDate, endDate }: FinancialYear, today: string) {
  const [start = 0, end = 0, now = 0] = [startDate, endDate, today].map((date) => dayNumber(date) ?? 0);
  const total = end - start + 1;
  return {
    total,
    gone: Math.min(total, Math.max(0, now - start + 1)),
    left: Math.max(0, end - now),
  };
}

const APRIL = 4;

/** The year in which the financial year of a business date begins. */
export function startYearOf(date: string): number {
  const [year = 0, month = 0] = date.split('-').map(Number);
  return month < APRIL ? year - 1 : year;
}

/** The year in which the present financial year began; it turns at midnight in India on 1 April. */
export function currentStartYear(now = timeNow()): number {
  return startYearOf(todayIst(now));
}

/** The first and the last day of the financial year that begins in `startYear`. */
export function yearRange(startYear: number): { from: string; to: string } {
  return { from: `${startYear}-04-01`, to: `${startYear + 1}-03-31` };
}

/** The name of a financial year, "2026-27". */
export function yearCode(startYear: number): string {
  return `${startYear}-${String((startYear + 1) % 100).padStart(2, '0')}`;
}
