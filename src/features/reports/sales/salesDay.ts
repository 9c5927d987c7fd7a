import type { ApiClient } from '@/api/createApiClient';
import { addDays } from '@/format/dates';
import type { Rupees } from '@/format/money';

/** What a branch sold on one day, with GST. */
export interface SalesSummaryDay {
  date: string;
  invoices: number;
  sales: Rupees;
  refunds: Rupees;
  netSales: Rupees;
}

/**
 * How many days before today are loaded: with today these are 13 whole weeks, in which every offered period
 * lies.
 */
export const SALES_BACK = 90;

export function fetchSalesDays(api: ApiClient, branchId: string, today: string): Promise<SalesSummaryDay[]> {
  return fetchSalesBetween(api, branchId, addDays(today, -SALES_BACK), today);
}

export async function fetchSalesBetween(
  api: ApiClient,
  branchId: string,
  from: string,
  to: string,
): Promise<SalesSummaryDay[]> {
  const span = `branchId=${branchId}&from=${from}&to=${to}`;
  const { days } = await api.get<{ days?: SalesSummaryDay[] | null }>(
    `/api/v1/reports/sales-summary?${span}`,
  );
  return days ?? [];
}
