import { isQuantity } from './quantity';
import { ownRecord } from '../records/records';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Branch } from '../setup/branch';

/** With `minimumQuantity` or less to sell, a product is low in stock at the branch. */
export interface ReorderLevel {
  id: string;
  branchId: string;
  productId: string;
  minimumQuantity: number;
  reorderQuantity: number | null;
}

export function setReorderLevel(
  state: State,
  branch: Branch,
  { productId, minimumQuantity, reorderQuantity = null }: Omit<ReorderLevel, 'id' | 'branchId'>,
): ReorderLevel {
  if (!ownRecord(state.products, branch, productId)) refuse('reorder.not_found');
  if (!isQuantity(minimumQuantity) || minimumQuantity < 0) refuse('reorder.minimum_invalid');
  if (reorderQuantity !== null && !(isQuantity(reorderQuantity) && reorderQuantity > 0)) {
    refuse('reorder.quantity_invalid');
  }
  const id = `${branch.id}-${productId}`;
  return state.reorderLevels.put({ id, branchId: branch.id, productId, minimumQuantity, reorderQuantity });
}
