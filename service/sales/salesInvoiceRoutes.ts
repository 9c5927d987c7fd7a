/*
 * Connects the addresses for quoting, posting, reading, cancelling and printing bills with the
 * functions that do the work, each under its own permission. Routes with an `:id` get their bill
 * from one shared lookup. Full bills go out through `invoiceAnswer`, which removes the cost of the
 * goods.
 */
import type { PaidSale, SaleRequest } from '@/features/billing/bill/saleRequest';
import type { SaleQuote } from '@/features/billing/quote/saleQuote';
import type { SalesInvoice } from '@/features/sales/invoices/salesInvoice';

import { postSale } from './postSale';
import { printedInvoice } from './printedInvoice';
import { prepareSale, quoteAnswer } from './saleQuote';
import { cancelInvoice, invoiceAnswer, invoicesById, invoicesOfDay, invoiceSummary } from './salesInvoice';
import { cancelReason } from '../money/cancelReason';
import { printRoutes } from '../printing/printRoutes';
import type { Api } from '../server/api';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';

/** Selling at the counter, and the bills that came of it. */
export function salesInvoiceRoutes(api: Api, service: Service): void {
  const { get, post } = api;
  const { state } = service;
  const invoices = invoicesById(state);

  post('/sales/quote', 'sales.create', ({ user, branch, body }): SaleQuote =>
    quoteAnswer(prepareSale(service, user, branch, body as SaleRequest)),
  );

  post('/sales/invoices', 'sales.create', ({ user, branch, body }): SalesInvoice =>
    invoiceAnswer(state, postSale(service, user, branch, body as PaidSale)),
  );

  // `date` is taken out of the query, and the rest goes to `pageOf`. Without a date it is
  // undefined, so `invoicesOfDay` falls back to today.
  get('/sales/invoices', 'sales.view', ({ branch, query: { date, ...query } }) =>
    pageOf(invoicesOfDay(service, branch, date), query, invoiceSummary),
  );

  get('/sales/invoices/:id', 'sales.view', invoices, (invoice): SalesInvoice =>
    invoiceAnswer(state, invoice),
  );

  // The reason is read before `cancelInvoice` runs, so a refused one changes nothing.
  post('/sales/invoices/:id/cancel', 'sales.cancel', invoices, (invoice, { branch, body }): SalesInvoice =>
    invoiceAnswer(state, cancelInvoice(service, branch, invoice, cancelReason('sales', body))),
  );

  printRoutes(api, state, '/sales/invoices', 'sales.view', invoices, printedInvoice);
}
