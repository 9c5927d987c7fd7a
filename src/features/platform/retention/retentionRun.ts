import type { ApiClient } from '@/api/createApiClient';

/** One financial year of one pharmacy on its way into the archive. */
export interface RetentionRun {
  id: string;
  organizationName: string;
  code: string;
  cutoffDate: string;
  yearsToKeep: number;
  state: string;
  approvedAt: string | null;
  archivePath: string | null;
  archiveBytes: number | null;
  archiveSha256: string | null;
  keyId: string;
  /** A code, such as "policy.dry_run_only". */
  deleteSkippedReason: string | null;
  deleted: number | null;
  lastError: string | null;
  failedStage: string | null;
  tables: readonly RunTable[];
  restores: readonly RestoreRecord[];
}

export interface RunTable {
  table: string;
  /** Rows of the year. */
  selected: number;
  exported: number;
  deleted: number;
  deleteBatches: number;
  deletable: boolean;
}

interface RestoreResult {
  state: string;
  inserted: number;
  /** Rows that were there already, and stayed as they were. */
  conflicts: number;
}

export interface RestoreRecord extends RestoreResult {
  id: string;
  finishedAt: string;
}

export interface RetentionRunSummary extends Pick<
  RetentionRun,
  'id' | 'organizationName' | 'code' | 'state' | 'deleted'
> {
  reportedAt: string;
  completedAt: string | null;
}

/** Others wait for an approval, are under way, or are done. */
export function mayStart({ state, approvedAt }: Pick<RetentionRun, 'state' | 'approvedAt'>): boolean {
  return approvedAt !== null && (state === 'Approved' || state === 'Failed');
}

export function fetchRuns(api: ApiClient): Promise<RetentionRunSummary[]> {
  return api.get('/api/v1/platform/retention/runs');
}

export function fetchRun(api: ApiClient, id: string): Promise<RetentionRun> {
  return api.get(`/api/v1/platform/retention/runs/${id}`);
}

export function startRun(api: ApiClient, { id }: RetentionRun): Promise<unknown> {
  return api.post(`/api/v1/platform/retention/runs/${id}/run`, {});
}

/** Puts back what is missing; whatever is there stays as it is. */
export function restoreArchive(api: ApiClient, { id }: RetentionRun): Promise<RestoreResult> {
  return api.post(`/api/v1/platform/retention/runs/${id}/restore`, { confirm: true });
}
