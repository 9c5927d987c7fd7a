import type { ApiClient } from '@/api/createApiClient';
import type { Rupees } from '@/format/money';

export type TopSort = 'value' | 'quantity';
export const USUAL_SORT: TopSort = 'value';

/** The number of best sellers in the sales report. */
export const TOP_LIMIT = 10;

/** A product among those that sell best. */
export interface TopProductRow {
  productId: string;
  name: string;
  salesValue: Rupees;
  /** In `baseUnit`. */
  unitsSold: number;
  baseUnit: string;
  /** On how many bills the product stands. */
  invoices: number;
}

interface TopQuestion {
  branchId: string;
  from: string;
  to: string;
  sortBy: TopSort;
  limit: number;
}

/** Loads the best sellers of a period, in order. */
export function fetchTopProducts(
  api: ApiClient,
  { branchId, from, to, sortBy, limit }: TopQuestion,
): Promise<TopProductRow[]> {
  const span = `branchId=${branchId}&from=${from}&to=${to}`;
  return api.get(`/api/v1/reports/top-products?${span}&sortBy=${sortBy}&limit=${limit}`);
}
