/*
 * Renders the retention screens against a fake server and checks both what they show and which
 * bodies they send. Each test lays its own answers over the common ones in server and reads the
 * requests back with sent. Where the server has to change midway, the answers read a variable that
 * the test or another answer sets anew, so the next load sees the new state. The shared records
 * are spread into new ones and not changed, which keeps the tests independent of each other.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';

import { numberOrNull } from '@/format/typed';
import { BEHIND_DIALOGS } from '@/testing/behindDialogs';
import { CASHIER, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { PlatformRetentionHoldsScreen } from './PlatformRetentionHoldsScreen';
import { PlatformRetentionRunScreen } from './PlatformRetentionRunScreen';
import { PlatformRetentionScreen } from './PlatformRetentionScreen';
import { RetentionInfoScreen } from './RetentionInfoScreen';
import { freeSpace, isYes, type RetentionPolicy } from './retentionPolicy';
import type { RetentionRun } from './retentionRun';

const BASE = '/api/v1/platform/retention';

/**
 * Starts with deletion off and at version 4, so a test can show the switch to dryRunOnly false and
 * a conflict with a later version.
 */
const POLICY: RetentionPolicy = {
  organizationId: null,
  yearsToKeep: 8,
  enabled: false,
  dryRunOnly: true,
  batchSize: 500,
  runAtHour: 2,
  maxAttempts: 3,
  retryAfterMinutes: 60,
  minFreeSpaceMb: 100,
  notifyRecipients: ['ops'],
  version: 4,
};
/**
 * The missing key alone is enough for the card to say that the storage is not set up.
 */
const STORAGE = { rootConfigured: true, keyConfigured: false, freeBytes: 0, keyId: 'k1' };

/**
 * A failed run that still has an approval and an archive, so one record brings out the archive
 * line, the skipped deletion and the error together.
 */
const RUN: RetentionRun = {
  id: 'r1',
  organizationName: 'Asha Medicals',
  code: '2017-18',
  cutoffDate: '2018-04-01',
  yearsToKeep: 8,
  state: 'Failed',
  approvedAt: '2026-03-01T10:00:00Z',
  archivePath: '2017-18.archive',
  archiveBytes: 1025,
  archiveSha256: '0123456789abcdef0123',
  keyId: 'k1',
  deleteSkippedReason: 'policy.dry_run_only',
  deleted: null,
  lastError: 'Disk full.',
  failedStage: null,
  tables: [
    { table: 'stock_count', selected: 1200, exported: 1200, deleted: 0, deleteBatches: 0, deletable: true },
    { table: 'sales_return', selected: 0, exported: 0, deleted: 0, deleteBatches: 0, deletable: false },
  ],
  restores: [],
};
/**
 * Keeps the id r1, which is also the runId of YEAR: by it the state in the list of runs is matched
 * to the year in the report.
 */
const SUMMARY = { ...RUN, state: 'Reported', reportedAt: '2026-03-01T10:00:00Z', completedAt: null };

/**
 * Version 7 differs from the policy's 4, so the body of an approval shows which of the two was
 * sent.
 */
const YEAR = {
  runId: 'r1',
  version: 7,
  code: '2017-18',
  from: '2017-04-01',
  to: '2018-03-31',
  state: 'Reported',
  selected: 1200,
  wouldDelete: 1200,
  held: 0,
  tables: [],
};
const REPORT = {
  organizations: [{ name: 'Asha Medicals', cutoffDate: '2018-04-01', dryRunOnly: true, years: [YEAR] }],
};

/**
 * The test's answers come last and therefore replace a common one of the same name. Permissions
 * given here are added to the right to run, which the user has in every test that goes through
 * this helper.
 */
const server = (answers: Answers, ...permissions: string[]) =>
  fakeServer(
    {
      [`GET ${BASE}/policies`]: () => ({ global: POLICY, storage: STORAGE }),
      [`GET ${BASE}/runs`]: () => [],
      [`GET ${BASE}/runs/r1`]: () => RUN,
      ...answers,
    },
    { ...CASHIER, branches: [], orgWidePermissions: ['platform.retention.run', ...permissions] },
  );

/**
 * Waits for the button and finds it even when a dialog covers it. The async act lets the updates
 * that follow the press settle before the test goes on.
 */
async function press(testID: string) {
  const button = await screen.findByTestId(testID, BEHIND_DIALOGS);
  await act(async () => void fireEvent.press(button));
}
/**
 * Does not wait for the field, so the dialog must have been opened with press before.
 */
const type = (testID: string, text: string) => fireEvent.changeText(screen.getByTestId(testID), text);

it('reads what was typed as the request carries it', () => {
  const typed = ['  ', ' 7 ', '-3.5', '1e3', '12a', '1,000', 'Infinity'];
  // Blank text becomes null and a plain number is converted, while grouped digits and "Infinity"
  // stay texts for the server to refuse.
  expect(typed.map(numberOrNull)).toEqual([null, 7, -3.5, 1000, '12a', '1,000', 'Infinity']);
  // Case and outer spaces do not count, and both Hindi spellings of yes are accepted.
  expect([' YES ', 'Y', 'True', '1', 'हाँ', 'हां'].every(isYes)).toBe(true);
  expect(['no', 'on', '2', '', undefined].some(isYes)).toBe(false);
  // Rounded down: 5.5 GB counts as 5, so the screen never promises more space than there is.
  expect(freeSpace({ ...STORAGE, freeBytes: 5.5 * 1024 ** 3 })).toBe('5 GB');
  // Zero free bytes read as unknown, just as null does.
  expect(freeSpace(STORAGE)).toBe('?');
});

it('changes the policy together with what a colleague has saved meanwhile', async () => {
  // What the server holds. The PUT below accepts a body only if it carries this version.
  let current = POLICY;
  const policies = server({
    [`GET ${BASE}/policies`]: () => ({ global: current, storage: STORAGE }),
    [`PUT ${BASE}/policies`]: ({ body }) => {
      if ((body as typeof POLICY).version === current.version) return body;
      throw refusal(409, { code: 'concurrency_conflict', detail: 'Somebody else changed this.' });
    },
  });
  await renderInApp(PlatformRetentionScreen, { server: policies });
  expect(await screen.findByText(/^Archive storage or key not set up/)).toBeVisible();
  await press('retention-policy-edit');
  type('retention-policy-dialog-batchSize', 'many');
  type('retention-policy-dialog-enabled', ' हां ');
  // The colleague saves while the form is open: the card still has version 4, so the first
  // confirmation meets version 5 and is refused.
  current = { ...POLICY, yearsToKeep: 10, version: 5 };
  await press('retention-policy-dialog-confirm');
  expect(await screen.findByText(/^A newer version was saved meanwhile/)).toBeVisible();
  await press('retention-policy-dialog-confirm');
  // The second body joins both sides: 10 years and version 5 come from the colleague, although the
  // form opened with 8, while the typed batch size and the yes are kept.
  await waitFor(() =>
    expect(policies.sent('PUT').at(-1)?.body).toEqual({ ...current, batchSize: 'many', enabled: true }),
  );
});

it('asks before deletion is allowed, and tells why it was refused', async () => {
  const policies = server({
    [`PUT ${BASE}/policies`]: () => {
      throw refusal(422, { code: 'retention.busy', detail: 'Another one is running.' });
    },
  });
  await renderInApp(PlatformRetentionScreen, { server: policies });
  await press('retention-policy-deletion');
  await press('retention-deletion-dialog-confirm');
  expect(await screen.findByText('Another one is running.')).toBeVisible();
  // The whole policy travels with the switch, not just the changed field.
  expect(policies.sent('PUT')[0]?.body).toEqual({ ...POLICY, dryRunOnly: false });
});

it('no longer says that an approval deletes nothing once deletion is allowed', async () => {
  let policy = POLICY;
  const allowing = server({
    [`GET ${BASE}/policies`]: () => ({ global: policy, storage: STORAGE }),
    // Stores the body and answers with it, so the reload after the save finds deletion allowed.
    [`PUT ${BASE}/policies`]: ({ body }) => (policy = body as RetentionPolicy),
    [`POST ${BASE}/dry-run`]: () => REPORT,
  });
  await renderInApp(PlatformRetentionScreen, { server: allowing });
  await press('retention-dry-run');
  const promise = /an approved run archives and verifies, and deletes nothing/;
  expect(screen.getByText(promise)).toBeVisible();
  await press('retention-policy-deletion');
  await press('retention-deletion-dialog-confirm');
  // Looks behind dialogs as well, so the sentence must be gone and not merely covered.
  expect(screen.queryByText(promise, BEHIND_DIALOGS)).toBeNull();
});

it('approves the very report that was read, and offers that only once', async () => {
  let runs: unknown[] = [];
  const reporting = server({
    [`GET ${BASE}/runs`]: () => runs,
    [`POST ${BASE}/dry-run`]: () => {
      // The dry run also puts its run in the list, where the screen can later find its present
      // state.
      runs = [SUMMARY];
      return REPORT;
    },
    [`POST ${BASE}/runs/r1/approve`]: () => {
      // Somebody else's approval gets in first: the state changes although this request is
      // refused.
      runs = [{ ...SUMMARY, state: 'Approved' }];
      throw refusal(409, { code: 'concurrency_conflict', detail: 'Somebody else was quicker.' });
    },
  });
  await renderInApp(PlatformRetentionScreen, { server: reporting, routes: ['PlatformRetentionRun'] });
  await press('retention-dry-run');
  await press('retention-approve-2017-18');
  expect(screen.getByText(/^This exact report: 1,200 rows archived/)).toBeVisible();
  await press('retention-approve-dialog-confirm');
  expect(await screen.findByText('Somebody else was quicker.')).toBeVisible();
  // Index 1, since the dry run was the first POST. Version 7 is the one that the report carried.
  expect(reporting.sent('POST /api/v1/platform')[1]?.body).toEqual({ version: 7, note: null });
  // The report still says Reported; the card has to follow the list of runs, and an approved run
  // cannot be approved again.
  const card = within(screen.getByTestId('retention-report-2017-18', BEHIND_DIALOGS));
  expect(card.getByText('Approved', BEHIND_DIALOGS)).toBeTruthy();
  expect(card.queryByTestId('retention-approve-2017-18', BEHIND_DIALOGS)).toBeNull();
});

it('shows how a run went, and starts it again; only some may restore', async () => {
  const failing = server({
    [`POST ${BASE}/runs/r1/run`]: () => {
      throw refusal(422, { code: 'retention.busy', detail: 'Another one is running.' });
    },
  });
  await renderInApp(PlatformRetentionRunScreen, { server: failing, params: { id: 'r1' } });
  // 1025 bytes show as 2 KB, so sizes are rounded up, and the hash is cut after 16 characters.
  expect(
    await screen.findByText('2017-18.archive · 2 KB · SHA-256 0123456789abcdef… · key k1'),
  ).toBeVisible();
  expect(screen.getByText(/^Archived and verified; nothing deleted/)).toBeVisible();
  expect(screen.getByText('Failed at : Disk full.')).toBeVisible();
  expect(screen.getByTestId('retention-table-stock_count')).toBeVisible();
  expect(screen.queryByTestId('retention-table-sales_return')).toBeNull();
  // This user may run but not restore, so the button is not there at all.
  expect(screen.queryByTestId('retention-restore')).toBeNull();
  await press('retention-run-now');
  expect(await screen.findByText('Another one is running.')).toBeVisible();
});

it('restores after a question, and says when nothing came back', async () => {
  // The request itself succeeds, and the failure stands in the state of the answer; the message
  // must therefore come from that state.
  const restoring = server(
    { [`POST ${BASE}/runs/r1/restore`]: () => ({ state: 'Failed', inserted: 0, conflicts: 0 }) },
    'platform.retention.restore',
  );
  await renderInApp(PlatformRetentionRunScreen, { server: restoring, params: { id: 'r1' } });
  await press('retention-restore');
  await press('retention-restore-dialog-confirm');
  await screen.findByText('Restore refused; see the reason in the run');
  expect(restoring.sent('POST /api/v1/platform')[0]?.body).toEqual({ confirm: true });
});

it('places holds as they were meant and releases only those that somebody placed', async () => {
  const hold = {
    id: 'h1',
    tableName: 'stock_count',
    retentionClass: null,
    organizationId: 'asha',
    financialYear: null,
    isActive: true,
    isSystem: false,
    reason: 'Court case',
    releaseReason: null,
  };
  // Covers a class instead of a table, so its title is the name of the class. As a system hold it
  // cannot be released.
  const law = { ...hold, id: 'law', tableName: null, retentionClass: 'stock_ledger', isSystem: true };
  const holds = server({
    [`GET ${BASE}/holds`]: () => [
      hold,
      law,
      { ...hold, id: 'old', isActive: false, releaseReason: 'Settled' },
    ],
    [`POST ${BASE}/holds`]: () => hold,
    [`POST ${BASE}/holds/h1/release`]: () => hold,
  });
  await renderInApp(PlatformRetentionHoldsScreen, { server: holds });
  expect(await screen.findByText('Stock ledger')).toBeVisible();
  expect(screen.getByText('Released: Settled')).toBeVisible();
  // Of the three holds just h1 qualifies: law belongs to the system and old has already ended.
  expect(screen.queryAllByTestId(/^retention-hold-release-/)).toHaveLength(1);

  await press('retention-hold-place');
  // The spaces are typed on purpose: texts must arrive trimmed, the blank pharmacy as null, which
  // means every pharmacy, and the year as the number 2019.
  type('retention-hold-dialog-tableName', ' stock_count ');
  type('retention-hold-dialog-organizationId', '  ');
  type('retention-hold-dialog-financialYear', ' 2019 ');
  type('retention-hold-dialog-reason', ' Court ');
  await press('retention-hold-dialog-confirm');
  await press('retention-hold-release-h1');
  type('retention-release-dialog-reason', ' Settled ');
  await press('retention-release-dialog-confirm');
  // Placing comes first and releasing second, in the order of the presses. The class is null
  // because placeHold sends it so for each hold.
  expect(holds.sent('POST /api/v1/platform').map(({ body }) => body)).toEqual([
    {
      tableName: 'stock_count',
      organizationId: null,
      financialYear: 2019,
      retentionClass: null,
      reason: 'Court',
    },
    { reason: 'Settled' },
  ]);
});

it("tells a pharmacy's own people how their records are kept", async () => {
  // Two states, one shown under another wording, "Dry run", and one under its own name. Neither
  // run has a date, so both rows end in a dash.
  const runs = [
    { financialYear: 2017, code: '2017-18', state: 'Reported', deleted: 0, archivedAt: null },
    { financialYear: 2016, code: '2016-17', state: 'Frozen', deleted: 12345, archivedAt: null },
  ];
  const overview = { yearsToKeep: 8, deletionEnabled: false, holdReasons: ['Court case'], runs };
  // Uses fakeServer directly, so the platform permissions that server adds are not given here.
  await renderInApp(RetentionInfoScreen, { server: fakeServer({ 'GET /api/v1/retention': () => overview }) });
  expect(
    await screen.findByText('Nothing is deleted at present: old years are only archived.'),
  ).toBeVisible();
  expect(screen.getByText('• Court case')).toBeVisible();
  expect(screen.getByText('Dry run · removed 0 · archived —')).toBeVisible();
  expect(screen.getByText('Frozen · removed 12345 · archived —')).toBeVisible();
});
