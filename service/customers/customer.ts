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
export function mobileDigits(written: string): string {
  const digits = written.replace(/\D/g, '');
  return digits.length > 10 ? digits.replace(/^(91|0)/, '') : digits;
}

export function creditLimitOf({ creditLimit }: Customer, { defaultCreditLimit }: Settings): number {
  return creditLimit ?? defaultCreditLimit;
}
