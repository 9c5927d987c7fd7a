/*
 * Checks the days that deliveryDays counts from the sending of an order to the bill that brought
 * its goods. The cases differ only in the date of the bill.
 */
import { deliveryDays } from './deliveryDays';
import type { GoodsReceipt } from './goodsReceipt';
import type { PurchaseOrder } from './purchaseOrder';
import { createState } from '../records/state';

// Against an order sent on 10 February, 8 February gives -2, which is raised to 0, and 14 February
// gives 4. 1 July is 141 days later, so no entry is made.
it.each([
  ['at once, when they were billed before their order was sent', '2026-02-08', [0]],
  ['in four days', '2026-02-14', [4]],
  ['in no time that tells anything, when the order was forgotten for months', '2026-07-01', undefined],
])('takes goods to have come %s', (_case, supplierInvoiceDate, days) => {
  const state = createState();
  const lines = [{ productId: 'dolo' }];
  const order = { id: 'order', branchId: 'kothrud', sentOn: '2026-02-10', lines };
  state.purchaseOrders.put(order as PurchaseOrder);
  const receipt = { id: 'receipt', purchaseOrderId: 'order', status: 'Posted', supplierInvoiceDate, lines };
  state.receipts.putBack(receipt as GoodsReceipt);

  expect(deliveryDays(state, 'kothrud').get('dolo')).toEqual(days);
});
