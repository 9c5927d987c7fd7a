/*
 * Holds the templates of the roles that a pharmacy begins with and turns them into role records
 * for one organization. The owner and the super admin take their permissions from the keys of
 * PERMISSIONS, so a permission added there reaches them by itself; the other roles list theirs by
 * hand and need an edit.
 */
import { PERMISSIONS, SYSTEM_ADMIN, type Permission } from './rights';
import type { Role } from './role';

type RoleTemplate = Pick<Role, 'name' | 'description' | 'permissions' | 'maxDiscountPercent' | 'orgWideOnly'>;

/** The roles that every pharmacy begins with. */
const BUILT_IN_ROLES = {
  pharmacy_owner: {
    name: 'Pharmacy Owner',
    description: 'Everything, in all branches',
    permissions: Object.keys(PERMISSIONS) as Permission[],
    maxDiscountPercent: 100,
    orgWideOnly: true,
  },
  branch_manager: {
    name: 'Branch Manager',
    description: 'Runs a branch: sales, stock, purchasing and its reports',
    permissions: [
      'users.view',
      'branches.view',
      'catalog.view',
      'catalog.manage',
      'suppliers.view',
      'suppliers.manage',
      'purchases.view',
      'purchases.create',
      'purchases.approve',
      'purchases.payments',
      'inventory.view',
      'inventory.adjust',
      'inventory.adjust.approve',
      'inventory.transfer',
      'inventory.count',
      'inventory.locations.manage',
      'sales.view',
      'sales.create',
      'sales.discount.override',
      'sales.credit.override',
      'sales.cancel',
      'returns.create',
      'returns.approve',
      'customers.view',
      'customers.manage',
      'reports.view',
      'reports.financial',
      'audit.view',
      'ai.forecast',
      'ai.customer_insights',
    ],
    maxDiscountPercent: 20,
    orgWideOnly: false,
  },
  pharmacist: {
    name: 'Pharmacist',
    description: 'Bills, dispenses scheduled medicines and looks after the catalog',
    permissions: [
      'catalog.view',
      'catalog.manage',
      'catalog.substitutes.manage',
      'inventory.view',
      'sales.view',
      'sales.create',
      'sales.prescription.dispense',
      'returns.create',
      'customers.view',
      'customers.manage',
    ],
    maxDiscountPercent: 10,
    orgWideOnly: false,
  },
  cashier: {
    name: 'Cashier',
    description: 'Bills customers at the counter',
    permissions: [
      'catalog.view',
      'sales.view',
      'sales.create',
      'returns.create',
      'customers.view',
      'customers.manage',
    ],
    maxDiscountPercent: 5,
    orgWideOnly: false,
  },
  stock_keeper: {
    name: 'Stock Keeper',
    description: 'Receives goods, and counts, moves and corrects stock',
    permissions: [
      'catalog.view',
      'suppliers.view',
      'purchases.view',
      'purchases.create',
      'inventory.view',
      'inventory.adjust',
      'inventory.transfer',
      'inventory.count',
    ],
    maxDiscountPercent: 0,
    orgWideOnly: false,
  },
  super_admin: {
    name: 'Super Admin',
    description: 'Kept for the Tarvelo team',
    permissions: [...(Object.keys(PERMISSIONS) as Permission[]), SYSTEM_ADMIN],
    maxDiscountPercent: 100,
    orgWideOnly: true,
  },
} satisfies Record<string, RoleTemplate>;

/**
 * The templates are checked with satisfies, which keeps their exact keys, so this is a union of
 * the five names and not just string.
 */
type RoleKey = keyof typeof BUILT_IN_ROLES;

export function builtInRoles(organizationId: string): Role[] {
  const keys = Object.keys(BUILT_IN_ROLES) as RoleKey[];
  // The key goes into the record as systemKey, and isOwner looks for pharmacy_owner there:
  // renaming that key would stop owners from being recognized. The spread is shallow, so the
  // records of all organizations share the template's permissions array; replace that array in a
  // role, don't change it in place.
  return keys.map((systemKey) => ({
    id: roleId(organizationId, systemKey),
    organizationId,
    version: 1,
    systemKey,
    ...BUILT_IN_ROLES[systemKey],
  }));
}

/**
 * The id is built, not drawn at random, so other code can name a built-in role without searching:
 * organization org1 and cashier give org1-cashier. Changing the form would cut grants loose from
 * the roles they point to.
 */
export function roleId(organizationId: string, role: RoleKey): string {
  return `${organizationId}-${role}`;
}
