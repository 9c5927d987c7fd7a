import type { RestoreRecord, RunTable } from '@/features/platform/retention/retentionRun';
import { istHour } from '@/format/dates';
import { translate } from '@/i18n/translate';

import { acceptArchive, restoreArchive, storageFault, writeArchive, type ArchivedYear } from './archive';
import { holdsOn, isHeld } from './legalHold';
import { cutoffYear, policyOf, type Policy } from './retentionPolicy';
import {
  alertOperators,
  checkMayStart,
  reportYears,
  UNDER_WAY,
  type RetentionAlert,
  type Run,
} from './retentionRun';
import { recordsOf, rowsByYear, type TableRows } from './tables';
import type { State } from '../../records/state';
import { refuse } from '../../server/refuse';
import type { Service } from '../../server/service';
import { pharmaciesOf } from '../../setup/organization';

const MINUTE_MS = 60_000;

const atWork = new WeakSet<State>();

/** Refuses to begin while an archive is written or read: two at once could undo each other. */
async function workAlone<Result>(state: State, work: () => Promise<Result>): Promise<Result> {
  if (atWork.has(state)) refuse('retention.busy');
  atWork.add(state);
  try {
    return await work();
  } finally {
    atWork.delete(state);
  }
}

/** What the service does by itself every hour: approved runs, and once a day a dry run with its checks. */
export async function doDueRetention(service: Service): Promise<void> {
  const { state, now } = service;
  if (atWork.has(state)) return;
  const policy = policyOf(state);
  await workAlone(state, async () => {
    for (const run of state.retentionRuns.filter((other) => isDue(other, policy, now()))) {
      await executeRun(service, run);
    }
  });
  if (policy.enabled && istHour(new Date(now()).toISOString()) === policy.runAtHour) await checkAll(service);
  await service.save();
}

/** A failed run is tried again a few times; one that the service was stopped in goes on. */
function isDue(run: Run, { maxAttempts, retryAfterMinutes }: Policy, now: number): boolean {
  if (!run.approvedAt) return false;
  const waitedMs = now - Date.parse(run.completedAt ?? run.approvedAt);
  const canRetry = run.attempts < maxAttempts && waitedMs >= retryAfterMinutes * MINUTE_MS;
  return UNDER_WAY.includes(run.state) || (run.state === 'Failed' && canRetry);
}

async function checkAll(service: Service): Promise<void> {
  const fault = await storageFault(service);
  if (fault) alertOperators(service, fault);
  const years = pharmaciesOf(service.state).flatMap(({ id }) => reportYears(service, id));
  const isLeft = years.some(({ tables }) => tables.some(({ wouldDelete }) => wouldDelete > 0));
  if (isLeft) alertOperators(service, 'records_beyond_window');
}

/** Archives an approved year now, without waiting for its hour. */
export async function startRun(service: Service, run: Run): Promise<void> {
  checkMayStart(run);
  await workAlone(service.state, () => executeRun(service, run));
}

/** Brings an archived year back, once the operator has confirmed it. */
export function startRestore(service: Service, run: Run, body: unknown): Promise<RestoreRecord> {
  if ((body as { confirm?: unknown }).confirm !== true) refuse('validation_failed');
  return workAlone(service.state, () => restoreArchive(service, run));
}

/** Archives the year and, where the policy allows it, deletes what the archive has just proved to hold. */
async function executeRun(service: Service, { id }: Run): Promise<void> {
  const { state, now } = service;
  const change = (changes: Partial<Run>): Run =>
    state.retentionRuns.put({ ...(state.retentionRuns.get(id) as Run), ...changes });
  const run = change({ state: 'Exporting', lastError: null, failedStage: null, deleteSkippedReason: null });
  const storage = await storageFault(service);
  const found = rowsByYear(state, run.organizationId).get(run.financialYear) ?? [];
  const year = archivedYear(run, found);
  /** What the operators are told if the next step fails. */
  let fault: RetentionAlert = storage ?? 'archive_failed';
  try {
    if (storage) throw new Error(translate('en', `platform.retention.alert.${storage}`));
    const written = await writeArchive(service, `${run.code}-${id}.archive`, year);
    fault = 'verification_failed';
    const archive = await acceptArchive(service, written, year);
    fault = 'deletion_failed';
    service.attempt(() => {
      const deleteSkippedReason = whyNothingGoes(service, run);
      const tables = found.map((rows) => deleteRows(state, run, rows, deleteSkippedReason !== null));
      const endedAt = new Date(now()).toISOString();
      change({
        ...archive,
        tables,
        deleted: tables.reduce((sum, { deleted }) => sum + deleted, 0),
        archivedAt: endedAt,
        completedAt: endedAt,
        deleteSkippedReason,
        // Once deletion is allowed, the year can be approved again.
        state: deleteSkippedReason ? 'Archived' : 'Completed',
      });
    });
  } catch (error) {
    change({
      state: 'Failed',
      failedStage: fault === 'deletion_failed' ? 'Deleting' : 'Exporting',
      lastError: (error as Error).message,
      completedAt: new Date(now()).toISOString(),
      attempts: run.attempts + 1,
    });
    alertOperators(service, fault, run.code);
  }
}

function archivedYear({ organizationId, financialYear }: Run, found: TableRows[]): ArchivedYear {
  const tables = Object.fromEntries(found.map(({ table, rows }) => [table.name, rows]));
  return { organizationId, financialYear, tables };
}

/** The policy may have changed since the report was approved. */
function whyNothingGoes(service: Service, { financialYear }: Run): string | null {
  if (policyOf(service.state).dryRunOnly) return 'policy.dry_run_only';
  return financialYear < cutoffYear(service) ? null : 'policy.year_kept';
}

/** Nothing that is on hold, and nothing that has changed since it was archived. */
function deleteRows(
  state: State,
  { organizationId, financialYear }: Run,
  { table, rows }: TableRows,
  keepsAll: boolean,
): RunTable {
  const records = recordsOf(state, table);
  const stays = keepsAll || isHeld(holdsOn(state, organizationId), table, financialYear);
  const gone = stays ? [] : rows.filter((row) => table.isDeletable(row) && records.get(row.id) === row);
  for (const { id } of gone) records.remove(id);
  return {
    table: table.name,
    selected: rows.length,
    exported: rows.length,
    deleted: gone.length,
    deleteBatches: Math.ceil(gone.length / policyOf(state).batchSize),
    deletable: table.retentionClass === 'operational',
  };
}
