/*
 * Answers questions about a branch's stock and sets its reorder levels. The handlers hold hardly
 * any logic: they settle whose data is meant and which day it is, then pass the state to functions
 * that compute the answer. Reading stock needs the view permission, while changing a reorder level
 * needs the one for adjusting.
 */
import type { ReorderLevel } from '@/features/stock/productStock/reorderLevel';
import { todayIst } from '@/format/dates';

import { offeredBatches } from './batch';
import { expiringAt } from './expiringStock';
import { productStockAt } from './productStock';
import { lowStockAt, setReorderLevel } from './reorderLevel';
import { ownRecord } from '../records/records';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { sumToday } from '../server/sumToday';
import { settingsOf } from '../setup/settings';

/** What lies where, what of it expires, and what runs low. */
export function stockRoutes({ get, put }: Api, service: Service): void {
  const { state, now } = service;
  const products = byId(state.products, 'product.not_found');

  get('/inventory/stock', 'inventory.view', ({ user, branch, query }) => {
    // A missing `productId` is looked up as an empty id, and a product that isn't found for this
    // user gets the same refusal as an unknown one.
    const product = ownRecord(state.products, user, query.productId ?? '') ?? refuse('product.not_found');
    return productStockAt(state, branch.id, product, todayIst(now()));
  });

  get('/catalog/products/:id/batches', 'catalog.view', products, (product, { query }) =>
    offeredBatches(state, product, query.branchId, todayIst(now())),
  );

  get('/inventory/expiring', 'inventory.view', ({ branch }) =>
    sumToday(service, branch, 'expiring', (today) => {
      // The near-expiry span is a setting of the organization, so its branches share it.
      const { nearExpiryDays } = settingsOf(state, branch.organizationId);
      return expiringAt(state, branch.id, today, nearExpiryDays);
    }),
  );

  get('/inventory/low-stock', 'inventory.view', ({ branch }) =>
    sumToday(service, branch, 'low stock', (today) => lowStockAt(state, branch.id, today)),
  );

  get('/inventory/reorder-levels', 'inventory.view', ({ branch }): ReorderLevel[] =>
    state.reorderLevels.where({ branchId: branch.id }),
  );

  // The cast checks nothing at run time: `setReorderLevel` gets the body as it was sent.
  put('/inventory/reorder-levels', 'inventory.adjust', ({ branch, body }): ReorderLevel =>
    setReorderLevel(state, branch, body as ReorderLevel),
  );
}
