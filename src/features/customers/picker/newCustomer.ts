import { looksLikePhone } from '@/format/phone';
import { digitsOf, optional } from '@/format/typed';

import type { CustomerInput, CustomerSummary } from '../customer';
import { mobileDigits, mobileProblem } from '../mobile';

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

/** The customer that a whole mobile number belongs to, unless several share it. */
export function onlyOwner(found: CustomerSummary[], typed: string): CustomerSummary | undefined {
  const digits = mobileDigits(typed);
  const owners = digits ? found.filter(({ mobile }) => mobileDigits(mobile) === digits) : [];
  return owners.length === 1 ? owners[0] : undefined;
}
