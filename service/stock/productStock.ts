/*
 * Turns the lots of one product, one for each batch and place, into a view with one entry for each
 * batch and its places listed inside. Both the batches and their places keep the selling order
 * that `lotsAt` gives.
 */
import type { BatchStock, ProductStockView } from '@/features/stock/productStock/productStock';

import { expiryStatus } from './batch';
import { exactQuantity } from './quantity';
import { lotsAt, sellableUnits, type Lot } from './sellingOrder';
import type { Product } from '../catalog/product';
import type { State } from '../records/state';
import { settingsOf } from '../setup/settings';

/** What a branch has of one product, batch by batch in the order in which it is sold. */
export function productStockAt(
  state: State,
  branchId: string,
  product: Product,
  today: string,
): ProductStockView {
  const lots = lotsAt(state, branchId, [product.id]).get(product.id) ?? [];
  const { nearExpiryDays } = settingsOf(state, product.organizationId);
  // A Set keeps the order of first appearance, so a batch stands where its first lot is sold. It
  // tells batches apart as objects, as does the filter below, so lots of one batch have to share
  // the same object.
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
  // Expired units count as on hand but not as sellable: 30 units of which 10 have expired give 30
  // and 20.
  return { productName, baseUnit, onHand: total(lots), sellable: sellableUnits(lots, today), batches };
}

function total(lots: Lot[]): number {
  // Rounded once after adding up: 0.1 and 0.2 make 0.30000000000000004 before it, and 0.3 after.
  return exactQuantity(lots.reduce((sum, { units }) => sum + units, 0));
}
