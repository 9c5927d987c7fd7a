import { addressToForm, formToAddress, type AddressForm } from '@/components/fields/address';
import { optional } from '@/format/typed';

import type { Branch, BranchInput } from './branch';
import type { GstRegistration } from '../registrations/gstRegistration';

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

/** The registration of one state is none for another. */
export function withAddress(fields: BranchFields, address: AddressForm): Partial<BranchFields> {
  const isSameState = address.stateCode === fields.address.stateCode;
  return isSameState ? { address } : { address, gstRegistrationId: '' };
}

/** A branch bills under a registration of its own state. */
export function offeredRegistrations(
  registrations: readonly GstRegistration[],
  { address }: BranchFields,
): GstRegistration[] {
  return registrations.filter(({ isActive, stateCode }) => isActive && stateCode === address.stateCode);
}

/** Whether the chosen registration is in force. */
export function isRegistered(
  registrations: readonly GstRegistration[],
  { gstRegistrationId }: BranchFields,
  today: string,
): boolean {
  return registrations.some(
    ({ id, isActive, effectiveFrom }) => id === gstRegistrationId && isActive && effectiveFrom <= today,
  );
}
