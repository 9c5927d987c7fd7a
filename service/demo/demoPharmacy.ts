import { randomBytes } from 'node:crypto';

import { demoRecords } from './demoRecords';
import { demoInbox } from './inbox';
import type { Rows } from '../records/state';
import type { Branch } from '../setup/branch';
import { gstinOf } from '../setup/gstin';
import type { Organization } from '../setup/organization';
import { hashPassword } from '../staff/passwords';
import { PLATFORM_PERMISSIONS, type Permission } from '../staff/permissions';
import { builtInRoles, roleId } from '../staff/roles';
import type { Role } from '../staff/roles';
import type { User } from '../staff/user';

const PHARMACY: Organization = {
  id: 'nirogdhara',
  legalName: 'Nirogdhara Medicals Private Limited',
  tradeName: 'Nirogdhara Pharmacy',
  pan: 'AAKCN4821F',
};

const GSTIN = gstinOf('27', PHARMACY.pan);

const branch = (
  id: string,
  code: string,
  name: string,
  line1: string,
  pinCode: string,
  phone: string,
): Branch => ({
  id,
  organizationId: PHARMACY.id,
  code,
  name,
  stateCode: '27',
  address: { line1, line2: null, city: 'Pune', district: null, stateCode: '27', pinCode },
  phone,
  gstin: GSTIN,
  drugLicenceNumbers: `MH-PZ-${code}-1107`,
});

const BRANCHES: Branch[] = [
  branch('kothrud', 'KTD', 'Kothrud', '12 Mayur Colony', '411038', '9000000011'),
  branch('baner', 'BNR', 'Baner', '3 Pashan Link Road', '411045', '9000000012'),
  branch('hadapsar', 'HDP', 'Hadapsar', '27 Magarpatta Road', '411028', '9000000013'),
];

/** The people who run the service for all pharmacies have an organization, but no branch. */
const OPERATOR: Organization = {
  id: 'operator',
  legalName: 'Tarvelo Service',
  tradeName: null,
  pan: 'AAKCT7305M',
};

const OPERATOR_ROLE: Role = {
  id: 'operator-platform_admin',
  organizationId: OPERATOR.id,
  systemKey: 'platform_admin',
  name: 'Platform Administrator',
  description: 'Provisions pharmacies and runs data retention',
  permissions: Object.keys(PLATFORM_PERMISSIONS) as Permission[],
  maxDiscountPercent: 0,
  orgWideOnly: true,
};

interface DemoUser {
  username: string;
  displayName: string;
  /** What this person may do, in a sentence. */
  may: string;
  roles: User['roles'];
  mustChangePassword?: boolean;
}

/** Who can sign in to the demo pharmacy, all with `DEMO_PASSWORD`. */
export const DEMO_USERS: DemoUser[] = [
  {
    username: 'owner',
    displayName: 'Vasudha Nagarkar',
    may: 'Owns the pharmacy: everything, in all three branches.',
    roles: [{ roleId: roleId(PHARMACY.id, 'pharmacy_owner'), branchId: null }],
  },
  {
    username: 'manager',
    displayName: 'Sanjay Bhoite',
    may: 'Runs the Kothrud branch and approves its stock adjustments.',
    roles: [{ roleId: roleId(PHARMACY.id, 'branch_manager'), branchId: 'kothrud' }],
  },
  {
    username: 'cashier',
    displayName: 'Pooja Salunkhe',
    may: 'Bills customers in Kothrud and Baner; sees no stock and no purchases.',
    roles: [
      { roleId: roleId(PHARMACY.id, 'cashier'), branchId: 'kothrud' },
      { roleId: roleId(PHARMACY.id, 'cashier'), branchId: 'baner' },
    ],
  },
  {
    username: 'stock',
    displayName: 'Imtiyaz Mulani',
    may: 'Receives, counts and moves stock in Kothrud and Hadapsar; makes no bills.',
    roles: [
      { roleId: roleId(PHARMACY.id, 'stock_keeper'), branchId: 'kothrud' },
      { roleId: roleId(PHARMACY.id, 'stock_keeper'), branchId: 'hadapsar' },
    ],
  },
  {
    username: 'newcomer',
    displayName: 'Reshma Dighe',
    may: 'Pharmacist in Baner on her first day: has to choose her own password first.',
    roles: [{ roleId: roleId(PHARMACY.id, 'pharmacist'), branchId: 'baner' }],
    mustChangePassword: true,
  },
  {
    username: 'operator',
    displayName: 'Farhan Qureshi',
    may: 'Runs the service for all pharmacies: provisions them and keeps their data; has no branch.',
    roles: [{ roleId: OPERATOR_ROLE.id, branchId: null }],
  },
];

export const DEMO_PASSWORD = process.env.TARVELO_DEMO_PASSWORD || 'namaste-counter';

/** A pharmacy in the middle of its working life, with its dates around the given day. */
export async function createDemoPharmacy(now: number): Promise<Rows> {
  const password = await hashPassword(DEMO_PASSWORD);
  return {
    secrets: [{ id: 'tokens', key: randomBytes(32).toString('hex') }],
    organizations: [PHARMACY, OPERATOR],
    branches: BRANCHES,
    roles: [...builtInRoles(PHARMACY.id), OPERATOR_ROLE],
    users: DEMO_USERS.map(({ username, displayName, roles, mustChangePassword = false }) => ({
      id: username,
      organizationId: username === 'operator' ? OPERATOR.id : PHARMACY.id,
      username,
      displayName,
      email: null,
      password,
      mustChangePassword,
      roles,
      failedSignIns: 0,
      lockedUntil: 0,
    })),
    sessions: [],
    signups: [],
    savedAnswers: [],
    inbox: demoInbox(now),
    ...demoRecords(PHARMACY.id, BRANCHES, now),
  };
}
