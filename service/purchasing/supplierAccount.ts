import type { AccountPayment } from '@/features/ledger/accountPayment';
import type { Payable } from '@/features/purchasing/payables/payable';
import {
  latestFirst,
  type OpeningBalance,
  type SupplierPayment as ShownPayment,
} from '@/features/purchasing/supplierAccount/supplierAccount';
import { addDays, isIsoDate } from '@/format/dates';
import { optional } from '@/format/typed';

import { totalsOf, type GoodsReceipt } from './goodsReceipt';
import { acceptPayment, cancelPayment } from '../ledger/accountPayment';
import { accountOf, duesOf } from '../ledger/dues';
import { openingBalance, type LedgerEntry } from '../ledger/ledgerEntry';
import { isAmount } from '../money/amounts';
import { ownRecord, ownRecords } from '../records/records';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import type { User } from '../staff/user';
import type { Supplier } from '../suppliers/supplier';

/** Money that a supplier was paid. */
export interface SupplierPayment extends ShownPayment {
  branchId: string;
  supplierId: string;
  notes: string | null;
}

export interface PaymentRequest extends Omit<AccountPayment, 'date'> {
  supplierId: string;
  paidOn: string;
  notes: string | null;
}

/** What the business owes each of its suppliers; negative when it has paid ahead. */
export function payablesOf(state: State, user: User, today: string): Payable[] {
  return ownRecords(state.suppliers, user).map(({ id, name }) => ({
    supplierId: id,
    supplierName: name,
    ...duesOf(accountOf(state.supplierLedger, id), today),
  }));
}

/** Opens a supplier's account with what was owed on a past day. This can be done once. */
export function enterOpeningBalance(
  { supplierLedger }: State,
  supplier: Supplier,
  { amount, asOf, dueDate }: OpeningBalance,
  today: string,
): void {
  if (!isAmount(amount) || amount === 0) refuse('supplier_ledger.amount_invalid', { field: 'amount' });
  if (!isIsoDate(asOf) || asOf > today) refuse('supplier_ledger.opening_date_future');
  const { id: partyId, name: supplierName } = supplier;
  if (supplierLedger.where({ partyId, type: 'OpeningBalance' }).length > 0) {
    refuse('supplier_ledger.opening_exists', { values: { supplierName } });
  }
  supplierLedger.put(openingBalance(supplier, asOf, amount, dueDate ?? undefined));
}

/** What a posted receipt puts on the supplier's account. */
export function purchaseEntry(state: State, receipt: GoodsReceipt): LedgerEntry {
  const { id, branchId, supplierId, supplierInvoiceNumber, supplierInvoiceDate } = receipt;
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

/** The payments to a supplier of the user's business, the latest first. */
export function paymentsTo(state: State, user: User, supplierId = ''): SupplierPayment[] {
  const supplier = ownRecord(state.suppliers, user, supplierId);
  const payments = supplier ? state.supplierPayments.where({ supplierId: supplier.id }) : [];
  return payments.reverse().sort(latestFirst);
}

/** Records a payment to a supplier, who is then owed less. */
export function paySupplier(
  service: Service,
  user: User,
  branch: Branch,
  { supplierId, paidOn, notes, ...request }: PaymentRequest,
): SupplierPayment {
  const supplier = ownRecord(service.state.suppliers, user, supplierId) ?? refuse('supplier.not_found');
  const given = { ...request, date: paidOn };
  const { methodName, ...accepted } = acceptPayment(service, 'Payment', user, branch, supplier, given);
  return service.state.supplierPayments.put({
    ...accepted,
    supplierId,
    paidOn,
    paymentMethodName: methodName,
    notes: optional(notes),
  });
}

/**
 * Takes a payment to a supplier back: the amount is owed again since its old day, and the payment stays on
 * record.
 */
export function cancelSupplierPayment(
  service: Service,
  payment: SupplierPayment,
  reason: string,
): SupplierPayment {
  return service.state.supplierPayments.put(cancelPayment(service, 'Payment', payment, reason));
}
