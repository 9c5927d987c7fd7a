import type { ApiClient } from '@/api/createApiClient';
import { addDays } from '@/format/days';

/** What a branch sold on one day, in rupees with GST. */
export interface SalesSummaryDay {
  date: string;
  invoices: number;
  sales: number;
  refunds: number;
  netSales: number;
}

/** With today 13 whole weeks; every period that is offered lies within them. */
export const SALES_BACK = 90;

export function salesSummaryPath(branchId: string, today: string): string {
  return `/api/v1/reports/sales-summary?branchId=${branchId}&from=${addDays(today, -SALES_BACK)}&to=${today}`;
}

export async function fetchSalesDays(
  api: ApiClient,
  branchId: string,
  today: string,
): Promise<SalesSummaryDay[]> {
  const { days = [] } = await api.get<{ days?: SalesSummaryDay[] }>(salesSummaryPath(branchId, today));
  return days;
}
