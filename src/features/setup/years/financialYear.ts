import type { ApiClient } from '@/api/createApiClient';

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
