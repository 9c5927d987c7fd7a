import { todayIst } from '@/format/dates';

import { lotsAt, sellableUnits } from './lots';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

export function lowStockRoutes({ get }: Api, { state, now }: Service): void {
  get('/inventory/low-stock', 'inventory.view', ({ branch }) => {
    const levels = state.reorderLevels.filter(({ branchId }) => branchId === branch.id);
    const lots = lotsAt(
      state,
      branch.id,
      levels.map(({ productId }) => productId),
    );
    return levels.flatMap(({ productId, minimumQuantity, reorderQuantity }) => {
      const product = state.products.get(productId);
      const sellable = sellableUnits(lots.get(productId) ?? [], todayIst(now()));
      if (!product?.isActive || sellable > minimumQuantity) return [];
      const { name: productName, baseUnit } = product;
      const suggestedOrder = reorderQuantity;
      return [{ productId, productName, sellable, minimumQuantity, baseUnit, suggestedOrder }];
    });
  });
}
