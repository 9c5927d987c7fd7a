/*
 * Joins each stock record of a branch with its batch and product, and keeps those whose expiry
 * status is something other than 'Ok'. Nothing is summed up: a batch that lies in two places gives
 * two rows.
 */
import type { ExpiringStockRow } from '@/features/stock/expiring/expiringStock';

import { expiryStatus } from './batch';
import { locationPath } from './location';
import type { State } from '../records/state';

/** What lies in a branch and has expired, or will within some days. */
export function expiringAt(
  state: State,
  branchId: string,
  today: string,
  withinDays: number,
): ExpiringStockRow[] {
  return state.stock.where({ branchId }).flatMap(({ batchId, productId, locationId, quantity }) => {
    const batch = state.batches.get(batchId);
    const product = state.products.get(productId);
    const status = batch && expiryStatus(batch, today, withinDays);
    // The empty array makes flatMap drop the record. Without a batch there is no status either, so
    // this check also covers `batch` for the lines below.
    if (!product || !status || status === 'Ok') return [];
    const { name: productName, baseUnit } = product;
    const { batchNumber, expiryDate } = batch;
    const place = { locationId, locationName: locationPath(state, locationId), onHand: quantity };
    return [{ productId, productName, baseUnit, batchId, batchNumber, expiryDate, status, ...place }];
  });
}
