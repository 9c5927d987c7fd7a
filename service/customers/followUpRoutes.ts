/*
 * Answers whom to contact about refills, stopped medicines and open balances, and records the
 * reminders sent. Both refill lists take the same path: each customer's purchases are digested
 * from the invoices, products with the same contents are joined, and findRefills splits the result
 * into due and stopped, of which the route returns one with names and mobile numbers added. The
 * date in India is read anew at each request.
 */
import type { Receivable } from '@/features/customers/receivables/receivable';
import type { RefillDue as RefillAnswer, ReminderRequest } from '@/features/customers/refills/refillDue';
import { todayIst } from '@/format/dates';

import { findRefills, joinMakers, purchasesOn, type RefillDue } from './findRefills';
import { recordReminder } from './sentReminder';
import { accountOf, duesOf } from '../ledger/dues';
import { ownRecord, ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';
import type { User } from '../staff/user';
import { contentsOfProduct } from '../substitutes/composition';

/** Which customers the pharmacy should speak to: refills, medicines no longer bought, and dues. And who was reminded. */
export function followUpRoutes({ get, post }: Api, service: Service): void {
  const { state, now } = service;
  const customers = byId(state.customers, 'customer.not_found');

  function refillsOf(user: User, list: keyof ReturnType<typeof findRefills>) {
    const medicines = new Map(
      ownRecords(state.products, user).map((product) => [product.id, contentsOfProduct(state, product)]),
    );
    // A product that is not among the user's own records goes by its id, so its purchases are not
    // lost.
    const medicineOf = (productId: string) => medicines.get(productId) ?? productId;
    const purchases = ownRecords(state.customers, user).map(({ id: customerId }) => ({
      customerId,
      bought: joinMakers(state.invoices.digest({ customerId }, purchasesOn), medicineOf),
    }));
    return findRefills(purchases, todayIst(now()))[list].map((refill) => withCustomer(user, refill));
  }

  function withCustomer(user: User, refill: RefillDue): RefillAnswer {
    // The customer is looked up again by id; should none be found, the answer has an empty name
    // and no mobile number.
    const { name = '', mobile = null } = ownRecord(state.customers, user, refill.customerId) ?? {};
    return { ...refill, customerName: name, mobile };
  }

  get('/customers/refills-due', 'customers.view', ({ user }) => refillsOf(user, 'due'));
  get('/customers/stopped-buying', 'customers.view', ({ user }) => refillsOf(user, 'stopped'));

  // Only a balance of exactly zero is left out, so one below zero is listed too.
  get('/customers/receivables', 'customers.view', ({ user }): Receivable[] =>
    ownRecords(state.customers, user)
      .map(({ id, name, mobile }) => ({
        customerId: id,
        customerName: name,
        mobile,
        ...duesOf(accountOf(state.customerLedger, id), todayIst(now())),
      }))
      .filter(({ balance }) => balance !== 0),
  );

  post('/customers/:id/reminders', 'customers.view', customers, ({ id }, { branch, body }) =>
    recordReminder(service, branch.id, id, body as ReminderRequest),
  );
}
