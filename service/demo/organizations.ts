/*
 * Sets up the demo pharmacy with its three branches, and beside it the organization of the
 * operator. `createPharmacy` takes the pharmacy with its owner and the first of `BRANCHES`; the
 * other branches then go straight into the state. The ids and branches are constants, which the
 * other demo steps import to refer to the same records.
 */
import { gstinOf } from '@/format/gstin';

import type { Demo } from './demo';
import { newBranch } from '../setup/branch';
import { createPharmacy } from '../setup/createPharmacy';
import { UNKNOWN_YET } from '../setup/organization';

/** The id of the demo pharmacy. */
export const PHARMACY = 'nirogdhara';

/** The organization of the people who run the service for all pharmacies. It has no branch. */
export const OPERATOR = 'operator';

export const PAN = 'AAKCN4821F';
const STATE = '27';
const DAY_MS = 24 * 60 * 60_000;

/**
 * All branches share the state and the PAN, so `gstinOf` gets the same arguments for each. The
 * code ends up in the licence number: KTD gives `MH-PZ-KTD-1107`.
 */
const branch = (id: string, code: string, name: string, line1: string, pinCode: string, phone: string) =>
  newBranch({
    id,
    organizationId: PHARMACY,
    code,
    name,
    stateCode: STATE,
    address: { line1, line2: null, city: 'Pune', district: null, stateCode: STATE, pinCode },
    phone,
    gstin: gstinOf(STATE, PAN),
    drugLicenceNumbers: `MH-PZ-${code}-1107`,
  });

/** The branches that sell every day, the largest first. */
export const BRANCHES = [
  branch('kothrud', 'KTD', 'Kothrud', '12 Mayur Colony', '411038', '9000000011'),
  branch('baner', 'BNR', 'Baner', '3 Pashan Link Road', '411045', '9000000012'),
  branch('hadapsar', 'HDP', 'Hadapsar', '27 Magarpatta Road', '411028', '9000000013'),
] as const;

export function demoOrganizations({ state, password, now }: Demo): void {
  const [first, ...others] = BRANCHES;
  createPharmacy(state, now - 640 * DAY_MS, {
    organization: {
      id: PHARMACY,
      legalName: 'Nirogdhara Medicals Private Limited',
      tradeName: 'Nirogdhara Pharmacy',
      pan: PAN,
      phone: '9000000010',
      registeredAddress: first.address,
      turnoverBand: 'Above5CroreUpTo10Crore',
    },
    branch: first,
    owner: { id: 'owner', username: 'owner', displayName: 'Vasudha Nagarkar', password },
  });
  // `put` is handed over bare, so it must work without `this` and ignore the index that `forEach`
  // passes second.
  others.forEach(state.branches.put);
  state.organizations.put({
    id: OPERATOR,
    version: 1,
    legalName: 'Tarvelo Service',
    tradeName: null,
    createdAt: null,
    pan: 'AAKCT7305M',
    ...UNKNOWN_YET,
  });
}
