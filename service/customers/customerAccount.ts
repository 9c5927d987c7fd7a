import type {
  CustomerCollection,
  CustomerMedicine,
  CustomerMedicines,
} from '@/features/customers/account/customerAccount';
import type { Receivable } from '@/features/customers/receivables/receivable';
import type { AccountPayment } from '@/features/ledger/accountPayment';
import { latestFirst } from '@/features/sales/dayList/dayInvoices';
import { addDays } from '@/format/dates';
import { optional } from '@/format/typed';

import type { Customer } from './customer';
import { acceptPayment, cancelPayment } from '../ledger/accountPayment';
import { accountOf, duesOf } from '../ledger/dues';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { isKept, type Invoice } from '../sales/salesInvoice';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import type { User } from '../staff/user';

/** What each customer owes the business; whose account stands at nothing is left out. */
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
  return service.state.collections.put({
    ...acceptPayment(service, 'Collection', user, branch, customer, given),
    customerId: customer.id,
    receivedOn,
    notes: optional(notes),
  });
}

/** The amount is owed again; the receipt stays on record. */
export function cancelCollection(service: Service, collection: Collection, reason: string): Collection {
  return service.state.collections.put(cancelPayment(service, 'Collection', collection, reason));
}

const REMEMBERED_DAYS = 365;

/** What a customer has bought in the last year, and the last bill that the user may look at and so repeat. */
export function medicinesOf(
  state: State,
  customerId: string,
  today: string,
  maySeeBillsOf: (branchId: string) => boolean,
): CustomerMedicines {
  const since = addDays(today, -REMEMBERED_DAYS);
  const bills = state.invoices
    .where({ customerId })
    .filter(({ status, invoiceDate }) => status === 'Posted' && invoiceDate >= since)
    .sort(latestFirst);
  const last = bills.find(({ branchId }) => maySeeBillsOf(branchId));
  return { lastInvoiceId: last?.id ?? null, medicines: medicinesOn(bills) };
}

/** What was bought last comes first, as the bills do. */
function medicinesOn(bills: Invoice[]): CustomerMedicine[] {
  const medicines = new Map<string, CustomerMedicine>();
  for (const { invoiceDate: lastBought, lines } of bills) {
    const products = new Map(
      lines.filter(isKept).map(({ productId, productName }) => [productId, productName]),
    );
    for (const [productId, productName] of products) {
      const known = medicines.get(productId) ?? { productId, productName, bills: 0, lastBought };
      medicines.set(productId, { ...known, bills: known.bills + 1 });
    }
  }
  return [...medicines.values()];
}
