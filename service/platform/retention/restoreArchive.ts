/*
 * Puts an archived year back into the records and notes the outcome on its run, whether it worked
 * or not. The archive is read and matched to the run before any row is touched.
 */
import { randomUUID } from 'node:crypto';

import type { RestoreRecord } from '@/features/platform/retention/retentionRun';

import { readArchive, type ArchivedYear } from './archive';
import { alertOperators, type Run } from './retentionRun';
import { recordsOf, TABLES } from './tables';
import type { State } from '../../records/state';
import { refuse } from '../../server/refuse';
import type { Service } from '../../server/service';

/** Puts back what is missing of an archived year; what is there stays as it is. */
export async function restoreArchive(service: Service, run: Run): Promise<RestoreRecord> {
  const { state, now } = service;
  const { id, organizationId, financialYear, archivePath, archiveBytes, archiveSha256, keyId } = run;
  if (!archivePath || !archiveBytes || !archiveSha256) return refuse('retention.no_archive');

  // Puts the newest restore first. It reads the run's list afresh, so earlier entries are kept,
  // and leaves the run's own state alone.
  const note = (result: Omit<RestoreRecord, 'id' | 'finishedAt'>, changes: Partial<Run> = {}) => {
    const restore = { id: randomUUID(), finishedAt: new Date(now()).toISOString(), ...result };
    const { restores = [] } = state.retentionRuns.get(id) ?? {};
    state.retentionRuns.change(id, { restores: [restore, ...restores], ...changes });
    return restore;
  };
  try {
    const year = await readArchive(service, { archivePath, archiveBytes, archiveSha256, keyId });
    // Otherwise rows of another pharmacy or year could be put back under this run.
    if (year.organizationId !== organizationId || year.financialYear !== financialYear) {
      throw new Error('The archive belongs to another year.');
    }
    // putBack runs before note, which records its counts.
    return service.attempt(() => note({ state: 'Completed', ...putBack(state, year) }));
  } catch (error) {
    alertOperators(service, 'restore_failed', run.code);
    const lastError = (error as Error).message;
    // Returned, not thrown: the caller must look at the state to learn of a failure.
    return note({ state: 'Failed', inserted: 0, conflicts: 0 }, { lastError, failedStage: 'Restoring' });
  }
}

/**
 * A row counts as a conflict if its id is present, even if its contents differ; the present row
 * wins. Restoring twice therefore inserts nothing the second time.
 */
function putBack(state: State, { tables }: ArchivedYear): { inserted: number; conflicts: number } {
  let inserted = 0;
  let conflicts = 0;
  for (const [name, rows] of Object.entries(tables)) {
    const table = TABLES.find((known) => known.name === name);
    if (!table) throw new Error(`The archive has a table that nobody knows: ${name}.`);
    const records = recordsOf(state, table);
    for (const row of rows) {
      if (records.get(row.id)) conflicts += 1;
      else {
        records.putBack(row);
        inserted += 1;
      }
    }
  }
  return { inserted, conflicts };
}
