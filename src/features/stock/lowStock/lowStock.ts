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

/** Whether a product is low in stock: at its minimum or below. */
export function isLow({
  sellable,
  minimumQuantity,
}: Pick<LowStockItem, 'sellable' | 'minimumQuantity'>): boolean {
  return sellable <= minimumQuantity;
}

/** Sorts products by how much is missing, and equal ones by name. */
export function byShortfall(rows: readonly LowStockItem[]): LowStockItem[] {
  const shortfall = ({ minimumQuantity, sellable }: LowStockItem) => minimumQuantity - sellable;
  return [...rows].sort((a, b) => shortfall(b) - shortfall(a) || a.productName.localeCompare(b.productName));
}

/**
 * How full the bar of a product is, and where on it the minimum stands, both from 0 to 1. The minimum stays
 * in the middle until there is twice as much.
 */
export function sellableMeter(sellable: number, minimum: number) {
  const left = Math.max(0, Number(sellable) || 0);
  const least = Math.max(0, Number(minimum) || 0);
  const scale = Math.max(left, 2 * least, 1);
  const tone = isLow({ sellable: left, minimumQuantity: least }) ? 'warning' : 'success';
  return { value: left / scale, marker: least / scale, tone: left === 0 ? 'error' : tone } as const;
}
