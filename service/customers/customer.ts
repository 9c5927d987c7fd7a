import type { Address } from '@/components/fields/address';

import type { Settings } from '../setup/settings';

export interface Customer {
  id: string;
  organizationId: string;
  version: number;
  name: string;
  mobile: string | null;
  email: string | null;
  gstin: string | null;
  stateCode: string | null;
  address: Address | null;
  /** Null for the business's own rule. */
  creditLimit: number | null;
  notes: string | null;
  loyaltyPoints: number;
}

/** Ten digits however the number is written: "+91 98200-12345" is 9820012345. */
export function phoneDigits(written: string): string {
  const digits = written.replace(/\D/g, '');
  return digits.length > 10 ? digits.replace(/^(91|0)/, '') : digits;
}

export function creditLimitOf({ creditLimit }: Customer, { defaultCreditLimit }: Settings): number {
  return creditLimit ?? defaultCreditLimit;
}

/** By name: whose name, GSTIN or mobile number holds what is searched, however the number is written. */
export function searchCustomers(customers: Customer[], search: string): Customer[] {
  const text = search.trim().toLowerCase();
  const digits = /^[\d\s+()-]+$/.test(text) ? phoneDigits(text) : '';
  return customers
    .filter(
      ({ name, gstin, mobile }) =>
        name.toLowerCase().includes(text) ||
        gstin?.toLowerCase().includes(text) ||
        (digits && mobile && phoneDigits(mobile).includes(digits)),
    )
    .sort((a, b) => a.name.localeCompare(b.name));
}
