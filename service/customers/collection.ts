/*
 * Records money received from a customer and takes it back on cancellation. Collecting reads the
 * balance, has the payment checked against it, stores a numbered receipt and then books the
 * payment on the account. Cancelling goes the other way and marks the same receipt, so receipt and
 * account have to change together.
 */
import { randomUUID } from 'node:crypto';

import type { CustomerCollection } from '@/features/customers/account/customerAccount';
import { mayCancel, type AccountPayment } from '@/features/ledger/accountPayment';
import { todayIst } from '@/format/dates';
import { optional } from '@/format/typed';

import type { Customer } from './customer';
import { bookPayment, checkAccountPayment, takePaymentBack } from '../ledger/accountPayment';
import { accountOf, balanceOf } from '../ledger/dues';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { nextDocumentNumber } from '../setup/nextDocumentNumber';
import type { User } from '../staff/user';

/** Money that a customer has paid towards the account. */
export interface Collection extends CustomerCollection {
  branchId: string;
  customerId: string;
  paymentMethodId: string;
  notes: string | null;
}

/**
 * The day is called receivedOn here; collect passes it on as the date that the shared payment
 * check expects.
 */
export interface CollectionRequest extends Omit<AccountPayment, 'date'> {
  customerId: string;
  receivedOn: string;
  notes: string | null;
}

/** Takes a customer's money: there is a receipt, and less is owed. */
export function collect(
  service: Service,
  user: User,
  branch: Branch,
  customer: Customer,
  { receivedOn, notes, ...payment }: Omit<CollectionRequest, 'customerId'>,
): Collection {
  const { state, now } = service;
  const { id: customerId, name } = customer;
  // The balance is read before the new payment is booked, so the check sees what was owed without
  // it.
  const balance = balanceOf(accountOf(state.customerLedger, customerId));
  const given = { ...payment, date: receivedOn };
  const { method, reference } = checkAccountPayment('collection', service, user, given, { name, balance });
  const collection = state.collections.put({
    id: randomUUID(),
    branchId: branch.id,
    customerId,
    number: nextDocumentNumber(state, 'RC', branch, todayIst(now())),
    status: 'Posted',
    receivedOn,
    amount: payment.amount,
    paymentMethodId: method.id,
    methodName: method.name,
    reference,
    notes: optional(notes),
    cancelReason: null,
  });
  // Booking needs the stored receipt, so it comes after the put.
  bookPayment(service, 'Collection', customer, receivedOn, collection);
  return collection;
}

/** The amount is owed again; the receipt stays on record. */
export function cancelCollection(service: Service, collection: Collection, reason: string) {
  // This must stand before the payment is taken back, or a second cancellation would add the
  // amount to the debt twice.
  if (!mayCancel(collection)) refuse('collection.already_cancelled');
  takePaymentBack(service, 'Collection', collection);
  return service.state.collections.put({ ...collection, status: 'Cancelled', cancelReason: reason });
}
