/*
 * Turns what was typed about a branch into the fields to store, or refuses at the first thing that
 * is wrong. It reads the state for registrations and taken codes but writes nothing; storing is
 * left to the caller. The code has a check of its own, because `checkBranch` doesn't return one.
 */
import type { BranchInput } from '@/features/setup/branches/branch';
import { stateOfGstin } from '@/format/gstin';
import { optional } from '@/format/typed';

import { checkAddress } from './address';
import type { Branch } from './branch';
import { GST_STATES } from './gstStates';
import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { refuse } from '../server/refuse';

const MAX_NAME_LENGTH = 100;

/** What is said about a branch, as it is kept. */
export function checkBranch(state: State, organizationId: string, given: BranchInput, edited?: Branch) {
  // The checks run from top to bottom and the first refusal ends them. The address is checked
  // last, after the registration and the state lock.
  const name = checkName(given.name, 'branch', MAX_NAME_LENGTH);
  const phone = optional(given.phone);
  // Counts digits only, from 10 to 15, and a missing phone is counted as 10 so that it passes.
  const digits = phone?.replace(/\D/g, '').length ?? 10;
  if (digits < 10 || digits > 15) refuse('branch.phone_invalid', { field: 'phone' });
  const { stateCode } = given.address;
  if (!GST_STATES.some(({ code, isCurrent }) => isCurrent && code === stateCode)) {
    refuse('branch.state_code_invalid', { field: 'address.stateCode' });
  }
  const gstin = checkRegistrationLink(state, organizationId, given.gstRegistrationId, stateCode);
  // `edited` is the branch as stored. While it has a GSTIN its state is fixed, even if this
  // request removes the link.
  if (edited?.gstin && stateCode !== edited.stateCode) {
    refuse('branch.state_locked_by_registration', { field: 'address.stateCode' });
  }
  return {
    name,
    phone,
    drugLicenceNumbers: optional(given.drugLicenceNumbers),
    stateCode,
    address: checkAddress(given.address),
    gstin,
  };
}

function checkRegistrationLink(
  state: State,
  organizationId: string,
  id: string | null,
  stateCode: string,
): string | null {
  if (!id) return null;
  const field = 'gstRegistrationId';
  // The organization is part of the search, so an id from elsewhere is not found.
  const [registration] = state.gstRegistrations.where({ organizationId, id });
  if (!registration) return refuse('branch.registration_not_found', { field });
  const { gstin, cancelledFrom } = registration;
  if (cancelledFrom) refuse('branch.registration_cancelled', { field });
  const stateCode2 = stateOfGstin(gstin);
  // The state read from the GSTIN must be the branch's own, and both codes go into the message.
  if (stateCode2 !== stateCode) {
    refuse('branch.registration_state_mismatch', { field, values: { stateCode, stateCode2 } });
  }
  return gstin;
}

/** The code of a new branch, which stands in the numbers of its documents. */
export function checkBranchCode({ branches }: State, organizationId: string, typed: string): string {
  // Upper-cased before the checks, so 'ktd' collides with a stored 'KTD'.
  const code = optional(typed)?.toUpperCase() ?? '';
  if (!isBranchCode(code)) refuse('branch.code_invalid', { field: 'code' });
  if (branches.where({ organizationId, code }).length > 0) {
    refuse('branch.code_taken', { field: 'code', values: { code } });
  }
  return code;
}

export function isBranchCode(code: string): boolean {
  // The anchors make the whole text count: 'K-1' fails for its hyphen, and an empty or
  // eleven-character code fails too.
  return /^[A-Z0-9]{1,10}$/.test(code);
}
