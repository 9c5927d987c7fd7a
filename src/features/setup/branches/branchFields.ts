import { addressToForm, formToAddress, type AddressForm } from '@/components/fields/address';
import { optional } from '@/format/typed';

import type { Branch, BranchInput } from './branch';

/** A branch as it is typed. */
export interface BranchFields {
  code: string;
  name: string;
  phone: string;
  drugLicenceNumbers: string;
  address: AddressForm;
  /** Empty for none. */
  gstRegistrationId: string;
}

export function fieldsOf(branch: Branch | null): BranchFields {
  return {
    code: branch?.code ?? '',
    name: branch?.name ?? '',
    phone: branch?.phone ?? '',
    drugLicenceNumbers: branch?.drugLicenceNumbers ?? '',
    address: addressToForm(branch?.address ?? { stateCode: branch?.stateCode }),
    gstRegistrationId: branch?.gstRegistrationId ?? '',
  };
}

export function inputOf(fields: BranchFields): BranchInput {
  return {
    name: fields.name.trim(),
    phone: optional(fields.phone),
    drugLicenceNumbers: optional(fields.drugLicenceNumbers),
    address: formToAddress(fields.address),
    gstRegistrationId: optional(fields.gstRegistrationId),
  };
}

/** As the server keeps it, however it is typed. */
export function typedCode({ code }: Pick<BranchFields, 'code'>): string {
  return code.trim().toUpperCase();
}

export const LONGEST_CODE = 10;

export function isBranchCode(code: string): boolean {
  return /^[A-Z0-9]+$/.test(code) && code.length <= LONGEST_CODE;
}

export function isCompleteAddress({ line1, city, stateCode, pinCode }: AddressForm): boolean {
  return [line1, city, stateCode, pinCode].every((text) => text.trim() !== '');
}
