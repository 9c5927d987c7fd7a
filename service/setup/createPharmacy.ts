/*
 * Checks the details of a new pharmacy and, as a separate step, stores it with all its starting
 * records. `checkPharmacy` only reads the state, and `createPharmacy` only writes, without
 * repeating the checks, so a caller with typed details has to check them first. The organization's
 * id ties together everything stored after it.
 */
import { randomUUID } from 'node:crypto';

import { isBranchCode, LONGEST_NAME } from '@/features/setup/branches/branch';
import { isPan } from '@/features/setup/organization/organizationProfile';
import { optional } from '@/format/typed';

import { newBranch, type Branch } from './branch';
import { isCurrentState } from './gstStates';
import { checkLegalName, UNKNOWN_YET, type Organization } from './organization';
import { standardPaymentMethods } from './paymentMethod';
import { usualSettings } from './settings';
import type { State } from '../records/state';
import { requiredTexts } from '../server/checkTexts';
import { refuse } from '../server/refuse';
import { builtInRoles, roleId } from '../staff/builtInRoles';
import { newUser, type User } from '../staff/user';
import { standardTaxMaster } from '../tax/standardTaxMaster';

/** Where there is no id, a new one is given. */
interface NewPharmacy {
  /**
   * The required fields are the least that can be given; any other field of the record may come
   * along and replaces its default.
   */
  organization: Pick<Organization, 'legalName' | 'tradeName' | 'pan'> & Partial<Organization>;
  branch: Pick<Branch, 'code' | 'name' | 'stateCode'> & Partial<Branch>;
  owner: Pick<User, 'username' | 'displayName' | 'password'> & Partial<User>;
}

/** Checks the details of a new pharmacy, whether its owner signs up or the operator opens it. */
export function checkPharmacy(state: State, body: unknown): Omit<NewPharmacy, 'owner'> {
  const fields = ['legalName', 'pan', 'branchCode', 'branchName', 'stateCode'] as const;
  const { legalName, pan, branchCode, branchName, stateCode } = requiredTexts(body, ...fields);
  if (!isPan(pan)) refuse('organization.pan_invalid', { field: 'pan' });
  // Looks through all organizations, so one PAN can open only one pharmacy.
  if (state.organizations.find((other) => other.pan === pan)) {
    refuse('organization.pan_taken', { field: 'pan' });
  }
  if (!isBranchCode(branchCode)) refuse('branch.code_invalid', { field: 'branchCode' });
  // Measured after trimming, as the name is stored, so spaces around it don't use up the limit.
  if (branchName.trim().length > LONGEST_NAME) {
    refuse('branch.name_too_long', { field: 'branchName', values: { maxLength: LONGEST_NAME } });
  }
  if (!isCurrentState(stateCode)) refuse('branch.state_code_invalid', { field: 'stateCode' });
  // Read apart from the required texts, since a trade name may be missing.
  const { tradeName } = body as { tradeName?: string | null };
  return {
    organization: { legalName: checkLegalName(legalName), tradeName: optional(tradeName), pan },
    branch: { code: branchCode, name: branchName.trim(), stateCode },
  };
}

/** Opens a pharmacy with its first branch, its owner, and all that a business begins with; gives the owner. */
export function createPharmacy(
  state: State,
  now: number,
  { organization, branch, owner }: NewPharmacy,
): User {
  // Stored first, because the records below need its id. `organization` is spread last, so a given
  // id or detail wins over the random id and the `UNKNOWN_YET` values.
  const { id: organizationId } = state.organizations.put({
    id: randomUUID(),
    version: 1,
    createdAt: new Date(now).toISOString(),
    ...UNKNOWN_YET,
    ...organization,
  });
  state.branches.put(newBranch({ organizationId, ...branch }));
  state.settings.put(usualSettings(organizationId));
  standardTaxMaster(state, organizationId);
  // `put` is handed over without its object, here and for the roles, so it must work without
  // `this`. `forEach` also passes it an index and the whole list.
  standardPaymentMethods(organizationId).forEach(state.paymentMethods.put);
  builtInRoles(organizationId).forEach(state.roles.put);
  // Points to one of the built-in roles stored just above. The null branch leaves the role untied
  // to any single branch.
  const roles = [{ roleId: roleId(organizationId, 'pharmacy_owner'), branchId: null }];
  // `owner` is spread last, so roles given with the owner would replace these.
  return state.users.put(newUser({ organizationId, roles, ...owner }));
}
