import { deliveryDays } from './deliveryDays';
import type { GoodsReceipt } from './goodsReceipt';
import type { PurchaseOrder } from './purchaseOrder';
import { createState } from '../records/state';

it('takes goods that were billed before their order was sent for ones that came at once', () => {
  const state = createState();
  const lines = [{ productId: 'dolo' }];
  state.purchaseOrders.put({
    id: 'order',
    branchId: 'kothrud',
    sentOn: '2026-02-10',
    lines,
  } as PurchaseOrder);
  const older = {
    id: 'receipt',
    purchaseOrderId: 'order',
    status: 'Posted',
    supplierInvoiceDate: '2026-02-08',
    lines,
  } as GoodsReceipt;
  state.receipts.putBack(older);

  expect(deliveryDays(state, 'kothrud').get('dolo')).toEqual([0]);
});
