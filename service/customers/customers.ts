/*
 * Registers the routes for customers and holds the rules that a customer must meet. What comes in,
 * by a single request or an import, passes the same check, which either refuses or returns the
 * fields in the form to be stored; a new customer starts at version 1, an edited one gets the next
 * version. Answers for one customer add the balance and the credit limit that applies, worked out
 * anew from the ledger and the settings, while the list sends summaries sorted by name.
 */
import { randomUUID } from 'node:crypto';

import type { Customer as CustomerAnswer, CustomerSummary } from '@/features/customers/customer';
import { isGstin } from '@/format/gstin';
import { optional } from '@/format/typed';

import { creditLimitOf, mobileDigits, type Address, type Customer } from './customer';
import { partyImportRoute } from '../imports/parties';
import { isAmount } from '../money/amounts';
import { accountOf, balanceOf } from '../money/ledger';
import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { checkName } from '../server/checkName';
import { nextVersion } from '../server/nextVersion';
import { pageOf } from '../server/pageOf';
import { checkPart, refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { checkAddress } from '../setup/address';
import { settingsOf } from '../setup/settings';
import type { User } from '../staff/user';

interface CustomerRequest {
  name: string;
  mobile: string | null;
  email: string | null;
  gstin: string | null;
  stateCode: string | null;
  address: Address | null;
  creditLimit: number | null;
  notes: string | null;
}

/**
 * Ten digits, the first from 6 to 9. It is tested on what mobileDigits returns, not on the number
 * as typed.
 */
const MOBILE = /^[6-9]\d{9}$/;
const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

export function customerRoutes({ get, post, put }: Api, service: Service): void {
  const { state } = service;
  const customers = byId(state.customers, 'customer.not_found');

  /** The customer with the figures that follow from the account and the settings. */
  function answer(customer: Customer): CustomerAnswer {
    return {
      ...customer,
      balance: balanceOf(accountOf(state.customerLedger, customer.id)),
      effectiveCreditLimit: creditLimitOf(customer, settingsOf(state, customer.organizationId)),
    };
  }

  get('/customers', 'customers.view', ({ user, query }) => {
    const found = ownRecords(state.customers, user).filter(matching(query.search ?? ''));
    // The filter has made a new array, so sorting in place changes nobody else's order.
    return pageOf(found.sort(byName), query, summary);
  });

  get('/customers/:id', 'customers.view', customers, answer);

  // The check runs before the put, so a refused customer leaves nothing behind. Both the single
  // route and the import come through here.
  const add = (given: CustomerRequest, user: User) =>
    state.customers.put({
      id: randomUUID(),
      organizationId: user.organizationId,
      version: 1,
      loyaltyPoints: 0,
      ...checkCustomer(given, user),
    });

  post('/customers', 'customers.manage', ({ user, body }) => answer(add(body as CustomerRequest, user)));

  partyImportRoute({ post }, service, {
    kind: 'customers',
    ledger: state.customerLedger,
    known: (user) => ownRecords(state.customers, user).map((known) => ({ ...known, phone: known.mobile })),
    add: ({ phone: mobile, ...party }, user) => add({ ...party, mobile }, user),
  });

  put('/customers/:id', 'customers.manage', customers, (customer, { user, body }) => {
    const { customer: given } = body as { customer: CustomerRequest };
    const version = nextVersion(customer, body);
    const checked = checkPart('customer', () => checkCustomer(given, user, customer));
    // The order of the spreads matters: id, organization and loyalty points stay as stored, the
    // checked fields replace the old ones, and the new version comes last.
    return answer(state.customers.put({ ...customer, ...checked, version }));
  });

  function checkCustomer(given: CustomerRequest, user: User, edited?: Customer) {
    const name = checkName(given.name, 'customer');
    const mobile = given.mobile && mobileDigits(given.mobile);
    // An empty mobile skips this test and is stored as null below.
    if (mobile && !MOBILE.test(mobile)) refuse('customer.mobile_invalid', { field: 'mobile' });
    const email = optional(given.email);
    if (email && !EMAIL.test(email)) refuse('customer.email_invalid', { field: 'email' });
    const { creditLimit = null } = given;
    // Null, also for a field left out, is allowed and kept apart from 0, which is a limit like any
    // other.
    if (creditLimit !== null && !(isAmount(creditLimit) && creditLimit >= 0)) {
      refuse('customer.credit_limit_invalid', { field: 'creditLimit' });
    }
    const address = checkAddress(given.address);
    return {
      name,
      mobile: mobile || null,
      email,
      ...checkGstin({ ...given, address }, user, edited),
      address,
      creditLimit,
      notes: optional(given.notes),
    };
  }

  /** A business customer is taxed where its GSTIN is registered. */
  function checkGstin(given: CustomerRequest, user: User, edited?: Customer) {
    const gstin = optional(given.gstin)?.toUpperCase() ?? null;
    // A state given by itself wins over that of the address. Without a GSTIN it is stored with no
    // further check here.
    const stateCode = given.stateCode ?? given.address?.stateCode ?? null;
    if (!gstin) return { gstin, stateCode };

    const field = 'gstin';
    if (!isGstin(gstin)) refuse('customer.gstin_invalid', { field });
    const gstinState = gstin.slice(0, 2);
    // A GSTIN begins with the code of its state: one that starts with 27 is refused for a customer
    // in state 29, but fills in 27 where no state is given.
    if (stateCode && stateCode !== gstinState) {
      refuse('customer.state_mismatch', { field: 'stateCode', values: { gstinState } });
    }
    if (!given.address) refuse('customer.address_required', { field: 'address' });
    const [other] = state.customers.where({ organizationId: user.organizationId, gstin });
    // On an edit the search can find the customer itself, which must not count as a clash.
    if (other && other.id !== edited?.id)
      refuse('customer.gstin_taken', { field, values: { gstin, other: other.name } });
    return { gstin, stateCode: gstinState };
  }
}

function summary({ id, name, mobile, gstin }: Customer): CustomerSummary {
  return { id, name, mobile, gstin };
}

/** Whether the name, the GSTIN or the mobile number holds what is searched, however the number is written. */
function matching(search: string): (customer: Customer) => boolean {
  // An empty search matches everyone, since every name includes an empty text.
  const text = search.trim().toLowerCase();
  // Digits, spaces and + ( ) - make a number: "98220-12" is compared with the mobiles, "asha 98"
  // is not. Without digits the mobile is passed over, as an empty text would be found in every
  // number.
  const digits = /^[\d\s+()-]+$/.test(text) ? mobileDigits(text) : '';
  return ({ name, gstin, mobile }) =>
    name.toLowerCase().includes(text) ||
    Boolean(gstin?.toLowerCase().includes(text)) ||
    Boolean(digits && mobile && mobileDigits(mobile).includes(digits));
}

function byName(a: Customer, b: Customer): number {
  return a.name.localeCompare(b.name);
}
