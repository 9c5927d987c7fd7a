/*
 * Exercises retention through the operator's requests and the hourly job, against a fresh test
 * pharmacy and a temporary archive folder for each test. The usual path is to report a year,
 * approve that run, start it and then compare the answer with the rows left in state. Policy
 * changes between those steps decide whether rows are only archived or deleted too.
 */
import { mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import type { Policies } from '@/features/platform/retention/retentionPolicy';
import type { ReportYear, RetentionRun } from '@/features/platform/retention/retentionRun';

import { doDueRetention } from './executeRun';
import { openTestPharmacy } from '../../testPharmacy';

const HOUR_MS = 60 * 60_000;

let folder: string;
let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'archives-'));
  pharmacy = await openTestPharmacy({ archiveFolder: folder });
});
// Closes the pharmacy before the folder it archives into disappears.
afterEach(async () => {
  await pharmacy.close();
  await rm(folder, { recursive: true, force: true });
});

const ask = (method: 'GET' | 'POST' | 'PUT', path: string, body?: object) =>
  pharmacy.ask(method, `/platform/retention${path}`, { as: 'operator', body });

/**
 * Sends the whole policy back because saving checks every bounded field, and includes the version
 * just read. A test can override that version to play an outdated reader.
 */
async function changePolicy(changes: object) {
  const { global } = (await ask('GET', '/policies')).body as Policies;
  return ask('PUT', '/policies', { ...global, ...changes });
}

/**
 * Takes the first year of the first pharmacy. It's undefined at run time, despite the type, when
 * no year is old enough.
 */
async function reportedYear(): Promise<ReportYear> {
  const { organizations } = (await ask('POST', '/dry-run', { organizationId: null })).body;
  return organizations[0].years[0];
}

/**
 * Only the approval must succeed. The answer to the start is ignored and the run is read again, so
 * tests of failing runs can use this too.
 */
async function approveAndRun({ runId, version }: ReportYear): Promise<RetentionRun> {
  expect((await ask('POST', `/runs/${runId}/approve`, { version, note: null })).status).toBe(200);
  await ask('POST', `/runs/${runId}/run`, {});
  return (await ask('GET', `/runs/${runId}`)).body;
}

/**
 * Counts rows in the order counts, salesSummaries, invoices: [40, 300, 500] before any deletion.
 */
const oldRows = () => {
  const { counts, salesSummaries, invoices } = pharmacy.state;
  return [counts, salesSummaries, invoices].map(
    (records) => (records as typeof counts).where({ branchId: 'camp' }).length,
  );
};

it('archives and deletes nothing until somebody allows it, then only what the law can miss', async () => {
  const { purchaseOrders } = pharmacy.state;
  const received = {
    productId: 'p',
    packId: 'p',
    quantity: 1,
    ratePerPack: 9,
    orderedUnits: 10,
    receivedUnits: 10,
  };
  // A fully received order has to stay, which is why 351 rows may go here and 352 in the restore
  // test, where no order is changed.
  purchaseOrders.change('camp-order-0', { lines: [received] });
  const year = await reportedYear();
  expect(year).toMatchObject({
    code: '2019-20',
    selected: 852,
    wouldDelete: 351,
    held: 0,
    state: 'Reported',
  });
  // A run that is merely reported can't start, and approving it with an outdated version gives a
  // conflict.
  expect((await ask('POST', `/runs/${year.runId}/run`, {})).body.code).toBe('retention.run_not_approvable');
  expect((await ask('POST', `/runs/${year.runId}/approve`, { version: 0 })).status).toBe(409);

  await changePolicy({ dryRunOnly: false });
  await ask('POST', `/runs/${year.runId}/approve`, { version: year.version });
  // Changed after the approval on purpose: the run must go by the policy in force when it deletes.
  // If the running year began in 2025, keeping nine years would move the cutoff to 2016, and 2019
  // isn't below that.
  await changePolicy({ yearsToKeep: 9 });
  await ask('POST', `/runs/${year.runId}/run`, {});
  expect((await ask('GET', `/runs/${year.runId}`)).body.deleteSkippedReason).toBe('policy.year_kept');

  await changePolicy({ dryRunOnly: true, yearsToKeep: 5 });
  const archived = await approveAndRun(await reportedYear());
  expect(archived).toMatchObject({
    state: 'Archived',
    deleteSkippedReason: 'policy.dry_run_only',
    deleted: 0,
  });
  const [name = ''] = await readdir(folder);
  const bytes = await readFile(join(folder, name));
  expect(archived).toMatchObject({ archivePath: name, archiveBytes: bytes.length });
  // The archive mustn't hold its rows as legible text.
  expect(bytes.includes('Posted')).toBe(false);
  expect(oldRows()).toEqual([40, 300, 500]);

  await changePolicy({ dryRunOnly: false, batchSize: 100 });
  const completed = await approveAndRun(await reportedYear());
  expect(completed).toMatchObject({ id: archived.id, state: 'Completed', deleted: 351 });
  // 300 rows in batches of 100 make 3 batches.
  expect(completed.tables).toContainEqual({
    table: 'daily_sales_summary',
    selected: 300,
    exported: 300,
    deleted: 300,
    deleteBatches: 3,
    deletable: true,
  });
  // The invoices were archived as well, but they stay.
  expect(oldRows()).toEqual([0, 0, 500]);
  expect(purchaseOrders.where({ branchId: 'camp' }).map(({ id }) => id)).toEqual(['camp-order-0']);
  // Rows remain, but none that may go, so the report keeps the same run as Completed.
  expect(await reportedYear()).toMatchObject({ runId: archived.id, state: 'Completed', wouldDelete: 0 });
});

it('puts back what is missing and leaves alone what is there', async () => {
  const { state } = pharmacy;
  const [count] = state.counts.where({ branchId: 'camp' });
  await changePolicy({ dryRunOnly: false });
  const { id } = await approveAndRun(await reportedYear());
  state.invoices.change('camp-bill-0', { patientName: 'Named later' });

  const restore = async () => (await ask('POST', `/runs/${id}/restore`, { confirm: true })).body;
  // The 352 deleted rows come back and the 500 invoices that never left count as conflicts:
  // together the 852 that were archived.
  expect(await restore()).toMatchObject({ state: 'Completed', inserted: 352, conflicts: 500 });
  expect(state.counts.get(count?.id ?? '')).toEqual(count);
  // The archive holds the invoice without this name, so overwriting it would have lost the later
  // change.
  expect(state.invoices.get('camp-bill-0')?.patientName).toBe('Named later');
  // What came back can go again, into an archive of its own.
  const again = await reportedYear();
  // A new run gets a new file name, so the first archive survives and the folder ends up with two.
  expect(again.runId).not.toBe(id);
  await approveAndRun(again);
  expect(await readdir(folder)).toHaveLength(2);

  const { archivePath } = (await ask('GET', `/runs/${id}`)).body;
  // Spoils the first archive, so that its checksum no longer fits the one noted on the run.
  await writeFile(join(folder, archivePath), 'something else');
  expect(await restore()).toMatchObject({ state: 'Failed', inserted: 0 });
  expect((await ask('GET', `/runs/${id}`)).body).toMatchObject({
    lastError: "The archive's checksum doesn't match.",
    restores: [{ state: 'Failed' }, { state: 'Completed' }],
  });
  // The second run deleted the rows again, and the failed restore brought none of them back.
  expect(oldRows()).toEqual([0, 0, 500]);
});

it('deletes nothing when the archive cannot be written, tells the operators and tries again', async () => {
  const { service, clock, told } = pharmacy;
  await changePolicy({ dryRunOnly: false });
  const year = await reportedYear();
  service.archiveFolder = join(folder, 'not', 'a', 'folder');
  // A plain file called 'not' stands where the path needs a folder, so the archive folder can't be
  // created.
  await writeFile(join(folder, 'not'), '');
  const failed = await approveAndRun(year);
  // Still null, not 0, as the run never got as far as deleting.
  expect(failed).toMatchObject({ state: 'Failed', failedStage: 'Exporting', deleted: null });
  expect(told.at(-1)?.payload).toEqual({ alert: 'storage_unavailable', financialYear: '2019-20' });
  expect(oldRows()).toEqual([40, 300, 500]);

  service.archiveFolder = folder;
  // Too early: the failure has only just happened, and a retry waits for retryAfterMinutes. An
  // hour later it's due and deletes the rows.
  await doDueRetention(service);
  expect(oldRows()).toEqual([40, 300, 500]);
  clock.now += HOUR_MS;
  await doDueRetention(service);
  expect(oldRows()).toEqual([0, 0, 500]);
});

it('keeps what is on hold, and refuses holds that would protect nothing', async () => {
  const place = (hold: object) => ask('POST', '/holds', { reason: 'Court case', ...hold });
  // Each hold has one mistake, and the error must name the field at fault: a misspelt table, a
  // misspelt pharmacy, a year without rows, a year that isn't a number, a blank reason, and no
  // table or class at all.
  const refused = [
    [{ tableName: 'stock_counts' }, 'tableName'],
    [{ tableName: 'stock_count', organizationId: 'Nirogdara' }, 'organizationId'],
    [{ tableName: 'stock_count', financialYear: 2091 }, 'financialYear'],
    [{ tableName: 'stock_count', financialYear: '2019x' }, 'financialYear'],
    [{ tableName: 'stock_count', reason: ' ' }, 'reason'],
    [{}, 'tableName'],
  ] as const;
  for (const [hold, field] of refused) {
    expect((await place(hold)).body.errors).toHaveProperty(field);
  }
  // Spaces around the pharmacy's name and its lower case must not matter.
  const { body: hold } = await place({
    tableName: 'stock_count',
    organizationId: ' nirogdhara pharmacy ',
    financialYear: 2019,
  });
  // The hold takes the 40 counts out of the 352 rows that could go, which leaves 312.
  expect(await reportedYear()).toMatchObject({ wouldDelete: 312, held: 40 });
  await changePolicy({ dryRunOnly: false });
  // A hold doesn't stop the run; it's Completed even though the held table keeps its rows.
  expect(await approveAndRun(await reportedYear())).toMatchObject({ state: 'Completed', deleted: 312 });
  expect(oldRows()).toEqual([40, 0, 500]);

  const info = (await pharmacy.ask('GET', '/retention', { as: 'owner' })).body;
  expect(info).toMatchObject({ deletionEnabled: true, runs: [{ code: '2019-20', deleted: 312 }] });
  expect(info.holdReasons).toContain('Court case');

  const release = (id: string) => ask('POST', `/holds/${id}/release`, { reason: 'Settled' });
  // 'statutory' is the id of a built-in hold.
  expect((await release('statutory')).body.code).toBe('retention.hold_system');
  expect((await release(hold.id)).body).toMatchObject({ isActive: false, releaseReason: 'Settled' });
  expect((await release(hold.id)).body.code).toBe('retention.hold_released');
  // Once released, the 40 counts can go, so the year is up for approval again.
  expect(await reportedYear()).toMatchObject({ wouldDelete: 40, state: 'Reported' });
});

it('keeps a policy only within its bounds, and only the one that was read', async () => {
  // Four is one below the least number of years allowed.
  expect((await changePolicy({ yearsToKeep: 4 })).body.detail).toMatch(/^Years kept must be 5–/);
  expect((await changePolicy({ batchSize: 'many' })).body.code).toBe('retention.policy_invalid');
  expect((await changePolicy({ version: 7 })).status).toBe(409);
  await changePolicy({ yearsToKeep: 7 });
  // With seven years kept, 2019-20 is too young to be reported.
  expect(await reportedYear()).toBeUndefined();
  expect((await pharmacy.ask('GET', '/platform/retention/runs', { as: 'owner' })).status).toBe(403);
});

it('counts once a day by itself, and says when something old is left', async () => {
  const { service, clock, told } = pharmacy;
  // This is 01:00 in India, an hour before the usual policy's daily check. The first call must
  // stay silent, and the one at 02:00 must report and alert.
  clock.now = Date.parse('2026-03-10T19:30:00Z');
  await doDueRetention(service);
  expect(told).toEqual([]);
  clock.now += HOUR_MS;
  await doDueRetention(service);
  expect(told.map(({ payload }) => payload.alert)).toEqual(['records_beyond_window']);
  expect((await ask('GET', '/runs')).body).toMatchObject([{ code: '2019-20', state: 'Reported' }]);
});
