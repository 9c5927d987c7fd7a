import { offeredOrder, type ProductBatch } from '@/features/stock/batches/batch';
import type { BatchStock, ProductStockView } from '@/features/stock/productStock/productStock';
import type { ReorderLevel } from '@/features/stock/productStock/reorderLevel';
import { todayIst } from '@/format/dates';

import { expiryStatus, type Batch } from './batch';
import { expiringAt } from './expiringStock';
import { lowStockAt } from './lowStock';
import { exactQuantity } from './quantity';
import { setReorderLevel } from './reorderLevel';
import { lotsAt, sellableUnits, type Lot } from './sellingOrder';
import { ownRecord } from '../records/records';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { settingsOf } from '../setup/settings';

/** What lies where, what of it expires, and what runs low. */
export function stockRoutes({ get, put }: Api, { state, now }: Service): void {
  const products = byId(state.products, 'product.not_found');

  get('/inventory/stock', 'inventory.view', ({ user, branch, query }): ProductStockView => {
    const product = ownRecord(state.products, user, query.productId ?? '') ?? refuse('product.not_found');
    const lots = lotsAt(state, branch.id, [product.id]).get(product.id) ?? [];
    const today = todayIst(now());
    const { nearExpiryDays } = settingsOf(state, user.organizationId);

    const batches = [...new Set(lots.map(({ batch }) => batch))].map((batch): BatchStock => {
      const places = lots.filter((lot) => lot.batch === batch);
      return {
        batchId: batch.id,
        batchNumber: batch.batchNumber,
        expiryDate: batch.expiryDate,
        status: expiryStatus(batch, today, nearExpiryDays),
        mrp: batch.mrp,
        mrpPackName: product.packs.find(({ id }) => id === batch.packId)?.name ?? '',
        onHand: total(places),
        locations: places.map(({ location, path, units }) => ({
          locationId: location.id,
          locationName: path,
          onHand: units,
        })),
      };
    });
    const { name: productName, baseUnit } = product;
    return { productName, baseUnit, onHand: total(lots), sellable: sellableUnits(lots, today), batches };
  });

  get('/catalog/products/:id/batches', 'catalog.view', products, (product, { query }): ProductBatch[] => {
    const { nearExpiryDays } = settingsOf(state, product.organizationId);
    const productId = product.id;
    const here = new Set(
      state.stock.where({ productId, branchId: query.branchId }).map(({ batchId }) => batchId),
    );
    // Who bills doesn't learn what the goods had cost.
    const answer = (batch: Batch) => ({
      id: batch.id,
      batchNumber: batch.batchNumber,
      expiryDate: batch.expiryDate,
      status: expiryStatus(batch, todayIst(now()), nearExpiryDays),
    });
    return state.batches.where({ productId }).sort(offeredOrder(here)).map(answer);
  });

  get('/inventory/expiring', 'inventory.view', ({ user, branch }) => {
    const { nearExpiryDays } = settingsOf(state, user.organizationId);
    return expiringAt(state, branch.id, todayIst(now()), nearExpiryDays);
  });

  get('/inventory/low-stock', 'inventory.view', ({ branch }) =>
    lowStockAt(state, branch.id, todayIst(now())),
  );

  get('/inventory/reorder-levels', 'inventory.view', ({ branch }): ReorderLevel[] =>
    state.reorderLevels.where({ branchId: branch.id }),
  );

  put('/inventory/reorder-levels', 'inventory.adjust', ({ branch, body }): ReorderLevel =>
    setReorderLevel(state, branch, body as ReorderLevel),
  );
}

function total(lots: Lot[]): number {
  return exactQuantity(lots.reduce((sum, { units }) => sum + units, 0));
}
