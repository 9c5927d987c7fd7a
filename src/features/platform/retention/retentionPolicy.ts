import type { ApiClient } from '@/api/createApiClient';
import { numberOrNull } from '@/format/typed';

/** How long all pharmacies' records are kept, and when old ones are looked at. */
export interface RetentionPolicy {
  /** Null for all pharmacies. */
  organizationId: string | null;
  yearsToKeep: number;
  /** A dry run and its checks every day. */
  enabled: boolean;
  /** Approved runs archive, and delete nothing. */
  dryRunOnly: boolean;
  batchSize: number;
  /** In India, 0 to 23. */
  runAtHour: number;
  maxAttempts: number;
  retryAfterMinutes: number;
  minFreeSpaceMb: number;
  notifyRecipients: unknown;
  version: number;
}

export interface ArchiveStorage {
  rootConfigured: boolean;
  keyConfigured: boolean;
  freeBytes: number | null;
  keyId: string;
}

export interface Policies {
  global: RetentionPolicy;
  storage: ArchiveStorage;
}

/** What a pharmacy may know of how its records are kept. */
export interface RetentionOverview {
  yearsToKeep: number;
  /** Approved runs may delete what is deletable. */
  deletionEnabled: boolean;
  holdReasons: readonly string[];
  runs: readonly OverviewRun[];
}

interface OverviewRun {
  financialYear: number;
  code: string;
  state: string;
  deleted: number;
  archivedAt: string | null;
}

/** The least and the highest value of each number of the policy. */
export const POLICY_RANGES = {
  yearsToKeep: [5, 30],
  batchSize: [10, 50_000],
  runAtHour: [0, 23],
  maxAttempts: [1, 10],
  retryAfterMinutes: [1, 10_080],
  minFreeSpaceMb: [0, 10_000_000],
} as const;

/** The policy until somebody decides otherwise: nothing is deleted. */
export const USUAL_POLICY: Omit<RetentionPolicy, 'organizationId'> = {
  version: 1,
  yearsToKeep: POLICY_RANGES.yearsToKeep[0],
  enabled: true,
  dryRunOnly: true,
  batchSize: 500,
  runAtHour: 2,
  maxAttempts: 3,
  retryAfterMinutes: 60,
  minFreeSpaceMb: 200,
  notifyRecipients: [],
};

/**
 * The typed changes of the policy. Texts that are no numbers are sent as they are: the server says what is
 * wrong with them.
 */
export type PolicyChanges = { [Field in keyof RetentionPolicy]?: RetentionPolicy[Field] | string | null };

const YES = ['yes', 'y', 'हाँ', 'हां', 'true', '1'];

export function isYes(typed: string | undefined): boolean {
  return YES.includes((typed ?? '').trim().toLowerCase().normalize());
}

/** The numbers of the policy, in the order in which the form asks for them. */
export const POLICY_NUMBERS = ['yearsToKeep', 'batchSize', 'runAtHour', 'minFreeSpaceMb'] as const;

/** The policy as it is typed. */
export function policyFields(policy: RetentionPolicy) {
  return {
    ...Object.fromEntries(POLICY_NUMBERS.map((key) => [key, policy[key]])),
    enabled: policy.enabled ? 'yes' : 'no',
  };
}

export function policyChanges({ enabled, ...numbers }: Partial<Record<string, string>>): PolicyChanges {
  return {
    ...Object.fromEntries(POLICY_NUMBERS.map((key) => [key, numberOrNull(numbers[key])])),
    enabled: isYes(enabled),
  };
}

const BYTES_PER_GB = 1024 ** 3;

/** The free space in whole gigabytes; "?" when nobody knows. */
export function freeSpace({ freeBytes }: ArchiveStorage): string {
  return freeBytes ? `${Math.floor(freeBytes / BYTES_PER_GB)} GB` : '?';
}

export function fetchPolicies(api: ApiClient): Promise<Policies> {
  return api.get('/api/v1/platform/retention/policies');
}

export function savePolicy(api: ApiClient, policy: RetentionPolicy, changes: PolicyChanges): Promise<true> {
  return api.send('PUT', '/api/v1/platform/retention/policies', {
    ...policy,
    organizationId: null,
    ...changes,
  });
}

export function fetchRetentionOverview(api: ApiClient): Promise<RetentionOverview> {
  return api.get('/api/v1/retention');
}
