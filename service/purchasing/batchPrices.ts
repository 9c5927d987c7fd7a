import { isReturned } from '@/features/purchasing/returns/purchaseReturn';
import { startYearOf } from '@/features/setup/years/financialYear';

import type { GoodsReceipt } from './goodsReceipt';
import { costOfPack } from './receiptLine';
import type { Product } from '../catalog/product';
import type { State } from '../records/state';
import { isInStock, withNewerPrices, type Batch } from '../stock/batch';

/** A batch with the selling price and the cost of the purchases that still stand, whatever was returned whole. */
export function pricedAnew(state: State, batch: Batch): Batch {
  const product = state.products.get(batch.productId);
  return product ? priced(product, batch, purchasesOf(state, product, batch.id)) : batch;
}

/** Whether all that was ever bought of a batch went back, perhaps since its MRP was typed wrongly. */
export function wentBackWhole(state: State, { id, productId }: Batch): boolean {
  const product = state.products.get(productId);
  if (!product || isInStock(state, id) || purchasesOf(state, product, id).length > 0) return false;
  return state.branches
    .where({ organizationId: product.organizationId })
    .some(({ id: branchId }) => receiptsOf(state, branchId, id).length > 0);
}

/**
 * A batch with the prices that it had at the end of a day's financial year: what is bought later doesn't change the
 * books of a closed one.
 */
export function pricedInYearOf(state: State, batch: Batch, date: string): Batch {
  const product = state.products.get(batch.productId);
  if (!product) return batch;
  const purchases = purchasesOf(state, product, batch.id);
  const known = purchases.filter(({ boughtOn }) => startYearOf(boughtOn) <= startYearOf(date));
  return known.length === purchases.length ? batch : priced(product, batch, known);
}

type Purchase = Pick<Batch, 'packId' | 'sellPrice' | 'cost'> & { boughtOn: string };

function priced(product: Product, batch: Batch, purchases: Purchase[]): Batch {
  const unpriced = { ...batch, sellPrice: null, cost: null };
  return purchases.reduce<Batch>((sofar, bought) => withNewerPrices(product, sofar, bought), unpriced);
}

/** What was bought of a batch at any branch and didn't go back whole, the latest last. */
function purchasesOf(state: State, product: Product, batchId: string): Purchase[] {
  return state.branches
    .where({ organizationId: product.organizationId })
    .flatMap(({ id: branchId }) => receiptsOf(state, branchId, batchId))
    .sort((a, b) => dayAndHour(a).localeCompare(dayAndHour(b)))
    .flatMap(({ supplierInvoiceDate: boughtOn, lines }) => {
      const standing = lines.filter((line) => line.batchId === batchId && !isReturned(line));
      return standing.map(({ packId, sellPrice }) => {
        return { packId, sellPrice, cost: costOfPack(product, packId, standing), boughtOn };
      });
    });
}

function receiptsOf({ receipts }: State, branchId: string, batchId: string): GoodsReceipt[] {
  return receipts.digest({ branchId, status: 'Posted' }, byBatch).get(batchId) ?? [];
}

function dayAndHour({ postedAt, supplierInvoiceDate }: GoodsReceipt): string {
  return postedAt ?? supplierInvoiceDate;
}

function byBatch(receipts: GoodsReceipt[]): ReadonlyMap<string, GoodsReceipt[]> {
  const found = new Map<string, GoodsReceipt[]>();
  for (const receipt of receipts) {
    const batchIds = new Set(receipt.lines.map(({ batchId }) => batchId ?? ''));
    for (const batchId of batchIds) found.set(batchId, [...(found.get(batchId) ?? []), receipt]);
  }
  return found;
}
