import type { ApiClient } from '@/api/createApiClient';
import { withoutNulls } from '@/api/withoutNulls';
import type { Rupees } from '@/format/money';

/** The day's sales of a branch so far, with GST. */
export interface TodaysSales {
  /** Bills that stand; a cancelled one counts in `cancelled` alone. */
  invoices: number;
  cancelled: number;
  returns: number;
  refunds: Rupees;
  /** Before returns. */
  sales: Rupees;
  netSales: Rupees;
  /** Put on customers' accounts. */
  creditSales: Rupees;
  /** Paid by customers on their accounts. */
  collections: Rupees;
  payments: { method: string; kind: string; amount: number }[];
}

/** The average bill of the day after returns; null before the first bill. */
export function averageBill({ invoices, netSales }: TodaysSales): Rupees | null {
  return invoices > 0 ? netSales / invoices : null;
}

export interface StockValue {
  atCost: Rupees;
  atMrp: Rupees;
  nearExpiryAtMrp: Rupees;
  expiredAtMrp: Rupees;
  /** Batches that `atCost` leaves out, since nobody knows what they cost. */
  uncostedBatches: number;
}

export interface Balance {
  outstanding: Rupees;
  overdue: Rupees;
}

/** How a branch is doing today. Figures that the user may not see are missing. */
export interface DashboardSummary {
  date: string;
  sales: TodaysSales;
  stock?: StockValue;
  lowStock: number | null;
  pendingApprovals: number;
  /** Of all branches, like `receivables`. */
  payables?: Balance;
  receivables?: Balance;
}

export function fetchDashboard(api: ApiClient, branchId: string): Promise<DashboardSummary> {
  return api.get<DashboardSummary>(`/api/v1/reports/dashboard?branchId=${branchId}`).then(withoutNulls);
}
