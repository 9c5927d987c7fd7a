import type { OrderSuggestion } from '@/features/purchasing/orders/purchaseOrder';

import { lastPurchases, rateFor } from './lastPurchases';
import { outstandingUnits, type PurchaseOrder } from './purchaseOrder';
import { defaultPackOf } from '../catalog/pack';
import type { State } from '../records/state';
import type { Branch } from '../setup/branch';
import { exactQuantity } from '../stock/quantity';
import { lowStockAt, type ReorderLevel } from '../stock/reorderLevel';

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

/**
 * How many base units to order of a product that runs low: its usual order, or so much that there is twice
 * the minimum afterwards.
 */
export function quantityToOrder(
  { minimumQuantity, reorderQuantity }: Pick<ReorderLevel, 'minimumQuantity' | 'reorderQuantity'>,
  available: number,
): number {
  return reorderQuantity ?? Math.max(1, 2 * minimumQuantity - available);
}

type UnitsByProduct = ReadonlyMap<string, number>;

/**
 * How many base units of each product are on their way to a branch, from suppliers and from other branches.
 */
export function unitsComing({ purchaseOrders, transfers }: State, branchId: string): UnitsByProduct {
  const sent = purchaseOrders.where({ branchId }).filter(({ status }) => status !== 'Draft');
  const transferred = transfers.where({ toBranchId: branchId, status: 'InTransit' });
  return byProduct([
    ...sent.flatMap(outstanding),
    ...transferred.flatMap(({ lines }) =>
      lines.map(({ productId, quantity }) => ({ productId, units: quantity })),
    ),
  ]);
}

/** How many base units of each product stand on a branch's draft orders. */
export function unitsInDrafts({ purchaseOrders }: State, branchId: string): UnitsByProduct {
  return byProduct(purchaseOrders.where({ branchId, status: 'Draft' }).flatMap(outstanding));
}

function outstanding(order: PurchaseOrder) {
  return order.lines.map((line) => ({ productId: line.productId, units: outstandingUnits(order, line) }));
}

function byProduct(lines: { productId: string; units: number }[]): UnitsByProduct {
  const sums = new Map<string, number>();
  for (const { productId, units } of lines) {
    sums.set(productId, exactQuantity((sums.get(productId) ?? 0) + units));
  }
  return sums;
}
