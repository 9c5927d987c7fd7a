import { randomUUID } from 'node:crypto';

import type { RetentionOverview } from '@/features/platform/retention/retentionPolicy';
import {
  mayApprove,
  mayStart,
  type ReportTable,
  type ReportYear,
  type RetentionReport,
  type RetentionRun,
} from '@/features/platform/retention/retentionRun';
import { yearCode, yearRange } from '@/features/setup/years/financialYear';
import type { platform } from '@/i18n/en/platform';
import type { Language } from '@/i18n/languages';

import { holdsOn, isHeld } from './legalHold';
import { cutoffDate, cutoffYear, policyOf } from './retentionPolicy';
import { rowsByYear, type TableRows } from './tables';
import { announce } from '../../notifications/announce';
import type { State } from '../../records/state';
import { nextVersion } from '../../server/nextVersion';
import { refuse } from '../../server/refuse';
import type { Service } from '../../server/service';
import { pharmaciesOf } from '../../setup/organization';

/** One financial year of one pharmacy on its way into the archive. */
export interface Run extends Omit<RetentionRun, 'organizationName'> {
  organizationId: string;
  financialYear: number;
  /** Rises with every report, so that nobody approves other figures than those on the screen. */
  version: number;
  reportedAt: string;
  approvedBy: string | null;
  attempts: number;
  archivedAt: string | null;
  /** When it ended, well or not. */
  completedAt: string | null;
}

interface ReportedYear {
  run: Run;
  tables: ReportTable[];
}

/** All archive runs, the latest first. */
export function allRuns({ retentionRuns }: State): Run[] {
  return retentionRuns.all().reverse();
}

/** The states of a run that is approved but not finished. */
export const UNDER_WAY = ['Approved', 'Exporting'];

/** Counts what is old enough of a pharmacy's records, and notes each year as a run that waits for approval. */
export function reportYears(service: Service, organizationId: string): ReportedYear[] {
  const old = [...rowsByYear(service.state, organizationId)].filter(([year]) => year < cutoffYear(service));
  return old.map(([year, found]) => {
    const tables = found.map((rows) => forecastOf(service.state, organizationId, year, rows));
    const goes = tables.some(({ wouldDelete }) => wouldDelete > 0);
    const latest = latestRun(service.state, organizationId, year);
    const isSettled = latest && (UNDER_WAY.includes(latest.state) || (latest.state === 'Completed' && !goes));
    return { run: isSettled ? latest : reportYear(service, organizationId, year, found), tables };
  });
}

/** What could be archived and deleted now, pharmacy by pharmacy. */
export function reportAll(service: Service): RetentionReport {
  const { state } = service;
  return {
    organizations: pharmaciesOf(state).map(({ id, legalName, tradeName }) => ({
      name: tradeName ?? legalName,
      cutoffDate: cutoffDate(service),
      dryRunOnly: policyOf(state).dryRunOnly,
      years: reportYears(service, id).map(reportedYear),
    })),
  };
}

function reportedYear({ run, tables }: ReportedYear): ReportYear {
  const { id: runId, version, code, financialYear, state } = run;
  const sumOf = (figure: 'selected' | 'wouldDelete' | 'held') =>
    tables.reduce((sum, table) => sum + table[figure], 0);
  return {
    runId,
    version,
    code,
    ...yearRange(financialYear),
    state,
    selected: sumOf('selected'),
    wouldDelete: sumOf('wouldDelete'),
    held: sumOf('held'),
    tables,
  };
}

/** Approves a run, if its report is still the one that the operator has seen. */
export function approveRun({ state, now }: Service, run: Run, body: unknown, approvedBy: string): Run {
  const version = nextVersion(run, body);
  if (!mayApprove(run)) refuseState(run);
  const approvedAt = new Date(now()).toISOString();
  return state.retentionRuns.put({ ...run, approvedAt, approvedBy, attempts: 0, version, state: 'Approved' });
}

export function checkMayStart(run: Run): void {
  if (!mayStart(run)) refuseState(run);
}

function refuseState({ state }: Run): never {
  return refuse('retention.run_not_approvable', { values: { state } });
}

/** What a run would do with the rows of a table as they are now. */
function forecastOf(
  state: State,
  organizationId: string,
  year: number,
  { table, rows }: TableRows,
): ReportTable {
  const deletable = rows.filter(table.isDeletable).length;
  const isOnHold = isHeld(holdsOn(state, organizationId), table, year);
  return {
    table: table.name,
    selected: rows.length,
    wouldDelete: isOnHold ? 0 : deletable,
    held: isOnHold ? deletable : 0,
    archiveOnly: table.retentionClass !== 'operational',
  };
}

/** A completed run stays as it is, with its archive: if there is more to delete, the year gets another one. */
function reportYear(
  service: Service,
  organizationId: string,
  financialYear: number,
  found: TableRows[],
): Run {
  const { state, now } = service;
  const latest = latestRun(state, organizationId, financialYear);
  const run = latest && latest.state !== 'Completed' ? latest : newRun(organizationId, financialYear);
  return state.retentionRuns.put({
    ...run,
    version: run.version + 1,
    yearsToKeep: policyOf(state).yearsToKeep,
    cutoffDate: cutoffDate(service),
    reportedAt: new Date(now()).toISOString(),
    tables: found.map(({ table, rows }) => ({
      table: table.name,
      exported: run.tables.find((known) => known.table === table.name)?.exported ?? 0,
      deleted: 0,
      deleteBatches: 0,
      selected: rows.length,
      deletable: table.retentionClass === 'operational',
    })),
  });
}

/** Of several runs of a year only the last one can have work left. */
function latestRun(state: State, organizationId: string, financialYear: number): Run | undefined {
  return state.retentionRuns.where({ organizationId, financialYear }).at(-1);
}

function newRun(organizationId: string, financialYear: number): Run {
  return {
    id: randomUUID(),
    organizationId,
    financialYear,
    code: yearCode(financialYear),
    version: 0,
    state: 'Reported',
    cutoffDate: '',
    yearsToKeep: 0,
    reportedAt: '',
    approvedAt: null,
    approvedBy: null,
    attempts: 0,
    archivedAt: null,
    completedAt: null,
    archivePath: null,
    archiveBytes: null,
    archiveSha256: null,
    keyId: '',
    deleteSkippedReason: null,
    deleted: null,
    lastError: null,
    failedStage: null,
    tables: [],
    restores: [],
  };
}

/** What a pharmacy's own people may know of how their records are kept. */
export function overviewFor(state: State, organizationId: string, language: Language): RetentionOverview {
  const { yearsToKeep, dryRunOnly } = policyOf(state);
  const holds = holdsOn(state, organizationId, language);
  // Of several runs of a year the last one tells how it stands.
  const runs = new Map(state.retentionRuns.where({ organizationId }).map((run) => [run.financialYear, run]));
  return {
    yearsToKeep,
    deletionEnabled: !dryRunOnly,
    holdReasons: [...new Set(holds.map(({ reason }) => reason))],
    runs: [...runs.values()]
      .sort((a, b) => b.financialYear - a.financialYear)
      .map(({ financialYear, code, state: stage, deleted, archivedAt }) => ({
        financialYear,
        code,
        state: stage,
        deleted: deleted ?? 0,
        archivedAt,
      })),
  };
}

export type RetentionAlert = keyof typeof platform.retention.alert;

/** Tells those who run retention that it needs them; `year` is the financial year that it is about. */
export function alertOperators(service: Service, alert: RetentionAlert, year?: string): void {
  announce(service, {
    type: 'platform.retention_alert',
    payload: { alert, ...(year && { financialYear: year }) },
  });
}
