import type { LowStockItem } from '@/features/stock/lowStock/lowStockItem';
import type { ReorderLevel } from '@/features/stock/productStock/reorderLevel';
import { todayIst } from '@/format/dates';

import { lowStockAt } from './lowStock';
import { isQuantity } from './quantity';
import { ownRecord } from '../records/ownRecords';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** From when on products have to be ordered again, and which ones that is true of. */
export function lowStockRoutes({ get, put }: Api, { state, now }: Service): void {
  get('/inventory/low-stock', 'inventory.view', ({ branch }): LowStockItem[] =>
    lowStockAt(state, branch.id, todayIst(now())),
  );

  get('/inventory/reorder-levels', 'inventory.view', ({ branch }): ReorderLevel[] =>
    state.reorderLevels.where({ branchId: branch.id }),
  );

  put('/inventory/reorder-levels', 'inventory.adjust', ({ user, branch, body }): ReorderLevel => {
    const { productId, minimumQuantity, reorderQuantity = null } = body as ReorderLevel;
    if (!ownRecord(state.products, user, productId)) refuse('reorder.not_found');
    if (!isQuantity(minimumQuantity) || minimumQuantity < 0) refuse('reorder.minimum_invalid');
    if (reorderQuantity !== null && !(isQuantity(reorderQuantity) && reorderQuantity > 0)) {
      refuse('reorder.quantity_invalid');
    }
    const id = `${branch.id}-${productId}`;
    return state.reorderLevels.put({ id, branchId: branch.id, productId, minimumQuantity, reorderQuantity });
  });
}
