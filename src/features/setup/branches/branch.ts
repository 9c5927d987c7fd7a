import type { ApiClient } from '@/api/createApiClient';
import { statusTable } from '@/components/display/statusTexts';
import { addressToForm, formToAddress, type Address, type AddressForm } from '@/components/fields/address';
import { optional } from '@/format/typed';

import type { GstRegistration } from '../registrations/gstRegistration';

/** A branch in the list of all. */
export interface BranchSummary {
  id: string;
  /** Stands in the numbers of its documents and never changes. */
  code: string;
  name: string;
  stateName: string;
  gstin: string | null;
  address: Address | null;
  /** Whether the branch can bill, by the server's word. */
  profileComplete: boolean;
  /** False once it is closed: nobody works there, its records stay. */
  isActive: boolean;
}

export interface Branch {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  code: string;
  name: string;
  phone: string | null;
  drugLicenceNumbers: string | null;
  address: Address | null;
  /** Known also while there is no address yet. */
  stateCode: string;
  gstRegistrationId: string | null;
  isActive: boolean;
}

export const LONGEST_NAME = 100;
export const LONGEST_CODE = 10;

export function isBranchCode(code: string): boolean {
  return /^[A-Z0-9]+$/.test(code) && code.length <= LONGEST_CODE;
}

/** Whether a text is a phone number. Shops also write a second line: "020-2543 1234/35". */
export function isBranchPhone(phone: string): boolean {
  const digits = phone.replace(/\D/g, '').length;
  return digits >= 10 && digits <= 15;
}

const missing = { tone: 'warning', icon: 'alert-outline' } as const;

/** The states of a branch: ready to bill, closed, or what it visibly lacks before it can bill. */
export const BRANCH_STATUS = statusTable({
  ready: { label: 'setup.branches.ready', tone: 'success', icon: 'check-circle-outline' },
  needsSetup: { label: 'setup.branches.needsSetup', ...missing },
  needsGstin: { label: 'setup.branches.needsGstin', ...missing },
  needsAddress: { label: 'setup.branches.needsAddress', ...missing },
  needsBoth: { label: 'setup.branches.needsBoth', ...missing },
  closed: { label: 'setup.branches.inactive', tone: 'neutral', variant: 'outline' },
});

export function branchStatus({ isActive, profileComplete, address, gstin }: BranchSummary) {
  if (!isActive) return 'closed';
  if (profileComplete) return 'ready';
  if (address?.line1) return gstin ? 'needsSetup' : 'needsGstin';
  return gstin ? 'needsAddress' : 'needsBoth';
}

/** The text fields of the branch form, from top to bottom. */
export const TYPED_FIELDS = ['code', 'name', 'phone', 'drugLicenceNumbers'] as const;

export type TypedField = (typeof TYPED_FIELDS)[number];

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

/** The code of a branch as the server keeps it, however it is typed. */
export function typedCode({ code }: Pick<BranchFields, 'code'>): string {
  return code.trim().toUpperCase();
}

/** The fields that change with the address: in another state the branch needs another registration. */
export function withAddress(fields: BranchFields, address: AddressForm): Partial<BranchFields> {
  const isSameState = address.stateCode === fields.address.stateCode;
  return isSameState ? { address } : { address, gstRegistrationId: '' };
}

/** The registrations under which a branch can bill: those of its own state. */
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

export interface BranchInput extends Pick<
  Branch,
  'name' | 'phone' | 'drugLicenceNumbers' | 'gstRegistrationId'
> {
  /** Holds at least the state. */
  address: Address;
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

/** Loads the open branches, on request with the closed ones. */
export function fetchBranches(api: ApiClient, { includeInactive = false } = {}): Promise<BranchSummary[]> {
  return api.get(`/api/v1/branches${includeInactive ? '?includeInactive=true' : ''}`);
}

export function fetchBranch(api: ApiClient, id: string): Promise<Branch> {
  return api.get(`/api/v1/branches/${id}`);
}

export function addBranch(
  api: ApiClient,
  branch: BranchInput & { code: string },
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', '/api/v1/branches', branch, { idempotencyKey });
}

export function saveBranch(
  api: ApiClient,
  { id, version }: Pick<Branch, 'id' | 'version'>,
  branch: BranchInput,
): Promise<true> {
  return api.send('PUT', `/api/v1/branches/${id}`, { ...branch, version });
}

/** Closes a branch, or opens it again. */
export function setBranchActive(
  api: ApiClient,
  id: string,
  isActive: boolean,
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', `/api/v1/branches/${id}/${isActive ? 'activate' : 'deactivate'}`, undefined, {
    idempotencyKey,
  });
}
