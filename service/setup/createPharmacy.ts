import { randomUUID } from 'node:crypto';

import { newBranch, type Branch } from './branch';
import { UNKNOWN_YET, type Organization } from './organization';
import { standardPaymentMethods } from './paymentMethods';
import { standardSettings } from './settings';
import type { State } from '../records/state';
import { builtInRoles, roleId } from '../staff/roles';
import { newUser, type User } from '../staff/user';

/** Where there is no id, a new one is given. */
interface NewPharmacy {
  organization: Pick<Organization, 'legalName' | 'tradeName' | 'pan'> & Partial<Organization>;
  branch: Pick<Branch, 'code' | 'name' | 'stateCode'> & Partial<Branch>;
  owner: Pick<User, 'username' | 'displayName' | 'password'> & Partial<User>;
}

/** Opens a pharmacy with its first branch, its owner, and all that a business begins with; gives the owner. */
export function createPharmacy(state: State, { organization, branch, owner }: NewPharmacy): User {
  const { id: organizationId } = state.organizations.put({
    id: randomUUID(),
    version: 1,
    ...UNKNOWN_YET,
    ...organization,
  });
  state.branches.put(newBranch({ organizationId, ...branch }));
  state.settings.put(standardSettings(organizationId));
  standardPaymentMethods(organizationId).forEach(state.paymentMethods.put);
  builtInRoles(organizationId).forEach(state.roles.put);
  const roles = [{ roleId: roleId(organizationId, 'pharmacy_owner'), branchId: null }];
  return state.users.put(newUser({ organizationId, roles, ...owner }));
}
