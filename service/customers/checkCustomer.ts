/*
 * Turns what was typed about a customer into the fields that are kept, or refuses it at the first
 * fault. Contact data, credit limit and address are checked one after the other, and the checked
 * address then goes into the check of the GSTIN, which also settles the state code. Nothing is
 * stored here; the state is read just to find another customer with the same GSTIN.
 */
import { mobileDigits } from '@/features/customers/mobile';
import { isEmail } from '@/format/contact';
import { stateOfGstin } from '@/format/gstin';
import { optional } from '@/format/typed';

import { phoneDigits, type Customer } from './customer';
import { isAmount } from '../money/amounts';
import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { refuse } from '../server/refuse';
import { checkAddress } from '../setup/address';
import { gstinFault } from '../setup/gstinFault';
import type { User } from '../staff/user';

export type CustomerRequest = Pick<
  Customer,
  'name' | 'mobile' | 'email' | 'gstin' | 'stateCode' | 'address' | 'creditLimit' | 'notes'
>;

/** What is said about a customer, as it is kept. */
export function checkCustomer(state: State, given: CustomerRequest, user: User, edited?: Customer) {
  const name = checkName(given.name, 'customer');
  const digits = phoneDigits(given.mobile ?? '');
  const mobile = mobileDigits(digits);
  // No mobile at all is fine; digits that don't make up a mobile number are refused instead of
  // being dropped.
  if (digits && !mobile) refuse('customer.mobile_invalid', { field: 'mobile' });
  const email = optional(given.email);
  if (email && !isEmail(email)) refuse('customer.email_invalid', { field: 'email' });
  // A limit left out becomes null, which passes as no limit of their own; 0 is a valid limit and
  // stays 0.
  const { creditLimit = null } = given;
  if (creditLimit !== null && !(isAmount(creditLimit) && creditLimit >= 0)) {
    refuse('customer.credit_limit_invalid', { field: 'creditLimit' });
  }
  const address = checkAddress(given.address);
  return {
    name,
    mobile,
    email,
    ...checkGstin(state, { ...given, address }, user, edited),
    address,
    creditLimit,
    notes: optional(given.notes),
  };
}

/** A business customer is taxed where its GSTIN is registered. */
function checkGstin(state: State, given: CustomerRequest, user: User, edited?: Customer) {
  const gstin = optional(given.gstin)?.toUpperCase() ?? null;
  // The state may come from the address when it isn't given itself, so a GSTIN is compared with
  // whichever of the two is there.
  const stateCode = given.stateCode ?? given.address?.stateCode ?? null;
  if (!gstin) return { gstin, stateCode };

  const field = 'gstin';
  const detail = gstinFault(gstin);
  if (detail) refuse('customer.gstin_invalid', { field, detail });
  const gstinState = stateOfGstin(gstin);
  if (stateCode && stateCode !== gstinState) {
    refuse('customer.state_mismatch', { field: 'stateCode', values: { gstinState } });
  }
  if (!given.address) refuse('customer.address_required', { field: 'address' });
  const [other] = state.customers.where({ organizationId: user.organizationId, gstin });
  // Whoever is being edited may keep their own GSTIN; for a new customer edited is undefined, so a
  // match with anybody is refused.
  if (other && other.id !== edited?.id)
    refuse('customer.gstin_taken', { field, values: { gstin, other: other.name } });
  // The state is taken from the GSTIN, also when none was given.
  return { gstin, stateCode: gstinState };
}
