/*
 * Compares what a branch can sell of each product that has a reorder level with the minimum set
 * there. Products without a level aren't looked at.
 */
import { isLow, type LowStockItem } from '@/features/stock/lowStock/lowStock';

import { lotsAt, sellableUnits } from './sellingOrder';
import type { State } from '../records/state';

/** The products of which a branch has no more to sell than its minimum. */
export function lowStockAt(state: State, branchId: string, today: string): LowStockItem[] {
  const levels = state.reorderLevels.where({ branchId });
  // Fetched for all products in one call, because each call of `lotsAt` also gathers the waiting
  // stock of the whole branch.
  const lots = lotsAt(
    state,
    branchId,
    levels.map(({ productId }) => productId),
  );
  return levels.flatMap(({ productId, minimumQuantity, reorderQuantity }): LowStockItem[] => {
    const product = state.products.get(productId);
    // A product with no lots counts as 0, so one that has run out is judged too.
    const sellable = sellableUnits(lots.get(productId) ?? [], today);
    if (!product?.isActive || !isLow({ sellable, minimumQuantity })) return [];
    const { name: productName, baseUnit } = product;
    return [{ productId, productName, sellable, minimumQuantity, baseUnit, suggestedOrder: reorderQuantity }];
  });
}
