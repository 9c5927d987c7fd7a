import type { ApiClient } from '@/api/createApiClient';
import type { Rupees } from '@/format/money';

/** Stock that nobody has bought for some time. */
export interface SlowStockReport {
  days: number;
  items: SlowStockItem[];
  valueAtMrp: Rupees;
  /** Null when it isn't known for all of them, or not for this user to see. */
  valueAtCost: Rupees | null;
}

export interface SlowStockItem {
  productId: string;
  name: string;
  /** In `baseUnit`. */
  onHand: number;
  baseUnit: string;
  /** Null when the branch has never sold it. */
  lastSold: string | null;
  nearestExpiry: string;
  valueAtMrp: Rupees;
}

export function mostValuableFirst<Item extends SlowStockItem>(items: readonly Item[]): Item[] {
  return [...items].sort((a, b) => b.valueAtMrp - a.valueAtMrp);
}

/** The choices for how many days stock must have lain unsold. */
export const SLOW_STOCK_DAYS = ['60', '90', '180'] as const;
type SlowStockDays = (typeof SLOW_STOCK_DAYS)[number];
export const USUAL_DAYS: SlowStockDays = '90';

export function fetchSlowStock(
  api: ApiClient,
  branchId: string,
  days: SlowStockDays,
): Promise<SlowStockReport> {
  return api.get(`/api/v1/reports/slow-stock?branchId=${branchId}&days=${days}`);
}
