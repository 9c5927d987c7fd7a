import type { ApiClient } from '@/api/createApiClient';
import {
  addressToForm,
  formToAddress,
  isBlankAddress,
  isCompleteAddress,
  type Address,
  type AddressForm,
} from '@/components/fields/address';
import { optional } from '@/format/typed';
import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';
import type { Translate } from '@/i18n/translate';

const BANDS = [
  'NotDeclared',
  'UpTo150Lakh',
  'Above150LakhUpTo5Crore',
  'Above5CroreUpTo10Crore',
  'Above10CroreUpTo20Crore',
  'Above20Crore',
] as const;

/** The yearly turnover that the business declares. It decides what GST asks of its bills. */
export type TurnoverBand = (typeof BANDS)[number];

export const TURNOVER_BANDS = labelTable(BANDS, (band) => `setup.turnover.${uncapitalized(band)}`);

export function turnoverOptions(t: Translate) {
  return BANDS.map((value) => ({ value, label: t(`setup.turnover.${uncapitalized(value)}`) }));
}

/** The legal details of the business. */
export interface OrganizationProfile {
  /** Goes back to the server with every change. */
  version: number;
  legalName: string;
  tradeName: string | null;
  /** Never changes. */
  pan: string;
  phone: string | null;
  email: string | null;
  registeredAddress: Address | null;
  turnoverBand: TurnoverBand;
}

/** The longest legal name, in letters; also on a GST certificate. */
export const LONGEST_LEGAL_NAME = 200;

/** Whether a text has the form of a PAN, the number under which a business pays its taxes. */
export function isPan(text: string): boolean {
  return /^[A-Z]{5}[0-9]{4}[A-Z]$/.test(text);
}

export function fetchOrganization(api: ApiClient): Promise<OrganizationProfile> {
  return api.get('/api/v1/organization');
}

/** The profile as it is typed. */
export interface ProfileFields {
  legalName: string;
  tradeName: string;
  phone: string;
  email: string;
  registeredAddress: AddressForm;
  turnoverBand: TurnoverBand;
}

export function profileFields(profile: OrganizationProfile): ProfileFields {
  return {
    legalName: profile.legalName,
    tradeName: profile.tradeName ?? '',
    phone: profile.phone ?? '',
    email: profile.email ?? '',
    registeredAddress: addressToForm(profile.registeredAddress),
    turnoverBand: profile.turnoverBand,
  };
}

export function saveOrganization(
  api: ApiClient,
  { version }: OrganizationProfile,
  { legalName, tradeName, phone, email, registeredAddress, turnoverBand }: ProfileFields,
): Promise<OrganizationProfile> {
  return api.put('/api/v1/organization', {
    legalName: legalName.trim(),
    tradeName: optional(tradeName),
    phone: optional(phone),
    email: optional(email),
    registeredAddress: isBlankAddress(registeredAddress) ? null : formToAddress(registeredAddress),
    turnoverBand,
    version,
  });
}

/** The parts of a complete profile, and whether each of them is there. */
export function profileItems({ legalName, phone, email, registeredAddress, turnoverBand }: ProfileFields) {
  return {
    legalName: legalName.trim() !== '',
    phone: phone.trim() !== '',
    email: email.trim() !== '',
    registeredAddress: isCompleteAddress(registeredAddress),
    turnover: turnoverBand !== 'NotDeclared',
  };
}
