import type { SalesReturn as CreditNote, ReturnedLine } from '@/features/sales/creditNotes/creditNote';

import type { Invoice, InvoiceLine } from './invoice';

/** A credit note, as it was on its day. */
export interface SalesReturn
  extends
    CreditNote,
    Pick<
      Invoice,
      | 'branchId'
      | 'createdAt'
      | 'createdByName'
      | 'supplyType'
      | 'taxableTotal'
      | 'cgstTotal'
      | 'sgstTotal'
      | 'igstTotal'
      | 'roundOff'
    > {
  invoiceId: string;
  lines: (ReturnedLine &
    Pick<InvoiceLine, 'productId' | 'hsnCode' | 'expiryDate' | 'ratePercent'> & {
      /** The line of the bill, and what had come back of it before; older credit notes don't say it. */
      invoiceLineNumber?: number;
      netBefore?: number;
      unitsBefore?: number;
    })[];
}
