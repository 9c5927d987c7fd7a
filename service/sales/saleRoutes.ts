/*
 * Registers the routes for quoting, posting, listing, reading, cancelling and printing sales, each
 * under a permission. Routes with an id share one invoice lookup, which hands the handler the
 * record itself. Whole invoices leave through `answer`, which drops the cost of the goods, and the
 * day's list through `summary`.
 */
import type { PaidSale, SaleRequest } from '@/features/billing/bill/saleRequest';
import type { SaleQuote } from '@/features/billing/quote/saleQuote';
import { latestFirst } from '@/features/sales/dayList/dayInvoices';
import type { InvoiceSummary, SalesInvoice } from '@/features/sales/invoices/salesInvoice';
import { todayIst } from '@/format/dates';

import { cancelInvoice, reversalOf } from './cancelInvoice';
import { postSale } from './postSale';
import { prepareSale } from './priceSale';
import { printedInvoice } from './printedInvoice';
import { quoteAnswer } from './quoteAnswer';
import { invoicesById, type Invoice } from './salesInvoice';
import { cancelReason } from '../money/cancelReason';
import { printRoutes } from '../printing/printRoutes';
import type { Api } from '../server/api';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';

/** Selling at the counter, and the bills that came of it. */
export function saleRoutes(api: Api, service: Service): void {
  const { get, post } = api;
  const { state, now } = service;
  const invoices = invoicesById(state);

  post('/sales/quote', 'sales.create', ({ user, branch, body }): SaleQuote =>
    quoteAnswer(prepareSale(service, user, branch, body as SaleRequest)),
  );

  post('/sales/invoices', 'sales.create', ({ user, branch, body }): SalesInvoice =>
    answer(postSale(service, user, branch, body as PaidSale)),
  );

  get('/sales/invoices', 'sales.view', ({ branch, query: { date, ...query } }) => {
    // Without a date the list is for today by Indian time, not by the server's time zone. The date
    // is taken out of the query, and the rest goes on to the paging.
    const ofDay = state.invoices.where({ branchId: branch.id, invoiceDate: date ?? todayIst(now()) });
    return pageOf(ofDay.sort(latestFirst), query, summary);
  });

  get('/sales/invoices/:id', 'sales.view', invoices, answer);

  // The reason is read from the body before `cancelInvoice` is called, as it is one of its
  // arguments.
  post('/sales/invoices/:id/cancel', 'sales.cancel', invoices, (invoice, { branch, body }): SalesInvoice =>
    answer(cancelInvoice(service, branch, invoice, cancelReason('sales', body))),
  );

  printRoutes(api, state, '/sales/invoices', 'sales.view', invoices, printedInvoice);

  /** Who bills doesn't learn what the goods had cost. */
  function answer(invoice: Invoice): SalesInvoice {
    // Worked out anew for each answer, since every return changes what cancelling would still give
    // back.
    const { money } = reversalOf(invoice, state.salesReturns.where({ invoiceId: invoice.id }));
    const lines = invoice.lines.map(({ cost: _cost, ...line }) => line);
    // `lines` must follow the spread, or the stored lines with their cost would replace the
    // stripped ones.
    return { ...invoice, lines, dueOnCancelling: money };
  }
}

/**
 * Names its fields one by one, so a field added to the invoice doesn't reach the list by itself.
 */
function summary(invoice: Invoice): InvoiceSummary {
  const { id, number, status, createdAt, customerName, payable, creditAmount } = invoice;
  return { id, number, status, createdAt, customerName, payable, creditAmount };
}
