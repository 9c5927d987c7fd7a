import type { ApiClient } from '@/api/createApiClient';
import type { BaseUnit } from '@/features/catalog/products/baseUnits';

/** A product of which a branch has no more than its least stock. All quantities are in base units. */
export interface LowStockItem {
  productId: string;
  productName: string;
  /** Without what has expired; 0 or less when it is out of stock. */
  sellable: number;
  minimumQuantity: number;
  baseUnit: BaseUnit;
  /** Null when the server suggests no order. */
  suggestedOrder: number | null;
}

export function fetchLowStock(api: ApiClient, branchId: string): Promise<LowStockItem[]> {
  return api.get(`/api/v1/inventory/low-stock?branchId=${branchId}`);
}
