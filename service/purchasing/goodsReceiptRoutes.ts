import type { ReceiptImportRequest } from '@/features/purchasing/invoiceImport/supplierInvoice';
import {
  byBillDate,
  mayChange,
  type GoodsReceipt as ShownReceipt,
  type GoodsReceiptRequest,
  type ReceiptSummary,
} from '@/features/purchasing/receipts/goodsReceipt';
import { todayIst } from '@/format/dates';

import { checkReceipt, enterReceipt, totalsOf, type GoodsReceipt } from './goodsReceipt';
import { importInvoice } from './invoiceImport';
import { lineNames } from './packs';
import { postReceipt } from './postReceipt';
import { warningsOf } from './receiptWarnings';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { pageOf } from '../server/pageOf';
import { checkPart, refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { locationPath } from '../stock/location';
import { exactQuantity } from '../stock/quantity';

export function goodsReceiptRoutes({ get, post, put }: Api, service: Service): void {
  const { state, now } = service;
  const receipts = byId(state.receipts, 'receipt.not_found');
  const today = () => todayIst(now());

  get('/purchasing/receipts', 'purchases.view', ({ branch, query }) => {
    const listed = state.receipts
      .where({ branchId: branch.id })
      .filter(({ status }) => !query.status || status === query.status)
      .reverse()
      .sort(byBillDate);
    return pageOf(listed, query, summary);
  });

  get('/purchasing/receipts/:id', 'purchases.view', receipts, answer);

  post('/purchasing/receipts', 'purchases.create', ({ branch, body }) =>
    answer(enterReceipt(state, branch, body as GoodsReceiptRequest, today())),
  );

  post('/purchasing/receipts/imports', 'purchases.create', ({ branch, body }) =>
    importInvoice(service, branch, body as ReceiptImportRequest & { dryRun: boolean }),
  );

  put('/purchasing/receipts/:id', 'purchases.create', receipts, (receipt, { branch, body }) => {
    if (!mayChange(receipt)) refuse('receipt.not_draft');
    const version = nextVersion(receipt, body);
    const { receipt: given } = body as { receipt: GoodsReceiptRequest };
    const written = checkPart('receipt', () => checkReceipt(state, branch, given, today(), receipt));
    return answer(state.receipts.put({ ...receipt, ...written, version }));
  });

  post('/purchasing/receipts/:id/post', 'purchases.approve', receipts, (receipt, { branch, body }) => {
    const { acceptWarnings } = body as { acceptWarnings?: boolean };
    return answer(postReceipt(service, receipt, branch, { acceptWarnings: acceptWarnings === true }));
  });

  post('/purchasing/receipts/:id/discard', 'purchases.create', receipts, (receipt) => {
    if (!mayChange(receipt)) refuse('receipt.not_draft');
    return answer(state.receipts.put({ ...receipt, status: 'Discarded', version: receipt.version + 1 }));
  });

  function summary(receipt: GoodsReceipt): ReceiptSummary {
    const { id, number, status, supplierId, supplierInvoiceNumber, supplierInvoiceDate } = receipt;
    const supplierName = state.suppliers.get(supplierId)?.name ?? '';
    const { total } = totalsOf(receipt);
    return { id, number, status, supplierName, supplierInvoiceNumber, supplierInvoiceDate, total };
  }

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
        unitsInStock: batchId === null ? null : unitsInStock(state, receipt.branchId, batchId),
        locationName: line.locationId && locationPath(state, line.locationId),
      })),
    };
  }
}

function unitsInStock({ stock }: State, branchId: string, batchId: string): number {
  return exactQuantity(stock.where({ branchId, batchId }).reduce((sum, { quantity }) => sum + quantity, 0));
}
