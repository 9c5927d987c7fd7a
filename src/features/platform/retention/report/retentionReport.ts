import type { ApiClient } from '@/api/createApiClient';

import type { RetentionRun } from '../runs/retentionRun';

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

const APPROVABLE = ['Reported', 'Archived', 'Failed'];

export function mayApprove({ state }: Pick<ReportYear, 'state'>): boolean {
  return APPROVABLE.includes(state);
}

/** The same figures with each run as it stands now: nobody is asked to approve what is approved. */
export function withPresentStates(
  report: RetentionReport,
  runs: readonly Pick<RetentionRun, 'id' | 'state'>[],
): RetentionReport {
  const stateOf = new Map(runs.map(({ id, state }) => [id, state]));
  const organizations = report.organizations.map((organization) => ({
    ...organization,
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
