import { looksLikePhone } from '@/format/phoneAndEmail';
import { digitsOf, optional } from '@/format/typed';

import type { CustomerInput } from '../customer';
import { mobileProblem } from '../mobile';

/** A walk-in customer as typed at the counter. */
export interface NewCustomer {
  name: string;
  mobile: string;
}

/** What was searched for in vain is the name of the new customer, or the mobile number. */
export function startedFrom(search: string): NewCustomer {
  return looksLikePhone(search)
    ? { name: '', mobile: digitsOf(search) }
    : { name: search.trim(), mobile: '' };
}

export function canBeAdded({ name, mobile }: NewCustomer): boolean {
  return name.trim() !== '' && !mobileProblem(mobile);
}

export function toCustomerInput({ name, mobile }: NewCustomer): CustomerInput {
  return {
    name: name.trim(),
    mobile: optional(mobile),
    email: null,
    gstin: null,
    stateCode: null,
    address: null,
    creditLimit: null,
    notes: null,
  };
}
