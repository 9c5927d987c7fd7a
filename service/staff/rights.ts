import { fixedPermissions } from '@/features/staff/roles/role';
import type { MeRecord } from '@/session/access';

import type { Role } from './role';
import type { User } from './user';
import type { State } from '../records/state';
import type { Branch } from '../setup/branch';

/** Everything that a person can be allowed to do in a pharmacy. */
export const PERMISSIONS = {
  'users.view': 'View users and their roles',
  'users.manage': 'Create, edit, deactivate users and assign roles',
  'roles.manage': 'Create and edit custom roles',
  'branches.view': 'View branches',
  'branches.manage': 'Create and edit branches',
  'settings.manage': 'Change business settings (GST, invoice series, payment methods, printers)',
  'catalog.view': 'View the medicine catalog',
  'catalog.manage': 'Create and edit medicines, packs and barcodes',
  'catalog.substitutes.manage':
    "Confirm medicines' structured composition and curate and approve substitution groups (pharmacist)",
  'suppliers.view': 'View suppliers',
  'suppliers.manage': 'Create and edit suppliers',
  'purchases.view': 'View purchase orders and goods receipts',
  'purchases.create': 'Create purchase orders and goods receipts',
  'purchases.approve': 'Approve goods receipts into stock and purchase returns',
  'purchases.payments': 'Record and cancel supplier payments and set supplier opening balances',
  'inventory.view': 'View stock, batches and locations',
  'inventory.adjust': 'Request stock adjustments',
  'inventory.adjust.approve': 'Approve stock adjustments',
  'inventory.transfer': 'Transfer stock between locations and branches',
  'inventory.count': 'Perform physical stock counts',
  'inventory.locations.manage': 'Set up stock locations (rooms, racks, shelves, bins)',
  'sales.view': 'View sales invoices',
  'sales.create': 'Create sales invoices',
  'sales.discount.override': 'Give discounts above the standard limit',
  'sales.credit.override': "Allow a credit sale above the customer's credit limit",
  'sales.cancel': 'Cancel posted invoices',
  'sales.prescription.dispense':
    'Confirm Schedule H, H1 and X medicines read from a prescription, voice or a suggestion (pharmacist)',
  'returns.create': 'Create sales returns',
  'returns.approve': 'Approve sales returns and refunds',
  'customers.view': 'View customers',
  'customers.manage': 'Create and edit customers',
  'reports.view': 'View operational reports',
  'reports.financial': 'View financial reports (margins, valuation, balances)',
  'gst.reports': 'View and export GST reports',
  'audit.view': 'View audit history',
  'ai.assistant': 'Ask the read-only business assistant about sales, stock and balances',
  'ai.forecast':
    'See sales and demand forecasts, reorder suggestions and (with View operational reports) business summaries for a branch',
  'ai.customer_insights': 'See customer purchase segments and churn risk (names also need View customers)',
  'ai.documents.manage': 'Upload and manage the documents (SOPs, policies) the assistant searches and cites',
};

/** What only the people who run the service for all pharmacies can do. */
export const PLATFORM_PERMISSIONS = {
  'platform.organizations.manage': 'Provision, block and unblock pharmacies',
  'platform.retention.run': 'Run data retention and its legal holds',
  'platform.retention.restore': 'Restore archived records',
};

/** The permission of the Super Admin role alone. No list of permissions shows it. */
export const SYSTEM_ADMIN = 'system.admin';

export type Permission = keyof typeof PERMISSIONS | keyof typeof PLATFORM_PERMISSIONS | typeof SYSTEM_ADMIN;

/** The user's roles that hold everywhere, and with a branch also those that hold only there. */
function rolesAt(state: State, user: User, branchId?: string): Role[] {
  if (!user.isActive) return [];
  const held = user.roles.filter((grant) => grant.branchId === null || grant.branchId === branchId);
  return state.roles.filter((role) => held.some((grant) => grant.roleId === role.id));
}

/** What the user may do in a branch; without one, what the user may do in the whole business. */
export function permissionsAt(state: State, user: User, branchId?: string): Permission[] {
  // An owner's role may have been saved without permissions that, by now, can't be taken from it.
  const held = rolesAt(state, user, branchId).flatMap((role) => [
    ...fixedPermissions(role),
    ...role.permissions,
  ]);
  return [...new Set(held)];
}

/**
 * What the user may let others do in a branch, or without one in the whole business. An owner may give
 * everything, also what the owner's role has just lost.
 */
export function permissionsToGive(state: State, user: User, branchId?: string): Permission[] {
  return isOwner(state, user)
    ? (Object.keys(PERMISSIONS) as Permission[])
    : permissionsAt(state, user, branchId);
}

export function isOwner(state: State, user: User): boolean {
  return rolesAt(state, user).some(({ systemKey }) => systemKey === 'pharmacy_owner');
}

/** Whether somebody has a permission that the user lacks, in any branch where they have a role. */
export function holdsMoreThan(state: State, other: User, user: User): boolean {
  return other.roles.some(({ branchId }) => holdsMoreAt(state, other, user, branchId ?? undefined));
}

/**
 * Whether somebody may do something in a branch that the user may not do there. People who left count as if
 * they were back.
 */
export function holdsMoreAt(state: State, other: User, user: User, branchId?: string): boolean {
  const own = permissionsToGive(state, user, branchId);
  return permissionsAt(state, { ...other, isActive: true }, branchId).some(
    (permission) => !own.includes(permission),
  );
}

/** The largest discount that the user may give in a branch; without one, in the whole business. */
export function discountLimitAt(state: State, user: User, branchId?: string): number {
  return Math.max(0, ...rolesAt(state, user, branchId).map((role) => role.maxDiscountPercent));
}

/** Who the user is, and what they may do where, as the app asks for it. */
export function rightsOf(state: State, user: User): MeRecord {
  return {
    id: user.id,
    username: user.username,
    displayName: user.displayName,
    mustChangePassword: user.mustChangePassword,
    orgWidePermissions: permissionsAt(state, user),
    branches: branchesOf(state, user).map(({ id, name, code }) => ({
      branchId: id,
      name,
      code,
      permissions: permissionsAt(state, user, id),
      maxDiscountPercent: discountLimitAt(state, user, id),
    })),
  };
}

/** The open branches in which the user has any right. */
export function branchesOf(state: State, user: User): Branch[] {
  return state.branches.filter(
    (branch) =>
      branch.isActive &&
      branch.organizationId === user.organizationId &&
      rolesAt(state, user, branch.id).length > 0,
  );
}
