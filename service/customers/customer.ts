/*
 * Keeps customers: adds and changes them after a check, and works out the figures shown with them.
 * Adding and changing both go through checkCustomer, which returns cleaned fields or refuses, so a
 * refused request stores nothing. Credit limits run through the whole file: the same rule that
 * gives the limit in force for display also decides how high an editor may set it. Balance and
 * effective limit are worked out for each answer from the ledger and the settings.
 */
import { randomUUID } from 'node:crypto';

import type { CustomerInput, Customer as ShownCustomer } from '@/features/customers/customer';
import { needsAddress } from '@/features/customers/form/customerFields';
import { stateOfGstin } from '@/format/gstin';
import { formatInr } from '@/format/money';
import { isEmail, mobileDigits, phoneDigits } from '@/format/phoneAndEmail';
import { optional } from '@/format/typed';

import { accountOf, balanceOf } from '../ledger/dues';
import { isAmount } from '../money/amounts';
import type { State } from '../records/state';
import type { Call } from '../server/api';
import { checkName } from '../server/checkName';
import { nextVersion } from '../server/nextVersion';
import { checkPart, refuse } from '../server/refuse';
import { checkAddress } from '../setup/address';
import { gstinTypo } from '../setup/gstinTypo';
import { settingsOf, type Settings } from '../setup/settings';
import type { User } from '../staff/user';

/** A customer as it is kept; the figures that follow from the account and the settings are added to each answer. */
export interface Customer extends Omit<ShownCustomer, 'balance' | 'effectiveCreditLimit'> {
  organizationId: string;
  stateCode: string | null;
  loyaltyPoints: number;
}

export function shownCustomer(state: State, customer: Customer): ShownCustomer {
  return {
    ...customer,
    balance: balanceOf(accountOf(state.customerLedger, customer.id)),
    effectiveCreditLimit: creditLimitOf(customer, settingsOf(state, customer.organizationId)),
  };
}

/** How much a customer may owe: their own limit, or else the one that the business has set for everybody. */
export function creditLimitOf(
  { creditLimit }: Pick<Customer, 'creditLimit'>,
  { defaultCreditLimit }: Settings,
): number {
  // A limit of 0 is a limit of their own and doesn't fall back to the default; null does.
  return creditLimit ?? defaultCreditLimit;
}

/** Who adds or changes a customer. */
type Editor = Pick<Call, 'user' | 'may'>;

/** How high a limit somebody may set: above the one in force only who may also sell beyond it. */
export function highestLimit(state: State, { user, may }: Editor, known?: Customer): number {
  // For a new customer the default is the ceiling. With a default of 5000, an editor without the
  // override may give a new customer up to 5000, but one who already has 8000 up to 8000.
  const settings = settingsOf(state, user.organizationId);
  return may('sales.credit.override') ? Infinity : creditLimitOf(known ?? { creditLimit: null }, settings);
}

export function addCustomer(state: State, given: CustomerInput, editor: Editor): Customer {
  return state.customers.put({
    id: randomUUID(),
    organizationId: editor.user.organizationId,
    version: 1,
    loyaltyPoints: 0,
    ...checkCustomer(state, given, editor),
  });
}

export interface CustomerChange {
  customer: CustomerInput;
  version: number;
}

export function changeCustomer(
  state: State,
  known: Customer,
  change: CustomerChange,
  editor: Editor,
): Customer {
  // The version is settled before the fields are checked, and both before the put, so a refusal
  // leaves the known record as it was.
  const version = nextVersion(known, change);
  const checked = checkPart('customer', () => checkCustomer(state, change.customer, editor, known));
  // The order of the spreads matters: checked fields replace the known ones, while id,
  // organisation and loyalty points carry over, and the new version wins over the old.
  return state.customers.put({ ...known, ...checked, version });
}

/** What is said about a customer, as it is kept. */
function checkCustomer(state: State, given: CustomerInput, editor: Editor, edited?: Customer): CustomerInput {
  const { user } = editor;
  const name = checkName(given.name, 'customer');
  const digits = phoneDigits(given.mobile ?? '');
  const mobile = mobileDigits(digits);
  // An empty mobile is allowed; digits that form no mobile number are refused, not silently lost.
  if (digits && !mobile) refuse('customer.mobile_invalid', { field: 'mobile' });
  const email = optional(given.email);
  if (email && !isEmail(email)) refuse('customer.email_invalid', { field: 'email' });
  const { creditLimit = null } = given;
  if (creditLimit !== null && !(isAmount(creditLimit) && creditLimit >= 0)) {
    refuse('customer.credit_limit_invalid', { field: 'creditLimit' });
  }
  const highest = highestLimit(state, editor, edited);
  // The limit that would be in force is compared, not the typed one, since clearing a limit can
  // raise it: with an own limit of 2000 and a default of 5000, null counts as 5000 and is refused
  // without the override. Leaving a limit as it is passes, because it equals the highest.
  if (creditLimitOf({ creditLimit }, settingsOf(state, user.organizationId)) > highest) {
    refuse('customer.credit_limit_forbidden', {
      field: 'creditLimit',
      values: { highest: formatInr(highest) },
    });
  }
  // The address is checked before the GSTIN, because checkGstin takes the state from it and may
  // require it.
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
function checkGstin(state: State, given: CustomerInput, user: User, edited?: Customer) {
  // Upper case comes first, so the check, the search for a duplicate and the kept value all use
  // the same spelling.
  const gstin = optional(given.gstin)?.toUpperCase() ?? null;
  const stateCode = given.stateCode ?? given.address?.stateCode ?? null;
  // Without a GSTIN the state is kept as given, or taken from the address, and may stay null.
  if (!gstin) return { gstin, stateCode };

  const field = 'gstin';
  const detail = gstinTypo(gstin);
  if (detail) refuse('customer.gstin_invalid', { field, detail });
  const gstinState = stateOfGstin(gstin);
  // A state that contradicts the GSTIN is refused, not overwritten; a missing one is filled in
  // from the GSTIN at the end.
  if (stateCode && stateCode !== gstinState) {
    refuse('customer.state_mismatch', { field: 'stateCode', values: { gstinState } });
  }
  if (needsAddress(given) && !given.address) refuse('customer.address_required', { field: 'address' });
  const [other] = state.customers.where({ organizationId: user.organizationId, gstin });
  // The customer being edited may be found by their own GSTIN, which is no duplicate. The search
  // stays within the user's organisation, so another one may hold the same GSTIN.
  if (other && other.id !== edited?.id) {
    refuse('customer.gstin_taken', { field, values: { gstin, other: other.name } });
  }
  return { gstin, stateCode: gstinState };
}
