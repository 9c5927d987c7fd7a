/*
 * Keeps the minimum that a branch wants of a product, and finds the products that have come down
 * to it. `setReorderLevel` checks and saves a level; `lowStockAt` reads the levels of a branch and
 * holds each against the stock that can still be sold.
 */
import { isLow, type LowStockItem } from '@/features/stock/lowStock/lowStock';

import { isQuantity } from './quantity';
import { lotsAt, sellableUnits } from './sellingOrder';
import { ownRecord } from '../records/records';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Branch } from '../setup/branch';

/**
 * From when on a branch orders a product again: with `minimumQuantity` or less to sell, it is low in stock.
 */
export interface ReorderLevel {
  id: string;
  branchId: string;
  productId: string;
  minimumQuantity: number;
  /**
   * Null when no usual order is set. It is also what a request that leaves it out gets.
   */
  reorderQuantity: number | null;
}

export function setReorderLevel(
  state: State,
  branch: Branch,
  { productId, minimumQuantity, reorderQuantity = null }: Omit<ReorderLevel, 'id' | 'branchId'>,
): ReorderLevel {
  if (!ownRecord(state.products, branch, productId)) refuse('reorder.not_found');
  // Zero is allowed as a minimum: the product is then low once nothing is left to sell.
  if (!isQuantity(minimumQuantity) || minimumQuantity < 0) refuse('reorder.minimum_invalid');
  if (reorderQuantity !== null && !(isQuantity(reorderQuantity) && reorderQuantity > 0)) {
    refuse('reorder.quantity_invalid');
  }
  // Made from the branch and the product, so saving again replaces the earlier level and there is
  // one for each pair.
  const id = `${branch.id}-${productId}`;
  return state.reorderLevels.put({ id, branchId: branch.id, productId, minimumQuantity, reorderQuantity });
}

/** The products of which a branch has no more to sell than its minimum. */
export function lowStockAt(state: State, branchId: string, today: string): LowStockItem[] {
  const levels = state.reorderLevels.where({ branchId });
  const lots = lotsAt(
    state,
    branchId,
    levels.map(({ productId }) => productId),
  );
  return levels.flatMap(({ productId, minimumQuantity, reorderQuantity }): LowStockItem[] => {
    const product = state.products.get(productId);
    const sellable = sellableUnits(lots.get(productId) ?? [], today);
    // Products that are no longer active are left out even if their level is still kept.
    if (!product?.isActive || !isLow({ sellable, minimumQuantity })) return [];
    const { name: productName, baseUnit } = product;
    return [{ productId, productName, sellable, minimumQuantity, baseUnit, suggestedOrder: reorderQuantity }];
  });
}
