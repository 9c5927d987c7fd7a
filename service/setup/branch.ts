/*
 * Builds, checks and stores branches, and shapes them for the screens. Input goes through the
 * checks first, and only a fully checked record reaches `state.branches.put`, so a refusal leaves
 * the store as it was. Adding and editing share `checkBranch`; the code is settled only when a
 * branch is added. A branch stores the GSTIN itself, while forms send and receive the id of a
 * registration, so the link is translated on the way in and again on the way out.
 */
import { randomUUID } from 'node:crypto';

import type { Address } from '@/components/fields/address';
import {
  isBranchCode,
  isBranchPhone,
  LONGEST_NAME,
  type Branch as ShownBranch,
  type BranchInput,
  type BranchSummary,
} from '@/features/setup/branches/branch';
import { stateOfGstin } from '@/format/gstin';
import { optional } from '@/format/typed';

import { checkAddress } from './address';
import { registrationOf } from './gstRegistration';
import { isCurrentState, stateNameOf } from './gstStates';
import { isReady } from './readiness';
import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { nextVersion } from '../server/nextVersion';
import { refuse } from '../server/refuse';

export interface Branch {
  id: string;
  organizationId: string;
  version: number;
  code: string;
  name: string;
  stateCode: string;
  address: Address | null;
  phone: string | null;
  gstin: string | null;
  drugLicenceNumbers: string | null;
  /** A closed branch keeps its records, but nobody works there. */
  isActive: boolean;
}

type NewBranch = Pick<Branch, 'organizationId' | 'code' | 'name' | 'stateCode'>;

/** Makes a branch; whatever isn't `given` is still empty. */
export function newBranch(given: NewBranch & Partial<Branch>): Branch {
  // `given` is spread last, so its values win over these defaults, including the id and version.
  return {
    id: randomUUID(),
    version: 1,
    address: null,
    phone: null,
    gstin: null,
    drugLicenceNumbers: null,
    isActive: true,
    ...given,
  };
}

/** A branch as lists show it. */
export function branchSummary(state: State, branch: Branch, today: string): BranchSummary {
  const { id, code, name, stateCode, gstin, address, isActive } = branch;
  // A state code without a known name is shown as the bare code.
  const stateName = stateNameOf(stateCode) || stateCode;
  const profileComplete = isReady(state, branch, today);
  return { id, code, name, stateName, gstin, address, profileComplete, isActive };
}

/** A branch as its own page and form show it. */
export function shownBranch(state: State, branch: Branch): ShownBranch {
  // Drops the owning organization and the raw GSTIN; the form gets the registration's id in its
  // place, or null where none is found.
  const { organizationId: _organizationId, gstin: _gstin, ...rest } = branch;
  return { ...rest, gstRegistrationId: registrationOf(state, branch)?.id ?? null };
}

export function addBranch(
  state: State,
  organizationId: string,
  given: BranchInput & Pick<Branch, 'code'>,
): Branch {
  // The code is checked before the other details, so a bad code is the first thing refused.
  // `checkBranch` returns no code, so the spread below can't replace this one.
  const code = checkBranchCode(state, organizationId, given.code);
  return state.branches.put(
    newBranch({ organizationId, code, ...checkBranch(state, organizationId, given) }),
  );
}

export function changeBranch(state: State, branch: Branch, given: BranchInput): Branch {
  // The version is settled before any field is checked: an edit based on an outdated copy is
  // refused as a conflict, whatever else it holds.
  const version = nextVersion(branch, given);
  const changes = checkBranch(state, branch.organizationId, given, branch);
  // The stored branch is spread first, so what `checkBranch` doesn't return, such as id, code and
  // `isActive`, survives the edit.
  return state.branches.put({ ...branch, ...changes, version });
}

/** What is said about a branch, as it is kept. */
function checkBranch(state: State, organizationId: string, given: BranchInput, edited?: Branch) {
  const name = checkName(given.name, 'branch', LONGEST_NAME);
  const phone = optional(given.phone);
  // A phone may be left out; only one that was typed has to pass.
  if (phone && !isBranchPhone(phone)) refuse('branch.phone_invalid', { field: 'phone' });
  const { stateCode } = given.address;
  if (!isCurrentState(stateCode)) refuse('branch.state_code_invalid', { field: 'address.stateCode' });
  const gstin = checkRegistrationLink(state, organizationId, given.gstRegistrationId, stateCode);
  // Looks at the GSTIN stored before this edit, so dropping the link and changing the state in one
  // request is still refused. The link has to be removed in an earlier save. A new branch has no
  // `edited` and skips this.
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
  // No id means no registration, which is allowed; on an edit it clears the stored GSTIN.
  if (!id) return null;
  const field = 'gstRegistrationId';
  // The search includes the organization, so the id of another organization's registration counts
  // as not found.
  const [registration] = state.gstRegistrations.where({ organizationId, id });
  if (!registration) return refuse('branch.registration_not_found', { field });
  const { gstin, cancelledFrom } = registration;
  // Any cancellation date refuses the link; it isn't compared with today.
  if (cancelledFrom) refuse('branch.registration_cancelled', { field });
  const stateCode2 = stateOfGstin(gstin);
  if (stateCode2 !== stateCode) {
    refuse('branch.registration_state_mismatch', { field, values: { stateCode, stateCode2 } });
  }
  return gstin;
}

/** The code of a new branch, which stands in the numbers of its documents. */
function checkBranchCode({ branches }: State, organizationId: string, typed: string): string {
  // With 'ktd ' typed, 'KTD' is what is checked, compared and stored. Nothing typed becomes an
  // empty code.
  const code = optional(typed)?.toUpperCase() ?? '';
  if (!isBranchCode(code)) refuse('branch.code_invalid', { field: 'code' });
  // Closed branches count too, so their codes can't be used again within the organization.
  if (branches.where({ organizationId, code }).length > 0) {
    refuse('branch.code_taken', { field: 'code', values: { code } });
  }
  return code;
}

/** Closes a branch or opens it again. A business keeps at least one open. */
export function setBranchActive({ branches }: State, branch: Branch, isActive: boolean): Branch {
  const { organizationId, id, version } = branch;
  // The branch itself is left out, so the count is of those that would stay open after closing it.
  // Opening is never refused here.
  const others = branches.where({ organizationId, isActive: true }).filter((other) => other.id !== id);
  if (!isActive && others.length === 0) refuse('branch.last_active');
  return branches.put({ ...branch, isActive, version: version + 1 });
}
