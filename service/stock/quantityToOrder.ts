import type { ReorderLevel } from './lowStock';

/** The usual order; without one there is to be twice the minimum afterwards. */
export function quantityToOrder(
  { minimumQuantity, reorderQuantity }: Pick<ReorderLevel, 'minimumQuantity' | 'reorderQuantity'>,
  available: number,
): number {
  return reorderQuantity ?? Math.max(1, 2 * minimumQuantity - available);
}
