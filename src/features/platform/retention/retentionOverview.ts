import type { ApiClient } from '@/api/createApiClient';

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

export function fetchRetentionOverview(api: ApiClient): Promise<RetentionOverview> {
  return api.get('/api/v1/retention');
}
