import { randomUUID } from 'node:crypto';

import type { Address } from '@/components/fields/address';

import type { State } from '../records/state';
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

/** A branch of which no more is known yet than what is given. */
export function newBranch(given: NewBranch & Partial<Branch>): Branch {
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

/** A business keeps at least one branch open. */
export function checkMayClose({ branches }: State, { organizationId, id }: Branch): void {
  const isLast = !branches.where({ organizationId, isActive: true }).some((other) => other.id !== id);
  if (isLast) refuse('branch.last_active');
}
