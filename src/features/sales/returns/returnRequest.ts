import type { ApiClient } from '@/api/createApiClient';

import type { CreditNote } from '../creditNotes/creditNote';

/** What comes back of one line of the bill. */
export interface ReturnLineRequest {
  invoiceLineNumber: number;
  /** In the product's base unit. */
  units: number;
  /** It goes back on the shelf; else it is written off. */
  restock: boolean;
}

export interface ReturnQuoteRequest {
  invoiceId: string;
  lines: ReturnLineRequest[];
}

/** What a return would be worth now, in rupees. */
export interface ReturnQuote {
  /** The value of the goods. */
  total: number;
  /** What rounding adds to it; negative when it takes off. */
  roundOff: number;
  /** What is due back. */
  refund: number;
}

export interface SalesReturnRequest extends ReturnQuoteRequest {
  reason: string;
  notes: string | null;
  refunds: ReturnRefund[];
  /** What the cashier saw; the server refuses when it has changed meanwhile. */
  expectedRefund: number;
}

/** How some of the money goes back. */
export interface ReturnRefund {
  paymentMethodId: string;
  amount: number;
  reference: string | null;
  tendered: null;
}

export function quoteReturn(api: ApiClient, request: ReturnQuoteRequest): Promise<ReturnQuote> {
  return api.post('/api/v1/sales/returns/quote', request, { asks: true });
}

export function saveReturn(
  api: ApiClient,
  request: SalesReturnRequest,
  idempotencyKey: string,
): Promise<CreditNote> {
  return api.post('/api/v1/sales/returns', request, { idempotencyKey });
}
