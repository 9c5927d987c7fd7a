import {
  POLICY_RANGES,
  USUAL_POLICY,
  type RetentionPolicy,
} from '@/features/platform/retention/retentionPolicy';
import { currentStartYear, yearRange } from '@/features/setup/years/financialYear';

import type { State } from '../../records/state';
import { nextVersion } from '../../server/nextVersion';
import { refuse } from '../../server/refuse';
import type { Service } from '../../server/service';

/** For how many years records are kept: one policy for all pharmacies. */
export interface Policy extends Omit<RetentionPolicy, 'organizationId'> {
  id: 'all';
}

export function policyOf({ retentionPolicy }: State): Policy {
  return retentionPolicy.get('all') ?? { id: 'all', ...USUAL_POLICY };
}

/** The first financial year that is too young to archive, by the year in which it begins. */
export function cutoffYear({ state, now }: Service): number {
  return currentStartYear(now()) - policyOf(state).yearsToKeep;
}

export function cutoffDate(service: Service): string {
  return yearRange(cutoffYear(service)).from;
}

export function savePolicy(state: State, body: unknown): void {
  const before = policyOf(state);
  const version = nextVersion(before, body);
  const given = body as Policy;
  for (const [field, [least, most]] of Object.entries(POLICY_RANGES)) {
    const value = given[field as keyof typeof POLICY_RANGES];
    if (!Number.isInteger(value) || value < least || value > most) {
      const [minYears, maxYears] = POLICY_RANGES.yearsToKeep;
      refuse('retention.policy_invalid', { values: { minYears, maxYears } });
    }
  }
  const { yearsToKeep, batchSize, runAtHour, maxAttempts, retryAfterMinutes, minFreeSpaceMb } = given;
  state.retentionPolicy.put({
    ...before,
    version,
    yearsToKeep,
    batchSize,
    runAtHour,
    maxAttempts,
    retryAfterMinutes,
    minFreeSpaceMb,
    enabled: given.enabled === true,
    // Only a clear no lets anything be deleted.
    dryRunOnly: given.dryRunOnly !== false,
  });
}
