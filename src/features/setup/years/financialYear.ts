import type { ApiClient } from '@/api/createApiClient';
import { dayNumber } from '@/format/days';

/** From 1 April to 31 March. */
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

export function closeYear(api: ApiClient, { startYear }: FinancialYear): Promise<FinancialYear> {
  return api.post(`/api/v1/financial-years/${startYear}/close`);
}

export function reopenYear(api: ApiClient, { startYear }: FinancialYear): Promise<FinancialYear> {
  return api.post(`/api/v1/financial-years/${startYear}/reopen`);
}

/** How much of a year has gone on a day, the day itself included. */
export function daysOf({ startDate, endDate }: FinancialYear, today: string) {
  const [start = 0, end = 0, now = 0] = [startDate, endDate, today].map((date) => dayNumber(date) ?? 0);
  const total = end - start + 1;
  return {
    total,
    gone: Math.min(total, Math.max(0, now - start + 1)),
    left: Math.max(0, end - now),
  };
}
