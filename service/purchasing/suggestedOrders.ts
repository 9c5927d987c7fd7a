import type { OrderSuggestion } from '@/features/purchasing/orders/purchaseOrder';

import { lastPurchases, type Purchase } from './lastPurchases';
import { outstandingUnits } from './order';
import { defaultPackOf, type Product } from '../catalog/product';
import { toPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';
import type { Branch } from '../setup/branch';
import { exact } from '../stock/lots';
import { lowStockAt } from '../stock/lowStock';

/** What is running out at a branch and isn't on order yet, in whole packs. */
export function suggestedOrders(state: State, branch: Branch, today: string): OrderSuggestion[] {
  const onOrder = unitsOnOrder(state, branch.id);
  const bought = lastPurchases(state, branch.organizationId);
  return lowStockAt(state, branch.id, today).flatMap((item) => {
    const { productId, sellable, minimumQuantity, suggestedOrder } = item;
    const product = state.products.get(productId);
    const pack = product && defaultPackOf(product);
    // Without a usual order there is to be twice the minimum afterwards.
    const wanted = suggestedOrder ?? Math.max(1, 2 * minimumQuantity - sellable);
    const missing = exact(wanted - (onOrder.get(productId) ?? 0));
    if (!pack || missing <= 0) return [];
    const last = bought.get(productId);
    // What came from somebody who no longer delivers may come from anybody.
    const usual = last && state.suppliers.get(last.supplierId)?.isActive ? last : null;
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

/** What is still to come of each product, drafts included. */
export function unitsOnOrder(state: State, branchId: string): ReadonlyMap<string, number> {
  const units = new Map<string, number>();
  for (const order of state.purchaseOrders.where({ branchId })) {
    for (const line of order.lines) {
      units.set(line.productId, exact((units.get(line.productId) ?? 0) + outstandingUnits(order, line)));
    }
  }
  return units;
}

/** The last rate, for the pack that is ordered now. */
function rateFor(
  { packs }: Product,
  pack: Product['packs'][number],
  { packId, ratePerPack }: Purchase,
): number {
  const bought = packs.find(({ id }) => id === packId);
  if (!bought || bought.id === pack.id) return ratePerPack;
  return toRupees(toPaise((ratePerPack * pack.unitsPerPack) / bought.unitsPerPack));
}
