import type { ApiClient } from '@/api/createApiClient';

import { fetchAdjustments } from '../adjustments/adjustment';
import {
  fetchExpiringStock,
  groupExpiring,
  isExpired,
  type ExpiringStockRow,
} from '../expiring/expiringStock';
import { fetchLowStock } from '../lowStock/lowStock';
import { fetchTransfers, mayReceive } from '../transfers/transfer';

/**
 * The problems in a branch's stock: expiring batches, and how many products and corrections need attention.
 */
export interface StockSummary {
  expiring: ExpiringStockRow[];
  /** Batches, wherever they lie. */
  expired: number;
  expiringSoon: number;
  /** Products with too little to sell. */
  low: number;
  /** Adjustments that wait for a decision. */
  pending: number;
}

export async function fetchStockSummary(api: ApiClient, branchId: string): Promise<StockSummary> {
  const [expiring, low, waiting] = await Promise.all([
    fetchExpiringStock(api, branchId),
    fetchLowStock(api, branchId),
    fetchAdjustments(api, branchId, { status: 'Submitted', pageSize: 1 }),
  ]);
  const batches = groupExpiring(expiring);
  const expired = batches.filter(isExpired).length;
  return {
    expiring,
    expired,
    expiringSoon: batches.length - expired,
    low: low.length,
    pending: waiting.totalCount,
  };
}

/** How many transfers are on their way to the branch. */
export async function countIncoming(api: ApiClient, branchId: string): Promise<number> {
  const { items } = await fetchTransfers(api, branchId);
  return items.filter((transfer) => mayReceive(transfer, branchId)).length;
}
