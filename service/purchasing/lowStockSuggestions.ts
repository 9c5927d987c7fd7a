import type { OrderSuggestion } from '@/features/purchasing/orders/purchaseOrder';

import { lastPurchases, rateFor } from './lastPurchases';
import { unitsComing, unitsInDrafts } from './unitsComing';
import { defaultPackOf } from '../catalog/pack';
import type { State } from '../records/state';
import type { Branch } from '../setup/branch';
import { lowStockAt } from '../stock/lowStock';
import { exactQuantity } from '../stock/quantity';
import { quantityToOrder } from '../stock/quantityToOrder';

/** What is running out at a branch and isn't expected yet, in whole packs. */
export function lowStockSuggestions(state: State, branch: Branch, today: string): OrderSuggestion[] {
  const coming = unitsComing(state, branch.id);
  const inDrafts = unitsInDrafts(state, branch.id);
  const bought = lastPurchases(state, branch.organizationId);
  return lowStockAt(state, branch.id, today).flatMap((item) => {
    const { productId, sellable, minimumQuantity, suggestedOrder } = item;
    const product = state.products.get(productId);
    const pack = product && defaultPackOf(product);
    const wanted = quantityToOrder({ minimumQuantity, reorderQuantity: suggestedOrder }, sellable);
    const expected = (coming.get(productId) ?? 0) + (inDrafts.get(productId) ?? 0);
    const missing = exactQuantity(wanted - expected);
    if (!pack || missing <= 0) return [];
    const usual = bought.get(productId) ?? null;
    return [
      {
        productId,
        packId: pack.id,
        suggestedPacks: Math.ceil(missing / pack.unitsPerPack),
        lastRatePerPack: usual && rateFor(product, pack, usual),
        lastSupplierId: usual && usual.supplierId,
        sellable,
        minimumQuantity,
      },
    ];
  });
}
