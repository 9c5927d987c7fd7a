import type { ApiClient } from '@/api/createApiClient';
import type { PagedResult } from '@/components/lists/pagePaths';
import type { Rupees } from '@/format/money';

import type { InvoicePayment } from '../invoices/salesInvoice';

/** What came back against a bill, and how the money went back. */
export interface CreditNote {
  id: string;
  number: string;
  /** YYYY-MM-DD */
  returnDate: string;
  /** All that was given back. */
  refund: Rupees;
  /** The part of it that went to the customer's account. */
  creditedToAccount: Rupees;
  /** A reason that we don't know is shown as it came. */
  reason: string;
  invoiceId: string | null;
  invoiceNumber: string;
  notes: string | null;
  lines: ReturnedLine[];
  /** Without what went to the account. */
  refunds: Omit<InvoicePayment, 'change'>[];
}

export interface ReturnedLine {
  lineNumber: number;
  productName: string;
  /** In the product's base unit. */
  units: number;
  batchNumber: string;
  net: Rupees;
  /** Whether the goods went back on the shelf; else they were written off. */
  restock: boolean;
}

/** What lists tell of a credit note. */
export type CreditNoteSummary = Pick<
  CreditNote,
  'id' | 'number' | 'invoiceNumber' | 'returnDate' | 'refund' | 'reason'
>;

export function fetchCreditNote(api: ApiClient, id: string): Promise<CreditNote> {
  return api.get(`/api/v1/sales/returns/${id}`);
}

/** The branch's 50 latest credit notes. */
export function fetchCreditNotes(api: ApiClient, branchId: string): Promise<PagedResult<CreditNoteSummary>> {
  return api.get(`/api/v1/sales/returns?branchId=${branchId}&pageSize=50`);
}

export function fetchCreditNotesOf(
  api: ApiClient,
  invoiceId: string,
): Promise<PagedResult<CreditNoteSummary>> {
  return api.get(`/api/v1/sales/returns?invoiceId=${invoiceId}&pageSize=20`);
}
