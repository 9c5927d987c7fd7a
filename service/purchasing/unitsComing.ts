/*
 * Adds up, for one branch, the units of each product that are expected but not yet there. Orders
 * and transfers are first flattened to pairs of product and units, which byProduct then sums.
 * Drafts are counted apart from sent orders, so no order is in both results.
 */
import { outstandingUnits, type Order } from './order';
import type { State } from '../records/state';
import { exactQuantity } from '../stock/quantity';

type UnitsByProduct = ReadonlyMap<string, number>;

/** What is on its way to a branch: from suppliers, and from other branches. */
export function unitsComing({ purchaseOrders, transfers }: State, branchId: string): UnitsByProduct {
  // Any status but Draft passes; how much of such an order is still open is left to
  // outstandingUnits.
  const sent = purchaseOrders.where({ branchId }).filter(({ status }) => status !== 'Draft');
  // Only the receiving branch counts a transfer, and only while it is in transit.
  const transferred = transfers.where({ toBranchId: branchId, status: 'InTransit' });
  return byProduct([
    ...sent.flatMap(outstanding),
    ...transferred.flatMap(({ lines }) =>
      lines.map(({ productId, quantity }) => ({ productId, units: quantity })),
    ),
  ]);
}

/** What stands on orders that nobody has sent yet. */
export function unitsInDrafts({ purchaseOrders }: State, branchId: string): UnitsByProduct {
  return byProduct(purchaseOrders.where({ branchId, status: 'Draft' }).flatMap(outstanding));
}

function outstanding(order: Order) {
  return order.lines.map((line) => ({ productId: line.productId, units: outstandingUnits(order, line) }));
}

function byProduct(lines: { productId: string; units: number }[]): UnitsByProduct {
  const sums = new Map<string, number>();
  for (const { productId, units } of lines) {
    // Plain addition can drift, as 0.1 + 0.2 gives 0.30000000000000004, so each sum goes through
    // exactQuantity before the next is added.
    sums.set(productId, exactQuantity((sums.get(productId) ?? 0) + units));
  }
  // A product without any line is absent from the map, not present with 0.
  return sums;
}
