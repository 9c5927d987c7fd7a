/*
 * Connects the HTTP paths for goods receipts with the functions that read, enter, correct, post
 * and discard them. Each path names the right it needs; those with an `:id` find their receipt
 * through `byId` before the handler runs. What a handler gets back goes through `answer`, or
 * through `summary` in lists, which turn the stored record into what the client sees.
 */
import type { ReceiptImportRequest } from '@/features/purchasing/invoiceImport/supplierInvoice';
import type {
  GoodsReceipt as ShownReceipt,
  GoodsReceiptRequest,
  ReceiptSummary,
} from '@/features/purchasing/receipts/goodsReceipt';
import { todayIst } from '@/format/dates';

import {
  correctReceipt,
  discardReceipt,
  enterReceipt,
  receiptsAt,
  totalsOf,
  unitsInStock,
  type Correction,
  type GoodsReceipt,
} from './goodsReceipt';
import { importInvoice } from './invoiceImport';
import { lineNames } from './packs';
import { postReceipt, type Acceptance } from './postReceipt';
import { warningsOf } from './receiptWarnings';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';
import { locationPath } from '../stock/location';

export function goodsReceiptRoutes({ get, post, put }: Api, service: Service): void {
  const { state, now } = service;
  const receipts = byId(state.receipts, 'receipt.not_found');
  // A function, so that a service running past midnight works with the new day in India.
  const today = () => todayIst(now());

  get('/purchasing/receipts', 'purchases.view', ({ branch, query }) =>
    pageOf(receiptsAt(state, branch.id, query.status), query, summary),
  );

  get('/purchasing/receipts/:id', 'purchases.view', receipts, answer);

  post('/purchasing/receipts', 'purchases.create', ({ branch, body }) =>
    answer(enterReceipt(state, branch, body as GoodsReceiptRequest, today())),
  );

  post('/purchasing/receipts/imports', 'purchases.create', ({ branch, body }) =>
    importInvoice(service, branch, body as ReceiptImportRequest & { dryRun: boolean }),
  );

  put('/purchasing/receipts/:id', 'purchases.create', receipts, (receipt, { branch, body }) =>
    answer(correctReceipt(state, branch, receipt, body as Correction, today())),
  );

  // Needs the right to approve, unlike entering, correcting and discarding, because this is where
  // goods and debt enter the books.
  post('/purchasing/receipts/:id/post', 'purchases.approve', receipts, (receipt, { branch, body }) =>
    answer(postReceipt(service, receipt, branch, body as Acceptance)),
  );

  post('/purchasing/receipts/:id/discard', 'purchases.create', receipts, (receipt) =>
    answer(discardReceipt(state, receipt)),
  );

  function summary(receipt: GoodsReceipt): ReceiptSummary {
    const { id, number, status, supplierId, supplierInvoiceNumber, supplierInvoiceDate } = receipt;
    const supplierName = state.suppliers.get(supplierId)?.name ?? '';
    // Worked out and not read from the record: a draft with lines of 651 and a printed 650.50 is
    // listed at 650.50, though its stored `roundOff` is still 0.
    const { total } = totalsOf(receipt);
    return { id, number, status, supplierName, supplierInvoiceNumber, supplierInvoiceDate, total };
  }

  // Totals, warnings and stock are derived afresh for each answer, so a draft can gain or lose
  // warnings without being edited, as when its goods near their expiry.
  function answer(receipt: GoodsReceipt): ShownReceipt {
    const { version, supplierId, supplierInvoiceTotal, receivingLocationId, purchaseOrderId, notes } =
      receipt;
    return {
      ...summary(receipt),
      version,
      supplierId,
      supplierInvoiceTotal,
      receivingLocationId,
      receivingLocationName: locationPath(state, receivingLocationId),
      purchaseOrderId,
      purchaseOrderNumber: state.purchaseOrders.get(purchaseOrderId ?? '')?.number ?? null,
      notes,
      supplyType: receipt.isInterState ? 'InterState' : 'IntraState',
      ...totalsOf(receipt),
      warnings: warningsOf(state, receipt, today()),
      lines: receipt.lines.map(({ batchId, cessPercent: _cessPercent, ...line }, index) => ({
        ...line,
        ...lineNames(state, line),
        lineNumber: index + 1,
        unitsInStock: unitsInStock(state, receipt.branchId, batchId),
        locationName: line.locationId && locationPath(state, line.locationId),
      })),
    };
  }
}
