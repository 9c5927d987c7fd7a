/*
 * Keeps the profile of a business: a change is checked field by field and stored only when each
 * check has passed. A refusal names the field at fault, and the first one ends the change. What is
 * stored comes from the checked values laid over the old record, not from the request as it came.
 */
import {
  LONGEST_LEGAL_NAME,
  TURNOVER_BANDS,
  type OrganizationProfile,
} from '@/features/setup/organization/organizationProfile';
import { isEmail, isPhone } from '@/format/phoneAndEmail';
import { optional } from '@/format/typed';

import { checkAddress } from './address';
import type { State } from '../records/state';
import { nextVersion } from '../server/nextVersion';
import { refuse } from '../server/refuse';

export interface Organization extends OrganizationProfile {
  id: string;
  /** When it joined; null when that was before anybody noted it. */
  createdAt: string | null;
}

/** What isn't known of a business yet when it signs up. */
export const UNKNOWN_YET = {
  phone: null,
  email: null,
  registeredAddress: null,
  turnoverBand: 'NotDeclared',
} as const;

export function changeOrganization(
  { organizations }: State,
  organization: Organization,
  given: OrganizationProfile,
): Organization {
  const version = nextVersion(organization, given);
  // The order of the spreads matters: checked values replace stored ones, and the new version
  // comes last. The id, `createdAt` and PAN stay as they were, because `checkProfile` doesn't
  // return them.
  return organizations.put({ ...organization, ...checkProfile(given), version });
}

export function checkLegalName(given: string): string {
  const field = 'legalName';
  // A name of nothing but spaces counts as missing too.
  const legalName = optional(given) ?? refuse('organization.legal_name_required', { field });
  if (legalName.length > LONGEST_LEGAL_NAME) {
    refuse('organization.legal_name_too_long', { field, values: { maxLength: LONGEST_LEGAL_NAME } });
  }
  return legalName;
}

function checkProfile(given: OrganizationProfile): Omit<OrganizationProfile, 'pan' | 'version'> {
  const legalName = checkLegalName(given.legalName);
  const phone = optional(given.phone);
  if (phone && !isPhone(phone)) {
    refuse('organization.phone_invalid', { field: 'phone' });
  }
  const email = optional(given.email);
  if (email && !isEmail(email)) refuse('organization.email_invalid', { field: 'email' });
  const { turnoverBand } = given;
  // Looks among the object's own keys, so an inherited name such as `toString` is no band.
  if (!Object.keys(TURNOVER_BANDS).includes(turnoverBand)) {
    refuse('organization.turnover_band_invalid', { field: 'turnoverBand' });
  }
  const registeredAddress = checkAddress(given.registeredAddress, 'registeredAddress');
  // An address can be given and still come back as nothing, for example with only a state code
  // filled in. It is refused here, as it would otherwise be stored as no address.
  if (given.registeredAddress && !registeredAddress) {
    refuse('address.line1_required', { field: 'registeredAddress.line1' });
  }
  return { legalName, tradeName: optional(given.tradeName), phone, email, registeredAddress, turnoverBand };
}

/** All organizations that run a pharmacy. The operator's own has no branch, and isn't one of them. */
export function pharmaciesOf(state: State): Organization[] {
  return state.organizations.filter(({ id }) => state.branches.where({ organizationId: id }).length > 0);
}
