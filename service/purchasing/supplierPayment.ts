/*
 * Makes and cancels payments to suppliers, keeping two things in step: the payment record and the
 * supplier's ledger. A new payment is checked against the balance, stored, then booked; a
 * cancelled one is taken back from the ledger, then stored again with its new status. Both return
 * the record as stored.
 */
import { randomUUID } from 'node:crypto';

import { mayCancel, type AccountPayment } from '@/features/ledger/accountPayment';
import type { SupplierPayment as ShownPayment } from '@/features/purchasing/supplierAccount/supplierLedger';
import { todayIst } from '@/format/dates';
import { optional } from '@/format/typed';

import { bookPayment, checkAccountPayment, takePaymentBack } from '../ledger/accountPayment';
import { accountOf, balanceOf } from '../ledger/dues';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { nextDocumentNumber } from '../setup/nextDocumentNumber';
import type { User } from '../staff/user';
import type { Supplier } from '../suppliers/supplier';

/** Money that a supplier was paid. */
export interface SupplierPayment extends ShownPayment {
  branchId: string;
  supplierId: string;
  notes: string | null;
}

/**
 * The payment's day travels as paidOn here, in place of the date that AccountPayment has.
 */
export interface PaymentRequest extends Omit<AccountPayment, 'date'> {
  supplierId: string;
  paidOn: string;
  notes: string | null;
}

/** Less is owed to the supplier. */
export function paySupplier(
  service: Service,
  user: User,
  branch: Branch,
  supplier: Supplier,
  { paidOn, notes, ...request }: Omit<PaymentRequest, 'supplierId'>,
): SupplierPayment {
  const { state, now } = service;
  const { id: supplierId, name } = supplier;
  // The balance is taken before anything is booked, so the check sees what is owed without this
  // payment.
  const balance = balanceOf(accountOf(state.supplierLedger, supplierId));
  // checkAccountPayment expects the day as date, so paidOn is handed over under that name.
  const given = { ...request, date: paidOn };
  const { method, reference } = checkAccountPayment('supplier_payment', service, user, given, {
    name,
    balance,
  });
  // This is reached only after the check, so a refused payment leaves no record. The number is
  // drawn for today's date, while paidOn may name another day. The supplier's id comes from the
  // supplier passed in, and the method's name is stored beside its id.
  const payment = state.supplierPayments.put({
    id: randomUUID(),
    branchId: branch.id,
    supplierId,
    number: nextDocumentNumber(state, 'SP', branch, todayIst(now())),
    status: 'Posted',
    paidOn,
    amount: request.amount,
    paymentMethodId: method.id,
    paymentMethodName: method.name,
    reference,
    notes: optional(notes),
    cancelReason: null,
  });
  bookPayment(service, 'Payment', supplier, paidOn, payment);
  return payment;
}

/** The amount is owed again since its old day; the payment stays on record. */
export function cancelSupplierPayment(
  service: Service,
  payment: SupplierPayment,
  reason: string,
): SupplierPayment {
  // Without this guard a second cancellation would take the same amount back from the ledger
  // twice.
  if (!mayCancel(payment)) refuse('supplier_payment.already_cancelled');
  takePaymentBack(service, 'Payment', payment);
  return service.state.supplierPayments.put({ ...payment, status: 'Cancelled', cancelReason: reason });
}
