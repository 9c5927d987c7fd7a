/*
 * Connects the purchase order routes to the functions that do the work, and shapes what they give
 * back. Each route names the permission it needs; those with an id also go through a shared
 * lookup, which hands the order to the handler. Changes answer with the full order as it now
 * stands, so a client gets the new version for its next correction, while the list carries short
 * summaries.
 */
import type {
  PurchaseOrder as ShownOrder,
  PurchaseOrderInput,
  PurchaseOrderSummary,
} from '@/features/purchasing/orders/purchaseOrder';
import { todayIst } from '@/format/dates';

import { lowStockSuggestions } from './lowStockSuggestions';
import { lineNames } from './packs';
import {
  cancelOrder,
  closeOrder,
  correctOrder,
  draftOrder,
  ordersAt,
  outstandingUnits,
  sendOrder,
  type Correction,
  type PurchaseOrder,
} from './purchaseOrder';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';

export function purchaseOrderRoutes({ get, post, put }: Api, service: Service): void {
  const { state, now } = service;
  const orders = byId(state.purchaseOrders, 'purchase_order.not_found');

  get('/purchasing/orders', 'purchases.view', ({ branch, query }) =>
    pageOf(ordersAt(state, branch.id), query, summary),
  );

  get('/purchasing/orders/suggestions', 'purchases.create', ({ branch }) =>
    lowStockSuggestions(state, branch, todayIst(now())),
  );

  get('/purchasing/orders/:id', 'purchases.view', orders, answer);

  // The cast checks nothing at run time; `draftOrder` refuses input that doesn't fit.
  post('/purchasing/orders', 'purchases.create', ({ branch, body }) =>
    answer(draftOrder(state, branch, body as PurchaseOrderInput)),
  );

  put('/purchasing/orders/:id', 'purchases.create', orders, (order, { branch, body }) =>
    answer(correctOrder(state, branch, order, body as Correction)),
  );

  // Sending, closing and cancelling need approval rights, unlike writing and correcting.
  post('/purchasing/orders/:id/send', 'purchases.approve', orders, (order, { branch }) =>
    answer(sendOrder(service, order, branch)),
  );

  post('/purchasing/orders/:id/close', 'purchases.approve', orders, (order) =>
    answer(closeOrder(service, order)),
  );

  post('/purchasing/orders/:id/cancel', 'purchases.approve', orders, (order) =>
    answer(cancelOrder(service, order)),
  );

  function summary({
    id,
    number,
    status,
    supplierId,
    expectedOn,
    lines,
  }: PurchaseOrder): PurchaseOrderSummary {
    // An order whose supplier can't be found is still listed, with an empty name.
    const supplierName = state.suppliers.get(supplierId)?.name ?? '';
    return { id, number, status, supplierName, expectedOn, lineCount: lines.length };
  }

  // Adds what isn't stored with the order: names, line numbers from 1 and outstanding units. The
  // latter depend on the status, so a closed order shows 0 whatever is missing.
  function answer(order: PurchaseOrder): ShownOrder {
    const { version, supplierId, sentOn, notes } = order;
    return {
      ...summary(order),
      version,
      supplierId,
      supplierPhone: state.suppliers.get(supplierId)?.phone ?? null,
      sentOn,
      notes,
      lines: order.lines.map((line, index) => ({
        ...line,
        ...lineNames(state, line),
        lineNumber: index + 1,
        outstandingUnits: outstandingUnits(order, line),
      })),
    };
  }
}
