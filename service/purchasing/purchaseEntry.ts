/*
 * Works out the ledger entry with which a receipt charges its supplier's account, and leaves
 * storing it to the caller.
 */
import { addDays } from '@/format/days';

import { totalsOf, type Receipt } from './receipt';
import type { LedgerEntry } from '../ledger/ledgerEntry';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';

/** What a posted receipt puts on the supplier's account. */
export function purchaseEntry(state: State, receipt: Receipt): LedgerEntry {
  const { id, branchId, supplierId, supplierInvoiceNumber, supplierInvoiceDate } = receipt;
  // The entry can't do without the supplier, whose payment terms set the due date: counted from
  // the invoice date, 30 days make 1 March into 31 March.
  const supplier = state.suppliers.get(supplierId) ?? refuse('supplier.not_found');
  return {
    id,
    organizationId: supplier.organizationId,
    branchId,
    partyId: supplierId,
    type: 'Purchase',
    date: supplierInvoiceDate,
    dueDate: addDays(supplierInvoiceDate, supplier.paymentTermsDays),
    amount: totalsOf(receipt).total,
    reference: supplierInvoiceNumber,
    sourceId: id,
    paymentMethodId: null,
  };
}
