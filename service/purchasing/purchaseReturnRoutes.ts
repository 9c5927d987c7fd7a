/*
 * Registers the endpoints for listing, reading, creating and printing returns to suppliers, and
 * for the stock that may go back because of its expiry. Lookups made with byId are handed to the
 * routes, so a handler works on a record and not on an id. The list uses the short summary, while
 * reading one return and creating one both give the full answer, which is built on that same
 * summary.
 */
import type {
  PurchaseReturn as ShownReturn,
  PurchaseReturnRequest,
  PurchaseReturnSummary,
} from '@/features/purchasing/returns/purchaseReturn';
import { todayIst } from '@/format/dates';

import { expiryCandidates } from './expiryCandidates';
import { billSums } from './goodsReceipt';
import { printedDebitNote } from './printedDebitNote';
import { returnGoods, returnsFrom, type PurchaseReturn } from './purchaseReturn';
import { printRoutes } from '../printing/printRoutes';
import type { Api } from '../server/api';
import { byId, inBody } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';
import { locationPath } from '../stock/location';

/** Goods that go back to their suppliers, and the debit notes for them. */
export function purchaseReturnRoutes(api: Api, service: Service): void {
  const { get, post } = api;
  const { state, now } = service;
  const returns = byId(state.purchaseReturns, 'purchase_return.not_found');
  // The receipt's id comes in the request body here, not in the path.
  const itsReceipt = inBody('receiptId', byId(state.receipts, 'receipt.not_found'));

  get('/purchasing/returns', 'purchases.view', ({ branch, query }) =>
    pageOf(returnsFrom(state, branch.id), query, summary),
  );

  // This path would also fit the pattern with :id below, so a router that matches in order needs
  // it first.
  get('/purchasing/returns/expiry-candidates', 'purchases.approve', ({ branch }) =>
    expiryCandidates(state, branch, todayIst(now())),
  );

  get('/purchasing/returns/:id', 'purchases.view', returns, answer);

  post('/purchasing/returns', 'purchases.approve', itsReceipt, (receipt, { branch, body }) =>
    answer(returnGoods(service, receipt, branch, body as PurchaseReturnRequest)),
  );

  printRoutes(api, state, '/purchasing/returns', 'purchases.view', returns, printedDebitNote);

  // Names are looked up at the time of the request. A supplier that isn't found gives an empty
  // name and a receipt that isn't found gives null, so one gap doesn't break the whole list.
  function summary(made: PurchaseReturn) {
    const { id, number, supplierId, receiptId, returnedOn, reason } = made;
    return {
      id,
      number,
      supplierName: state.suppliers.get(supplierId)?.name ?? '',
      receiptNumber: state.receipts.get(receiptId)?.number ?? null,
      returnedOn,
      reason,
      total: billSums(made).total,
    } satisfies PurchaseReturnSummary;
  }

  // The sums are spread after the summary and set total again, to the same value, since both come
  // from billSums. A line's number is its place in the return, counted from 1, and goods taken
  // from several locations show their paths joined by commas.
  function answer(made: PurchaseReturn): ShownReturn {
    const { notes, receiptId, isInterState, lines } = made;
    return {
      ...summary(made),
      notes,
      receiptId,
      supplierInvoiceNumber: state.receipts.get(receiptId)?.supplierInvoiceNumber ?? null,
      supplyType: isInterState ? 'InterState' : 'IntraState',
      ...billSums(made),
      lines: lines.map(({ productId, batchNumber, expiryDate, quantity, locationIds, total }, index) => ({
        lineNumber: index + 1,
        productName: state.products.get(productId)?.name ?? '',
        batchNumber,
        expiryDate,
        quantity,
        locationName: locationIds.map((id) => locationPath(state, id)).join(', '),
        total,
      })),
    };
  }
}
