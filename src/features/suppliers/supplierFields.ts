/*
 * Turns a supplier into texts that a form can edit, and those texts into what the server is sent.
 * fieldsOf fills the form, faultsOf checks what was typed, and inputOf trims and converts it.
 * inputOf reports no faults, so faultsOf has to be asked before its result is sent.
 */
import {
  addressToForm,
  emptyAddress,
  formToAddress,
  isBlankAddress,
  isPinCode,
  type AddressForm,
} from '@/components/fields/address';
import { isGstin, stateOfGstin } from '@/format/gstin';
import { isEmail, isPhone } from '@/format/phoneAndEmail';
import { optional } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';
import type { TextKey } from '@/i18n/translate';

import type { Supplier, SupplierInput, SupplierPrefill } from './supplier';

/** A supplier as it is typed. */
export interface SupplierFields {
  name: string;
  /**
   * Decides whether gstin or stateCode counts. The other may still hold what was typed before, but
   * inputOf sends null for it.
   */
  registered: boolean;
  gstin: string;
  /** The state chosen for a supplier without a GSTIN. */
  stateCode: string;
  address: AddressForm;
  contactPerson: string;
  phone: string;
  email: string;
  drugLicenceNumbers: string;
  /** Digits only. */
  paymentTermsDays: string;
  notes: string;
}

/** The credit periods that are offered to press. */
export const COMMON_TERMS_DAYS = [0, 7, 15, 30, 45, 60];

/** Those that are typed as text, in the form's order. */
export const TEXT_FIELDS = [
  'name',
  'gstin',
  'drugLicenceNumbers',
  'paymentTermsDays',
  'notes',
  'contactPerson',
  'phone',
  'email',
] as const satisfies (keyof SupplierFields)[];

/**
 * Follows from the list above, where satisfies rejects a name that is no field of SupplierFields.
 */
export type TextField = (typeof TEXT_FIELDS)[number];

/**
 * fieldsOf hands out this very object for an empty form, so it must be copied and not changed in
 * place.
 */
const NOTHING: SupplierFields = {
  name: '',
  registered: true,
  gstin: '',
  stateCode: '',
  address: emptyAddress,
  contactPerson: '',
  phone: '',
  email: '',
  drugLicenceNumbers: '',
  paymentTermsDays: '0',
  notes: '',
};

/** What the form starts with: a supplier to edit, what a bill tells of a new one, or nothing. */
export function fieldsOf(supplier: Supplier | null, bill: SupplierPrefill | null = null): SupplierFields {
  // A supplier to edit takes precedence; a bill given along with it is ignored.
  if (supplier) {
    return {
      name: supplier.name,
      registered: supplier.isRegistered,
      gstin: supplier.gstin ?? '',
      stateCode: supplier.stateCode ?? '',
      address: addressToForm(supplier.address),
      contactPerson: supplier.contactPerson ?? '',
      phone: supplier.phone ?? '',
      email: supplier.email ?? '',
      drugLicenceNumbers: supplier.drugLicenceNumbers ?? '',
      paymentTermsDays: String(supplier.paymentTermsDays),
      notes: supplier.notes ?? '',
    };
  }
  if (!bill) return NOTHING;
  // A gstin of null makes the supplier unregistered, while '' leaves it registered with the number
  // still to be typed. A bill brings no state, so an unregistered supplier starts with the fault
  // 'stateCode' until one is chosen.
  return {
    ...NOTHING,
    name: bill.name ?? '',
    registered: bill.gstin !== null,
    gstin: bill.gstin ?? '',
    address: {
      ...emptyAddress,
      line1: bill.address ?? '',
      city: bill.city ?? '',
      pinCode: bill.pinCode ?? '',
    },
    phone: bill.phone ?? '',
    email: bill.email ?? '',
    drugLicenceNumbers: bill.drugLicence ?? '',
  };
}

/** The state in which the supplier is taxed; empty while nothing tells it. */
export function stateCodeOf({ registered, gstin, stateCode }: SupplierFields): string {
  // A state chosen earlier is disregarded once the supplier is registered: a GSTIN that begins
  // with 27 gives '27', whatever stateCode holds.
  if (!registered) return stateCode;
  return stateOfGstin(gstin.trim());
}

/** What is plainly wrong with a supplier as typed, by the server's names of the fields. */
export function faultsOf(fields: SupplierFields): Record<string, MessageDescriptor> {
  const { registered, address } = fields;
  const [phone, email] = [fields.phone.trim(), fields.email.trim()];
  // The state is blanked for this test, so that a state alone doesn't make street, city and PIN
  // code compulsory.
  const hasAddress = !isBlankAddress({ ...address, stateCode: '' });
  const checks: [field: string, isWrong: boolean, said: TextKey][] = [
    ['name', !fields.name.trim(), 'errors.supplier.name_required'],
    ['gstin', registered && !isGstin(fields.gstin.trim().toUpperCase()), 'errors.supplier.gstin_invalid'],
    ['stateCode', !registered && !fields.stateCode, 'errors.supplier.state_required'],
    ['phone', phone !== '' && !isPhone(phone), 'errors.supplier.phone_invalid'],
    ['email', email !== '' && !isEmail(email), 'errors.supplier.email_invalid'],
    ['address.line1', hasAddress && !address.line1.trim(), 'errors.address.line1_required'],
    ['address.city', hasAddress && !address.city.trim(), 'errors.address.city_required'],
    ['address.pinCode', hasAddress && !isPinCode(address.pinCode.trim()), 'errors.address.pin_code_invalid'],
  ];
  // A check that fails yields one pair and one that passes yields none, so a supplier without
  // faults gives {}. An unregistered one with just a name gives only 'stateCode'.
  return Object.fromEntries(
    checks.flatMap(([field, isWrong, said]) => (isWrong ? [[field, message(said)]] : [])),
  );
}

export function inputOf(fields: SupplierFields): SupplierInput {
  const { registered, gstin, stateCode, address, paymentTermsDays } = fields;
  // The address takes its state from stateCodeOf, whatever its own form held, so that it agrees
  // with the state for tax. Number('30') gives 30, and an emptied credit period gives 0, which
  // means payment on delivery.
  return {
    name: fields.name.trim(),
    gstin: registered ? gstin.trim().toUpperCase() : null,
    stateCode: registered ? null : stateCode,
    address: isBlankAddress(address) ? null : formToAddress({ ...address, stateCode: stateCodeOf(fields) }),
    contactPerson: optional(fields.contactPerson),
    phone: optional(fields.phone),
    email: optional(fields.email),
    drugLicenceNumbers: optional(fields.drugLicenceNumbers),
    paymentTermsDays: Number(paymentTermsDays),
    notes: optional(fields.notes),
  };
}
