/*
 * Takes demo purchase orders through the same steps as real ones: drafted, sent, partly or fully
 * received, then closed or cancelled. Each step runs against the demo as it stood some days ago,
 * so the dates of an order follow one another. The lines come from what each supplier last
 * delivered, so earlier purchases must already be in the state.
 */
import { addDays } from '@/format/dates';

import type { Demo } from './demo';
import { BRANCHES } from './organizations';
import { entered, lineOf, MAIN_SUPPLIER, newBatch, SECOND_SUPPLIER } from './purchases';
import { createRandom } from './random';
import { SHOWCASE } from './showcase';
import { monthEnd } from './stock';
import { defaultPackOf } from '../catalog/pack';
import { lastPurchases } from '../purchasing/lastPurchases';
import { postReceipt } from '../purchasing/postReceipt';
import {
  cancelOrder,
  closeOrder,
  draftOrder,
  sendOrder,
  type PurchaseOrder,
} from '../purchasing/purchaseOrder';
import type { Supplier } from '../suppliers/supplier';

const [BRANCH] = BRANCHES;

interface DemoOrder {
  /**
   * The supplier's name, not its id; it is looked up by name.
   */
  supplier: string;
  /** Undefined for a draft. */
  sentDaysAgo?: number;
  /** Days from today until the goods are expected, negative when that day has passed; null without a date. */
  expectedIn: number | null;
  /**
   * A number of different products, not of packs.
   */
  products: number;
  /** How many of the order's products have come. */
  received?: number;
  /**
   * Runs last, on the order as it is after any goods have come.
   */
  end?: typeof closeOrder;
  notes?: string;
}

/** The oldest first. */
const ORDERS: DemoOrder[] = [
  { supplier: MAIN_SUPPLIER, sentDaysAgo: 34, expectedIn: -31, products: 4, received: 4 },
  { supplier: SECOND_SUPPLIER, sentDaysAgo: 27, expectedIn: -24, products: 3, received: 2, end: closeOrder },
  { supplier: SECOND_SUPPLIER, sentDaysAgo: 20, expectedIn: null, products: 1, end: cancelOrder },
  { supplier: MAIN_SUPPLIER, sentDaysAgo: 9, expectedIn: -2, products: 3 },
  { supplier: SECOND_SUPPLIER, sentDaysAgo: 5, expectedIn: 1, products: 5, received: 2 },
  {
    supplier: MAIN_SUPPLIER,
    sentDaysAgo: 1,
    expectedIn: 4,
    products: 2,
    notes: 'With the Thursday van, please.',
  },
  { supplier: SECOND_SUPPLIER, expectedIn: 6, products: 3 },
];

/**
 * Orders for products that the supplier has brought before. Products of the showcase are left out, so that
 * they stay as described there.
 */
export function demoOrders(demo: Demo): void {
  // A generator of its own, so draws made elsewhere do not change these orders.
  const random = createRandom('orders');
  const shown = Object.values(SHOWCASE) as string[];
  // Copied before the loop, because receipts posted for one order would otherwise change what
  // counts as last bought for the next.
  const bought = [...lastPurchases(demo.state, BRANCH.organizationId)];
  for (const { supplier: name, products: count, ...course } of ORDERS) {
    const supplier = demo.state.suppliers.where({ name })[0] as Supplier;
    // A product stays in only if this supplier brought it last and it has a default pack.
    const usual = bought.flatMap(([productId, { supplierId, ratePerPack }]) => {
      const product = demo.state.products.get(productId);
      const pack = product && defaultPackOf(product);
      const isUsual = supplierId === supplier.id && pack && !shown.includes(product.name);
      return isUsual ? [{ productId, packId: pack.id, ratePerPack }] : [];
    });
    // With 10 usual products and 3 wanted, the start is at most 7, so the slice is never short.
    const first = random.between(0, usual.length - count);
    const lines = usual
      .slice(first, first + count)
      .map((line) => ({ ...line, quantity: 5 * random.between(1, 6) }));
    placeOrder(demo, supplier, lines, course);
  }
}

/**
 * An order sent 27 days ago gets its goods 24 days ago and is closed 23 days ago. One that is
 * received must be sent at least 3 days back, one with an end at least 4, or the step would lie in
 * the future.
 */
function placeOrder(
  demo: Demo,
  supplier: Supplier,
  lines: Parameters<typeof draftOrder>[2]['lines'],
  { sentDaysAgo, expectedIn, received = 0, end, notes = '' }: Omit<DemoOrder, 'supplier' | 'products'>,
): void {
  const { state, today, past } = demo;
  const expectedOn = expectedIn === null ? null : addDays(today, expectedIn);
  const draft = draftOrder(state, BRANCH, {
    branchId: BRANCH.id,
    supplierId: supplier.id,
    expectedOn,
    notes,
    lines,
  });
  if (sentDaysAgo === undefined) return;
  let order = sendOrder(past(sentDaysAgo), draft, BRANCH);
  // The order is replaced by the one that receiving returns, so the end step does not work on an
  // outdated copy.
  if (received > 0) order = receive(demo, supplier, order, received, sentDaysAgo - 3);
  end?.(past(sentDaysAgo - 4), order);
}

function receive(
  demo: Demo,
  supplier: Supplier,
  order: PurchaseOrder,
  count: number,
  daysAgo: number,
): PurchaseOrder {
  const { state, today, past } = demo;
  // Takes the first lines only: with 2 of 3 received, the last stays outstanding.
  const lines = order.lines.slice(0, count).flatMap(({ productId, quantity, ratePerPack }, index) => {
    const product = state.products.get(productId);
    if (!product) return [];
    const batch = newBatch(product, `PO${daysAgo}${index + 1}`, monthEnd(today, 20));
    // The ordered rate wins, even when it is 0; the batch's own rate is used only if the order has
    // none.
    return [lineOf(product, quantity, { ...batch, ratePerPack: ratePerPack ?? batch.ratePerPack })];
  });
  const receipt = entered(state, {
    supplier,
    invoiceNumber: `${supplier.id.toUpperCase()}/${1500 - daysAgo}`,
    date: addDays(today, -daysAgo),
    lines,
    purchaseOrderId: order.id,
  });
  postReceipt(past(daysAgo), state.receipts.put(receipt), BRANCH, { acceptWarnings: true });
  // Read again from the state, since the order passed in dates from before the posting.
  return state.purchaseOrders.get(order.id) as PurchaseOrder;
}
