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

/** The fields of a new customer at the counter. */
export type NewCustomer = Pick<CustomerFields, 'name' | 'mobile'>;

/**
 * The fields of a new customer after a search that found nobody: its text is the name, or the mobile number.
 */
export function startedFrom(search: string): NewCustomer {
  return looksLikePhone(search)
    ? { name: '', mobile: mobileDigits(search) ?? digitsOf(search) }
    : { name: search.trim(), mobile: '' };
}

export function canBeAdded({ name, mobile }: NewCustomer): boolean {
  return name.trim() !== '' && !mobileProblem(mobile);
}

/**
 * A text that tells a new customer from others for `useSavedOnce`; members of a family may share a number.
 */
export function nameOfNew({ name, mobile }: NewCustomer): string {
  return `customer ${name.trim()} ${digitsOf(mobile)}`;
}

/** The first values of the customer form: a customer to edit, or a new one as it was begun elsewhere. */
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

/** What is wrong with a typed mobile number; nothing when it is empty. */
export function mobileProblem(text: string): MessageDescriptor | null {
  return !text.trim() || mobileDigits(text) ? null : message('billing.customerPicker.mobileInvalid');
}

/**
 * What is wrong with a mobile number that is still being typed: until its end a number is short, not wrong.
 */
export function mobileProblemSoFar(text: string): MessageDescriptor | null {
  return digitsOf(text).length >= MOBILE_DIGITS ? mobileProblem(text) : null;
}

/** The code of the state in which a customer is taxed: that of the GSTIN, else the one of the address. */
export function stateCodeOf({ isBusiness, gstin, address }: CustomerFields): string {
  return isBusiness ? stateOfGstin(gstin.trim()) : address.stateCode;
}

/** Whether a text that is long enough for a GSTIN can't be one. A shorter one may still be typed. */
export function isGstinWrong(gstin: string): boolean {
  return gstin.trim().length >= GSTIN_LENGTH && !looksLikeGstin(gstin.trim());
}

/** Whether the typed credit limit is no number. "10,000" is none, and must not be taken for "no limit". */
export function isLimitWrong({ creditLimit }: CustomerFields): boolean {
  return Number.isNaN(parseDecimal(creditLimit));
}

/** Whether a customer needs an address: bills to a business have to name it. */
export function needsAddress({ gstin }: Pick<CustomerInput, 'gstin'>): boolean {
  return gstin !== null;
}

/** A state alone is no address: it can't be taken back once it is chosen. */
function hasAddress({ address }: CustomerFields): boolean {
  return !isBlankAddress({ ...address, stateCode: '' });
}

/** The typed customer as the server takes it. The form has no field for notes, so they are given apart. */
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
