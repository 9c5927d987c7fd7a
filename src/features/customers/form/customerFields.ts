import { addressToForm, formToAddress, isBlankAddress, type AddressForm } from '@/components/fields/address';
import { GSTIN_LENGTH, looksLikeGstin, stateOfGstin } from '@/format/gstin';
import { decimalText, optional, parseDecimal } from '@/format/typed';

import type { Customer, CustomerInput, NewCustomer } from '../customer';

/** A customer as it is typed. */
export interface CustomerFields {
  name: string;
  mobile: string;
  email: string;
  isBusiness: boolean;
  gstin: string;
  address: AddressForm;
  creditLimit: string;
}

/** What the form starts with: a customer to edit, or what was searched for in vain. */
export function fieldsOf(customer: Customer | null, begun: Partial<NewCustomer> = {}): CustomerFields {
  return {
    name: customer?.name ?? begun.name ?? '',
    mobile: customer?.mobile ?? begun.mobile ?? '',
    email: customer?.email ?? '',
    isBusiness: Boolean(customer?.gstin),
    gstin: customer?.gstin ?? '',
    address: addressToForm(customer?.address),
    creditLimit: decimalText(customer?.creditLimit),
  };
}

/** The state that the customer is taxed in: that of the GSTIN, else the one chosen in the address. */
export function stateCodeOf({ isBusiness, gstin, address }: CustomerFields): string {
  return isBusiness ? stateOfGstin(gstin.trim()) : address.stateCode;
}

/** Whether a whole GSTIN can't be one. */
export function isGstinWrong(gstin: string): boolean {
  return gstin.trim().length >= GSTIN_LENGTH && !looksLikeGstin(gstin.trim());
}

/** "10,000" is no number here, and must not be taken for no limit. */
export function isLimitWrong({ creditLimit }: CustomerFields): boolean {
  return Number.isNaN(parseDecimal(creditLimit));
}

/** A state alone is no address: it can't be taken back once it is chosen. */
export function hasAddress({ address }: CustomerFields): boolean {
  return !isBlankAddress({ ...address, stateCode: '' });
}

/** What the server keeps. The form has no place for the notes; they stay as they are. */
export function inputOf(fields: CustomerFields, notes: string | null = null): CustomerInput {
  const { name, mobile, email, isBusiness, gstin, address, creditLimit } = fields;
  return {
    name: name.trim(),
    mobile: optional(mobile),
    email: optional(email),
    gstin: isBusiness ? gstin.trim().toUpperCase() : null,
    stateCode: null,
    address: hasAddress(fields) ? formToAddress({ ...address, stateCode: stateCodeOf(fields) }) : null,
    creditLimit: parseDecimal(creditLimit),
    notes: optional(notes),
  };
}
