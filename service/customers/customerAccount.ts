import type { CustomerCollection } from '@/features/customers/account/customerAccount';
import type { Receivable } from '@/features/customers/receivables/receivable';
import type { AccountPayment } from '@/features/ledger/accountPayment';
import { optional } from '@/format/typed';

import type { Customer } from './customer';
import { acceptPayment, cancelPayment } from '../ledger/accountPayment';
import { accountOf, duesOf } from '../ledger/dues';
import { announce } from '../notifications/announce';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import type { User } from '../staff/user';

/** What each customer owes the business; whoever owes nothing is left out. */
export function receivablesOf(state: State, user: User, today: string): Receivable[] {
  return ownRecords(state.customers, user)
    .map(({ id, name, mobile }) => ({
      customerId: id,
      customerName: name,
      mobile,
      ...duesOf(accountOf(state.customerLedger, id), today),
    }))
    .filter(({ balance }) => balance !== 0);
}

/** Money that a customer has paid towards the account. */
export interface Collection extends CustomerCollection {
  branchId: string;
  customerId: string;
  paymentMethodId: string;
  notes: string | null;
}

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
  { receivedOn, notes, ...request }: Omit<CollectionRequest, 'customerId'>,
): Collection {
  const given = { ...request, date: receivedOn };
  return kept(service, {
    ...acceptPayment(service, 'Collection', user, branch, customer, given),
    customerId: customer.id,
    receivedOn,
    notes: optional(notes),
  });
}

/** Takes a customer's payment back: the amount is owed again, and the receipt stays on record. */
export function cancelCollection(service: Service, collection: Collection, reason: string): Collection {
  return kept(service, cancelPayment(service, 'Collection', collection, reason));
}

function kept(service: Service, collection: Collection): Collection {
  // Who looks at the day's money, or at what is to be collected at a door, waits for this event.
  announce(service, { type: 'invoice.posted', branchId: collection.branchId, payload: {} });
  return service.state.collections.put(collection);
}
