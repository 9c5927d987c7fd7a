/*
 * Builds the input of goods receipt tests: a bill and the lines on it. A test takes typedBill for
 * the head, fills its lines with billedLine, and passes only the fields it cares about as changes.
 * These are spread last, so they win over the defaults.
 */
import type { GoodsReceiptRequest, ReceiptRequestLine } from '@/features/purchasing/receipts/goodsReceipt';

import type { Product } from '../catalog/product';
import { SHOWCASE } from '../demo/showcase';
import type { State } from '../records/state';

export function productNamed({ products }: State, name: string): Product {
  const [product] = products.where({ name });
  // Failing here with the name is clearer than a later error about an undefined product.
  if (!product) throw new Error(`There is no ${name}`);
  return product;
}

/** A line for tests: ten strips of a medicine and two free ones, for ₹140 and GST. */
export function billedLine(
  state: State,
  name: string = SHOWCASE.everyday,
  changes: Partial<ReceiptRequestLine> = {},
): ReceiptRequestLine {
  // The amounts behind the ₹140: 10 packs at 14.50 make 145, less a discount of 5 in rupees. The
  // two free packs add nothing. The pack is the first one of the product.
  const { id: productId, packs } = productNamed(state, name);
  return {
    productId,
    packId: packs[0]?.id ?? '',
    batchNumber: 'PC9001',
    expiryDate: '2028-12-31',
    mrp: 21,
    mrpPackId: null,
    quantity: 10,
    freeQuantity: 2,
    ratePerPack: 14.5,
    discount: 5,
    treatment: null,
    ratePercent: null,
    cessPercent: null,
    sellPrice: null,
    ...changes,
  };
}

/** The bill of a distributor as Kothrud types it in. */
export function typedBill({ suppliers }: State, changes: Partial<GoodsReceiptRequest>): GoodsReceiptRequest {
  // The bill has no lines until changes brings some.
  return {
    branchId: 'kothrud',
    supplierId: suppliers.where({ name: 'Matoshree Distributors' })[0]?.id ?? '',
    supplierInvoiceNumber: 'MD/9001',
    supplierInvoiceDate: '2026-03-10',
    receivingLocationId: null,
    supplierInvoiceTotal: null,
    notes: null,
    purchaseOrderId: null,
    lines: [],
    ...changes,
  };
}
