import { randomUUID } from 'node:crypto';

import type { ReportTable } from '@/features/platform/retention/report/retentionReport';
import type { RetentionRun } from '@/features/platform/retention/runs/retentionRun';

import { holdsOn, isHeld } from './legalHold';
import { cutoffDate, cutoffYear, policyOf } from './policy';
import { rowsByYear, type TableRows } from './tables';
import type { State } from '../../records/state';
import type { Service } from '../../server/service';
import { yearCode } from '../../setup/financialYear';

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

export interface ReportedYear {
  run: Run;
  tables: ReportTable[];
}

/** An approved run in one of these is still to be done. */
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
