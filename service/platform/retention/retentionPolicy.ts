import type { RetentionPolicy } from '@/features/platform/retention/policy/retentionPolicy';
import { currentStartYear } from '@/features/setup/years/financialYear';

import type { State } from '../../records/state';
import { nextVersion } from '../../server/nextVersion';
import { refuse } from '../../server/refuse';
import type { Service } from '../../server/service';

/** There is one, for all pharmacies. */
export interface Policy extends Omit<RetentionPolicy, 'organizationId'> {
  id: 'all';
}

const MIN_YEARS = 5;
const MAX_YEARS = 30;

const RANGES = {
  yearsToKeep: [MIN_YEARS, MAX_YEARS],
  batchSize: [10, 50_000],
  runAtHour: [0, 23],
  maxAttempts: [1, 10],
  retryAfterMinutes: [1, 10_080],
  minFreeSpaceMb: [0, 10_000_000],
} as const;

/** As long as nobody has decided otherwise, nothing is deleted. */
const STANDARD: Policy = {
  id: 'all',
  version: 1,
  yearsToKeep: MIN_YEARS,
  enabled: true,
  dryRunOnly: true,
  batchSize: 500,
  runAtHour: 2,
  maxAttempts: 3,
  retryAfterMinutes: 60,
  minFreeSpaceMb: 200,
  notifyRecipients: [],
};

export function policyOf({ retentionPolicy }: State): Policy {
  return retentionPolicy.get('all') ?? STANDARD;
}

/** Financial years that began before the one of this April are old enough to archive. */
export function cutoffYear({ state, now }: Service): number {
  return currentStartYear(now()) - policyOf(state).yearsToKeep;
}

export function cutoffDate(service: Service): string {
  return `${cutoffYear(service)}-04-01`;
}

export function savePolicy(state: State, body: unknown): void {
  const before = policyOf(state);
  const version = nextVersion(before, body);
  const given = body as Policy;
  for (const [field, [least, most]] of Object.entries(RANGES)) {
    const value = given[field as keyof typeof RANGES];
    if (!Number.isInteger(value) || value < least || value > most) {
      refuse('retention.policy_invalid', { values: { minYears: MIN_YEARS, maxYears: MAX_YEARS } });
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
