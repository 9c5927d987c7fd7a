import type { Invoice } from './invoice';
import { postSale, type InvoiceRequest } from './postSale';
import { priceSale } from './priceSale';
import { printedInvoice } from './printedInvoice';
import { quoteAnswer } from './quoteAnswer';
import type { SaleRequest } from './saleRequest';
import { documentHtml } from '../printing/documentHtml';
import { documentText } from '../printing/documentText';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { receiptWidth } from '../setup/printerProfiles';
import { branchesOf } from '../staff/rights';
import type { User } from '../staff/user';

/** Selling at the counter, and the bills that came of it. */
export function saleRoutes({ get, post }: Api, service: Service): void {
  const { state } = service;

  post('/sales/quote', 'sales.create', ({ user, branch = refuse('branch.required'), body }) =>
    quoteAnswer(priceSale(service, user, branch, body as SaleRequest)),
  );

  post('/sales/invoices', 'sales.create', ({ user, branch = refuse('branch.required'), body }) =>
    postSale(service, user, branch, body as InvoiceRequest),
  );

  function invoiceOf(user: User, id = ''): Invoice {
    const invoice = state.invoices.get(id);
    const isTheirs = branchesOf(state, user).some((branch) => branch.id === invoice?.branchId);
    return invoice && isTheirs ? invoice : refuse('sales.invoice_not_found');
  }

  get('/sales/invoices/:id', 'sales.view', ({ user, params }) => invoiceOf(user, params.id));

  get('/sales/invoices/:id/print/html', 'sales.view', ({ user, params, reply }) => {
    reply.type('text/html; charset=utf-8');
    return documentHtml(printedInvoice(invoiceOf(user, params.id), state));
  });

  get('/sales/invoices/:id/print/text', 'sales.view', ({ user, params, query, reply }) => {
    reply.type('text/plain; charset=utf-8');
    return documentText(printedInvoice(invoiceOf(user, params.id), state), receiptWidth(state, query));
  });
}
