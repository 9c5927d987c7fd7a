import type { ApiClient } from '@/api/createApiClient';
import { statusTable } from '@/components/display/statusTexts';

import type { RetentionPolicy } from './retentionPolicy';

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

/** What a run would do, counted without doing it. */
export interface RetentionReport {
  organizations: readonly ReportOrganization[];
}

interface ReportOrganization {
  name: string;
  /** Years that ended before it are old enough. */
  cutoffDate: string;
  dryRunOnly: boolean;
  years: readonly ReportYear[];
}

/** A financial year of a pharmacy that is old enough to archive. */
export interface ReportYear {
  runId: string;
  /** Goes back with the approval, which is for this very report. */
  version: number;
  code: string;
  from: string;
  to: string;
  state: string;
  selected: number;
  wouldDelete: number;
  held: number;
  tables: readonly ReportTable[];
}

export interface ReportTable {
  table: string;
  selected: number;
  wouldDelete: number;
  held: number;
  archiveOnly: boolean;
}

/** The states of a year on its way into the archive. */
export const RUN_STATES = statusTable({
  Reported: { label: 'platform.retention.state.Reported', tone: 'info' },
  Approved: { label: 'platform.retention.state.Approved', tone: 'warning' },
  Exporting: { label: 'platform.retention.state.Exporting', tone: 'warning' },
  Archived: { label: 'platform.retention.state.Archived', tone: 'success' },
  Deleting: { label: 'platform.retention.state.Deleting', tone: 'warning' },
  Completed: { label: 'platform.retention.state.Completed', tone: 'success' },
  Failed: { label: 'platform.retention.state.Failed', tone: 'error' },
});

const APPROVABLE = ['Reported', 'Archived', 'Failed'];

/** Whether a year can be approved; an archived or failed one can be approved once more. */
export function mayApprove({ state }: Pick<ReportYear, 'state'>): boolean {
  return APPROVABLE.includes(state);
}

/** Whether an approved run can be started now. Others wait for an approval, are under way, or are done. */
export function mayStart({ state, approvedAt }: Pick<RetentionRun, 'state' | 'approvedAt'>): boolean {
  return approvedAt != null && (state === 'Approved' || state === 'Failed');
}

/**
 * A report with the present state of each run, so that nobody is asked to approve what is approved; and with what an
 * approval means by now.
 */
export function withPresentStates(
  report: RetentionReport,
  runs: readonly Pick<RetentionRun, 'id' | 'state'>[],
  { dryRunOnly }: Pick<RetentionPolicy, 'dryRunOnly'>,
): RetentionReport {
  const stateOf = new Map(runs.map(({ id, state }) => [id, state]));
  const organizations = report.organizations.map((organization) => ({
    ...organization,
    dryRunOnly,
    years: organization.years.map((year) => ({ ...year, state: stateOf.get(year.runId) ?? year.state })),
  }));
  return { organizations };
}

export function dryRun(api: ApiClient): Promise<RetentionReport> {
  return api.post('/api/v1/platform/retention/dry-run', { organizationId: null }, { asks: true });
}

export function approveReport(
  api: ApiClient,
  { runId, version }: ReportYear,
): Promise<Pick<RetentionRun, 'id'>> {
  return api.post(`/api/v1/platform/retention/runs/${runId}/approve`, { version, note: null });
}

export function fetchRuns(api: ApiClient): Promise<RetentionRunSummary[]> {
  return api.get('/api/v1/platform/retention/runs');
}

export function fetchRun(api: ApiClient, id: string): Promise<RetentionRun> {
  return api.get(`/api/v1/platform/retention/runs/${id}`);
}

export function startRun(api: ApiClient, { id }: RetentionRun, idempotencyKey: string): Promise<true> {
  return api.send('POST', `/api/v1/platform/retention/runs/${id}/run`, {}, { idempotencyKey });
}

/** Puts back the records of an archived year that are missing; whatever is there stays as it is. */
export function restoreArchive(
  api: ApiClient,
  { id }: RetentionRun,
  idempotencyKey: string,
): Promise<RestoreResult> {
  return api.post(`/api/v1/platform/retention/runs/${id}/restore`, { confirm: true }, { idempotencyKey });
}
