import { addressToForm, formToAddress, isBlankAddress, type AddressForm } from '@/components/fields/address';
import { GSTIN_LENGTH, looksLikeGstin, stateOfGstin } from '@/format/gstin';
import { looksLikePhone, mobileDigits } from '@/format/phoneAndEmail';
import { decimalText, digitsOf, optional, parseDecimal } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';

import type { Customer, CustomerInput } from '../customer';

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

/** All that is asked of a new customer at the counter. */
export type NewCustomer = Pick<CustomerFields, 'name' | 'mobile'>;

/** What was searched for in vain is the name of the new customer, or the mobile number. */
export function startedFrom(search: string): NewCustomer {
  return looksLikePhone(search)
    ? { name: '', mobile: digitsOf(search) }
    : { name: search.trim(), mobile: '' };
}

export function canBeAdded({ name, mobile }: NewCustomer): boolean {
  return name.trim() !== '' && !mobileProblem(mobile);
}

/** Tells a new customer from others for `useSavedOnce`: members of a family share a number. */
export function nameOfNew({ name, mobile }: NewCustomer): string {
  return `customer ${name.trim()} ${digitsOf(mobile)}`;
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

const MOBILE_DIGITS = 10;

/** What is wrong with a mobile number as it was typed; a customer may have none. */
export function mobileProblem(text: string): MessageDescriptor | null {
  return !text.trim() || mobileDigits(text) ? null : message('billing.customerPicker.mobileInvalid');
}

/** The same while it is being typed: until its end a number is short, not wrong. */
export function mobileProblemSoFar(text: string): MessageDescriptor | null {
  return digitsOf(text).length >= MOBILE_DIGITS ? mobileProblem(text) : null;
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

/** The bills of a business have to say where it is. */
export function needsAddress({ gstin }: Pick<CustomerInput, 'gstin'>): boolean {
  return gstin !== null;
}

/** A state alone is no address: it can't be taken back once it is chosen. */
function hasAddress({ address }: CustomerFields): boolean {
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
