/*
 * Connects the requests for low stock and reorder levels with the functions that work them out and
 * save them. Each route is confined to the branch of the request.
 */
import type { LowStockItem } from '@/features/stock/lowStock/lowStockItem';
import type { ReorderLevel } from '@/features/stock/productStock/reorderLevel';
import { todayIst } from '@/format/dates';

import { lowStockAt, setReorderLevel } from './lowStock';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

/** From when on products have to be ordered again, and which ones that is true of. */
export function lowStockRoutes({ get, put }: Api, { state, now }: Service): void {
  // Today is the date in India, taken anew for each request: it decides which batches have expired
  // and no longer count as sellable.
  get('/inventory/low-stock', 'inventory.view', ({ branch }): LowStockItem[] =>
    lowStockAt(state, branch.id, todayIst(now())),
  );

  get('/inventory/reorder-levels', 'inventory.view', ({ branch }): ReorderLevel[] =>
    state.reorderLevels.where({ branchId: branch.id }),
  );

  put('/inventory/reorder-levels', 'inventory.adjust', ({ branch, body }): ReorderLevel =>
    setReorderLevel(state, branch, body as ReorderLevel),
  );
}
