import type { ApiClient } from '@/api/createApiClient';

/** From when on a product counts as low in stock at a branch; all quantities are in base units. */
export interface ReorderLevel {
  productId: string;
  /** With so much to sell or less it is low. */
  minimumQuantity: number;
  /** The usual order; null or 0 for none. */
  reorderQuantity: number | null;
}

const LEVELS = '/api/v1/inventory/reorder-levels';

export function fetchReorderLevels(api: ApiClient, branchId: string): Promise<ReorderLevel[]> {
  return api.get(`${LEVELS}?branchId=${branchId}`);
}

export function saveReorderLevel(
  api: ApiClient,
  branchId: string,
  level: ReorderLevel,
): Promise<ReorderLevel> {
  return api.put(LEVELS, { branchId, ...level });
}
