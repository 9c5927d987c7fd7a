import { outstandingUnits, type Order } from './order';
import type { State } from '../records/state';
import { exactQuantity } from '../stock/exactQuantity';

/** What is still to come of each product; drafts count too, unless only some orders are asked for. */
export function unitsOnOrder(
  state: State,
  branchId: string,
  isCounted: (order: Order) => boolean = () => true,
): ReadonlyMap<string, number> {
  const units = new Map<string, number>();
  for (const order of state.purchaseOrders.where({ branchId }).filter(isCounted)) {
    for (const line of order.lines) {
      units.set(
        line.productId,
        exactQuantity((units.get(line.productId) ?? 0) + outstandingUnits(order, line)),
      );
    }
  }
  return units;
}
