/*
 * Fills the demo with roles and users. The pharmacy's built-in roles are referred to through
 * `roleId`, while the two roles written out here are put into the state before the users that
 * point to them. `DEMO_USERS` is exported with a sentence on what each person may do; `demoPeople`
 * takes that sentence off, turns hours into a login time and stores the rest as users, together
 * with one former employee.
 */
import type { Demo } from './demo';
import { OPERATOR, PHARMACY } from './organizations';
import { roleId } from '../staff/builtInRoles';
import { PLATFORM_PERMISSIONS, type Permission } from '../staff/rights';
import type { Role } from '../staff/role';
import { newUser, type User } from '../staff/user';

const HOUR_MS = 60 * 60_000;

/**
 * Read once, when the module is loaded. The fixed password applies when the variable is unset or
 * empty.
 */
export const DEMO_PASSWORD = process.env.TARVELO_DEMO_PASSWORD || 'namaste-counter';

/**
 * The permissions are the keys of `PLATFORM_PERMISSIONS`, so a right added there reaches this role
 * by itself. The cast is needed because `Object.keys` returns plain strings.
 */
const OPERATOR_ROLE: Role = {
  id: 'operator-platform_admin',
  organizationId: OPERATOR,
  version: 1,
  systemKey: 'platform_admin',
  name: 'Platform Administrator',
  description: 'Provisions pharmacies and runs data retention',
  permissions: Object.keys(PLATFORM_PERMISSIONS) as Permission[],
  maxDiscountPercent: 0,
  orgWideOnly: true,
};

/** A role that the pharmacy has made itself. */
const BRANCH_SETUP_ROLE: Role = {
  id: `${PHARMACY}-branch_setup`,
  organizationId: PHARMACY,
  version: 1,
  systemKey: null,
  name: 'Branch Setup',
  description: 'Looks after the address, the printers and the AI features of a branch',
  permissions: [
    'settings.manage',
    'branches.view',
    'branches.manage',
    'catalog.view',
    'sales.view',
    'sales.create',
  ],
  maxDiscountPercent: 5,
  orgWideOnly: false,
};

interface DemoUser extends Pick<User, 'username' | 'displayName' | 'roles'> {
  /** What this person may do, in a sentence. */
  may: string;
  /**
   * Left out for the pharmacy's own people: `demoPeople` then fills in `PHARMACY`.
   */
  organizationId?: string;
  mustChangePassword?: boolean;
  /** When this person last signed in. */
  hoursAgo?: number;
}

/** The people who can sign in to the demo pharmacy, all with `DEMO_PASSWORD`. */
export const DEMO_USERS: DemoUser[] = [
  {
    username: 'owner',
    hoursAgo: 3,
    displayName: 'Vasudha Nagarkar',
    may: 'Owns the pharmacy: everything, in all branches.',
    roles: [{ roleId: roleId(PHARMACY, 'pharmacy_owner'), branchId: null }],
  },
  {
    username: 'manager',
    hoursAgo: 2,
    displayName: 'Sanjay Bhoite',
    may: 'Runs the Kothrud branch and approves its stock adjustments.',
    roles: [{ roleId: roleId(PHARMACY, 'branch_manager'), branchId: 'kothrud' }],
  },
  {
    username: 'baner',
    hoursAgo: 26,
    displayName: 'Rohini Gaikwad',
    may: 'Sets up the Baner branch, and may look at how the whole business is set up.',
    roles: [{ roleId: BRANCH_SETUP_ROLE.id, branchId: 'baner' }],
  },
  {
    username: 'cashier',
    hoursAgo: 1,
    displayName: 'Pooja Salunkhe',
    may: 'Bills customers in Kothrud and Baner; sees no stock and no purchases.',
    roles: [
      { roleId: roleId(PHARMACY, 'cashier'), branchId: 'kothrud' },
      { roleId: roleId(PHARMACY, 'cashier'), branchId: 'baner' },
    ],
  },
  {
    username: 'pharmacist',
    hoursAgo: 5,
    displayName: 'Gauri Deshmukh',
    may: 'Pharmacist in Kothrud who also keeps its stock: adds medicines, and asks for stock adjustments.',
    roles: [
      { roleId: roleId(PHARMACY, 'pharmacist'), branchId: 'kothrud' },
      { roleId: roleId(PHARMACY, 'stock_keeper'), branchId: 'kothrud' },
    ],
  },
  {
    username: 'stock',
    hoursAgo: 30,
    displayName: 'Imtiyaz Mulani',
    may: 'Receives, counts and moves stock in Kothrud and Hadapsar; makes no bills.',
    roles: [
      { roleId: roleId(PHARMACY, 'stock_keeper'), branchId: 'kothrud' },
      { roleId: roleId(PHARMACY, 'stock_keeper'), branchId: 'hadapsar' },
    ],
  },
  {
    username: 'newcomer',
    displayName: 'Reshma Dighe',
    may: 'Pharmacist in Baner on her first day: has to choose her own password first.',
    roles: [{ roleId: roleId(PHARMACY, 'pharmacist'), branchId: 'baner' }],
    mustChangePassword: true,
  },
  {
    username: 'operator',
    displayName: 'Farhan Qureshi',
    may: 'Runs the service for all pharmacies: provisions them and keeps their data; has no branch.',
    organizationId: OPERATOR,
    roles: [{ roleId: OPERATOR_ROLE.id, branchId: null }],
  },
];

/** Somebody who works here no more, and can't sign in. */
const FORMER_CASHIER = {
  username: 'nilesh',
  displayName: 'Nilesh Kharat',
  roles: [{ roleId: roleId(PHARMACY, 'cashier'), branchId: 'kothrud' }],
  hoursAgo: 2000,
  isActive: false,
};

/**
 * The username serves as the id as well, so usernames must be unique across both organizations.
 * The id `owner` is also the one that `demoOrganizations` gives to the pharmacy's owner, so the
 * two have to be changed together.
 */
export function demoPeople({ state, password, now }: Demo): void {
  [OPERATOR_ROLE, BRANCH_SETUP_ROLE].forEach(state.roles.put);
  // `may` is only for display and is no field of a user, so it is dropped before the records are
  // built.
  const staff = DEMO_USERS.map(({ may: _, ...user }) => user);
  for (const { hoursAgo, ...user } of [...staff, FORMER_CASHIER]) {
    // Somebody without `hoursAgo` has not signed in yet and gets null. A value of 0 would be taken
    // the same way, so a login just now needs a small positive number.
    const lastLoginAt = hoursAgo ? new Date(now - hoursAgo * HOUR_MS).toISOString() : null;
    // `...user` comes last so that a person's own fields win over the defaults before it: the
    // operator keeps `OPERATOR` as organization, and the former cashier brings `isActive: false`.
    state.users.put(newUser({ id: user.username, organizationId: PHARMACY, password, lastLoginAt, ...user }));
  }
}
