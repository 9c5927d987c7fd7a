/*
 * Registers the routes for quoting, posting, listing, reading and printing sales returns. Quoting
 * and posting share one lookup that takes the bill from the body, while reading and printing find
 * the credit note by the id in the path. Both lookups run in addRoute before the handler, which
 * gets the record ready made, together with the record's own branch.
 */
import type { CreditNote } from '@/features/sales/creditNotes/creditNote';
import type {
  ReturnQuote,
  ReturnQuoteRequest,
  SalesReturnRequest,
} from '@/features/sales/returns/salesReturn';

import { quoteReturn } from './priceReturn';
import { printedReturn } from './printedReturn';
import { invoicesById } from './salesInvoice';
import { postReturn, returnsAt, returnSummary } from './salesReturn';
import { printRoutes } from '../printing/printRoutes';
import { ownRecords } from '../records/records';
import type { Api } from '../server/api';
import { byId, inBody } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { permissionsAt } from '../staff/rights';

/** Goods that come back against a bill, and their credit notes. */
export function salesReturnRoutes(api: Api, service: Service): void {
  const { get, post } = api;
  const { state } = service;
  const returns = byId(state.salesReturns, 'sales_return.not_found');
  const itsInvoice = inBody('invoiceId', invoicesById(state));

  post('/sales/returns/quote', 'returns.create', itsInvoice, (invoice, { branch, body }): ReturnQuote =>
    quoteReturn(service, branch, invoice, body as ReturnQuoteRequest),
  );

  post('/sales/returns', 'returns.create', itsInvoice, (invoice, { user, branch, body }): CreditNote =>
    postReturn(service, user, branch, invoice, body as SalesReturnRequest),
  );

  // `invoiceId` is split from the query because it picks the rows here; what remains goes to
  // pageOf.
  get('/sales/returns', 'sales.view', ({ user, branch, query: { invoiceId, ...query } }) => {
    // A customer's account leads to bills of all branches, whichever is selected.
    const mayView = ({ id }: Branch) => permissionsAt(state, user, id).includes('sales.view');
    // Someone with sales.view in two of their three branches gets the bill's returns from those
    // two. Without an invoiceId the search stays in the selected branch.
    const branches = invoiceId ? ownRecords(state.branches, user).filter(mayView) : [branch];
    return pageOf(returnsAt(state, branches, invoiceId), query, returnSummary);
  });

  get('/sales/returns/:id', 'sales.view', returns, (note): CreditNote => note);

  printRoutes(api, state, '/sales/returns', 'sales.view', returns, printedReturn);
}
