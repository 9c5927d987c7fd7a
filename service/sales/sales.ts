/*
 * Registers the routes that quote, post, read and print a sale. Quoting and posting need the right
 * to create sales, reading and printing the right to view them. Both prints start from the same
 * document made by `printedInvoice` and differ in how it is rendered.
 */
import type { SaleQuote } from '@/features/billing/quote/saleQuote';
import type { SalesInvoice } from '@/features/sales/invoices/salesInvoice';

import { postSale, type InvoiceRequest } from './postSale';
import { priceSale } from './priceSale';
import { printedInvoice } from './printedInvoice';
import { quoteAnswer } from './quoteAnswer';
import type { SaleRequest } from './saleRequest';
import { documentHtml } from '../printing/documentHtml';
import { documentText } from '../printing/documentText';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';
import { receiptWidth } from '../setup/printerProfiles';

/** Selling at the counter, and the bills that came of it. */
export function saleRoutes({ get, post }: Api, service: Service): void {
  const { state } = service;
  // Shared by the three routes with an id, so that an unknown one is refused with the same message
  // key everywhere.
  const invoices = byId(state.invoices, 'sales.invoice_not_found');

  post('/sales/quote', 'sales.create', ({ user, branch, body }): SaleQuote =>
    quoteAnswer(priceSale(service, user, branch, body as SaleRequest)),
  );

  post('/sales/invoices', 'sales.create', ({ user, branch, body }): SalesInvoice =>
    postSale(service, user, branch, body as InvoiceRequest),
  );

  get('/sales/invoices/:id', 'sales.view', invoices, (invoice): SalesInvoice => invoice);

  get('/sales/invoices/:id/print/html', 'sales.view', invoices, (invoice, { reply }): string => {
    // The handler returns a bare string, so the type has to tell the browser to show it as a page.
    reply.type('text/html; charset=utf-8');
    return documentHtml(printedInvoice(invoice, state));
  });

  // Plain text has its columns laid out here and not by the reader, so the paper width must be
  // known beforehand; it depends on the query and the records.
  get('/sales/invoices/:id/print/text', 'sales.view', invoices, (invoice, { query, reply }): string => {
    reply.type('text/plain; charset=utf-8');
    return documentText(printedInvoice(invoice, state), receiptWidth(state, query));
  });
}
