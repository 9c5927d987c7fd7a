/*
 * Shows one retention run in full: a card with its facts and actions, the tables it touched, and
 * the restores made from its archive. All of it comes from a single fetch by the id in the route.
 * The card can start the run or restore its archive, and both actions ask the page to load again
 * when they finish or are refused, so the lists below the card follow. Starting happens at once
 * and reports its error on the card, whereas restoring is confirmed in a dialog first.
 */
import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { formatBusinessDate, formatDateTime } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  fetchRun,
  mayStart,
  restoreArchive,
  startRun,
  type RetentionRun,
  type RunTable,
} from './retentionRun';
import { RetentionStateChip } from './RetentionStateChip';

/**
 * The archive's size is rounded up to whole units of this many bytes: 1 byte shows as 1, 1536
 * bytes as 2. Only a missing or zero size shows as 0.
 */
const BYTES_PER_KB = 1024;
/**
 * How many leading characters of the checksum the card shows. The rest is cut off, so the shown
 * text can identify an archive but does not give the full checksum to compare with.
 */
const SHOWN_OF_CHECKSUM = 16;

/** One year of one pharmacy: its archive, what was deleted of it, and what was brought back. */
export function PlatformRetentionRunScreen({ route }: ScreenProps<'PlatformRetentionRun'>) {
  const t = useT();
  const { api } = useAuth();
  // The route brings nothing but the id that is used here; everything shown is fetched with it and
  // not handed over by the screen before.
  const { id } = route.params;
  const page = useScreenData(() => fetchRun(api, id), [id]);

  // A table is listed if it had rows selected or exported, so one with 0 selected but 40 exported
  // still appears, and one with neither is left out. The group of restores appears only when there
  // is at least one. A restore state without a translation is shown by its raw name.
  return (
    <DataScreen
      testID="platform-retention-run-screen"
      query={page}
      skeleton="detail"
      refreshable
      maxWidth="content"
    >
      {(run) => (
        <>
          <RunCard run={run} onChanged={page.reload} />
          <ListGroup title={t('platform.retention.run.tables')}>
            {run.tables
              .filter(({ selected, exported }) => selected > 0 || exported > 0)
              .map((table) => (
                <TableRow key={table.table} table={table} />
              ))}
          </ListGroup>
          {run.restores.length > 0 && (
            <ListGroup title={t('platform.retention.restore.title')}>
              {run.restores.map(({ id: restoreId, state, inserted, conflicts, finishedAt }) => (
                <ListRow
                  key={restoreId}
                  title={t(`platform.retention.restore.state.${state}` as TextKey, { defaultValue: state })}
                  description={t('platform.retention.restore.line', {
                    inserted: formatQuantity(inserted),
                    conflicts: formatQuantity(conflicts),
                    date: formatDateTime(finishedAt),
                  })}
                  testID={`retention-restore-${restoreId}`}
                />
              ))}
            </ListGroup>
          )}
        </>
      )}
    </DataScreen>
  );
}

function TableRow({ table }: { table: RunTable }) {
  const t = useT();
  const isRoomy = useRoomyRows();
  const { table: name, selected, exported, deleted, deleteBatches, deletable } = table;
  // Built once because it goes to one of two places: at the end of the row when there is room,
  // otherwise below the text. The unused place receives false, which React renders as nothing.
  const chip = (
    <StatusChip
      size="sm"
      tone={deletable ? 'warning' : 'neutral'}
      label={t(deletable ? 'platform.retention.run.deletable' : 'platform.retention.run.archiveOnly')}
    />
  );
  return (
    <ListRow
      title={name}
      description={t('platform.retention.run.tableLine', {
        selected: formatQuantity(selected),
        exported: formatQuantity(exported),
        deleted: formatQuantity(deleted),
        batches: deleteBatches,
      })}
      trailing={isRoomy && chip}
      below={!isRoomy && chip}
      testID={`retention-table-${name}`}
    />
  );
}

interface RunCardProps {
  run: RetentionRun;
  /**
   * Loads the page again. What the promise resolves to is of no interest, hence `unknown`.
   */
  onChanged: () => Promise<unknown>;
}

/**
 * Holds two separate record actions. `start` has no dialog, so the card itself shows its error and
 * its busy state; `restore` hands both to the confirm dialog.
 */
function RunCard({ run, onChanged }: RunCardProps) {
  const t = useT();
  const { api, canOrgWide } = useAuth();
  const { show } = useSnackbar();
  // The hook supplies the idempotency key, and it is passed on unchanged so that a repeated
  // request can be recognised as the same one.
  const start = useRecordAction({
    send: (asked: RetentionRun, { idempotencyKey }) => startRun(api, asked, idempotencyKey),
    onDone: () => void onChanged(),
    onRefused: onChanged,
    // Compares the run as last loaded with the run as it was when the button was pressed. Any
    // difference in state counts, whoever caused it. It can become true only after a reload has
    // brought a new `run`.
    outcome: (asked) => run.state !== asked.state,
    byWhomever: true,
  });
  const restore = useRecordAction({
    send: (asked: RetentionRun, { idempotencyKey }) => restoreArchive(api, asked, idempotencyKey),
    // The request can succeed although the restore did not, so reaching this callback is not yet
    // good news: the returned state decides which message is shown.
    onDone: ({ state, inserted, conflicts }) => {
      // Every state other than this exact word is reported as a failure, so a new successful state
      // would have to be added here.
      if (state === 'Completed') {
        const counts = { inserted: formatQuantity(inserted), conflicts: formatQuantity(conflicts) };
        show(t('platform.retention.restore.done', counts), { tone: 'success' });
      } else {
        show(t('platform.retention.restore.failedNote'), { tone: 'error' });
      }
      // Runs after both messages, because a failed restore may also have left a record that the
      // page should list.
      void onChanged();
    },
    onRefused: () => void onChanged(),
  });

  // Restoring needs both the organisation-wide permission and an archive checksum, so a run
  // without a recorded checksum offers no restore to anybody. Starting depends on `mayStart`
  // alone. With neither allowed, the row of buttons stays empty.
  return (
    <AppCard
      title={`${run.organizationName} · ${run.code}`}
      subtitle={t('platform.retention.run.cutoff', {
        date: formatBusinessDate(run.cutoffDate),
        years: run.yearsToKeep,
      })}
      right={<RetentionStateChip state={run.state} />}
      testID="retention-run-card"
    >
      <RunFacts run={run} />
      <FormError message={formMessage(start.dialog.error)} />
      <ButtonsRow>
        {mayStart(run) && (
          <AppButton
            title={t('platform.retention.run.runNow')}
            loading={start.dialog.busy}
            onPress={() => start.actAtOnce(run)}
            testID="retention-run-now"
          />
        )}
        {canOrgWide('platform.retention.restore') && run.archiveSha256 && (
          <AppButton
            variant="secondary"
            icon="backup-restore"
            title={t('platform.retention.restore.action')}
            onPress={() => restore.ask(run)}
            testID="retention-restore"
          />
        )}
      </ButtonsRow>
      <ConfirmDialog
        {...restore.dialog}
        title={t('platform.retention.restore.confirmTitle')}
        message={t('platform.retention.restore.confirmBody')}
        confirmLabel={t('platform.retention.restore.action')}
        confirmTestID="retention-restore-dialog-confirm"
        testID="retention-restore-dialog"
      />
    </AppCard>
  );
}

/**
 * Lines for the archive, a skipped deletion and the last error appear only when there is something
 * to say, while approval and the number of deleted rows are always stated, with a missing number
 * read as 0. A skip reason without a translation is shown as the server wrote it.
 */
function RunFacts({ run }: { run: RetentionRun }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { approvedAt, archivePath, deleteSkippedReason: skipped, lastError } = run;
  return (
    <>
      <Text variant="bodyMedium">
        {approvedAt
          ? t('platform.retention.run.approved', { date: formatDateTime(approvedAt) })
          : t('platform.retention.run.notApproved')}
      </Text>
      {archivePath && (
        <Text variant="bodyMedium" selectable>
          {t('platform.retention.run.archive', {
            path: archivePath,
            kb: Math.ceil((run.archiveBytes ?? 0) / BYTES_PER_KB),
            sha: run.archiveSha256?.slice(0, SHOWN_OF_CHECKSUM) ?? '',
            key: run.keyId,
          })}
        </Text>
      )}
      {skipped && (
        <Text variant="bodyMedium">
          {t(`platform.retention.run.skipped.${skipped}` as TextKey, { defaultValue: skipped })}
        </Text>
      )}
      <Text variant="bodyMedium">
        {t('platform.retention.run.deleted', { count: formatQuantity(run.deleted ?? 0) })}
      </Text>
      {lastError && (
        <Text variant="bodyMedium" style={{ color: colors.error }}>
          {t('platform.retention.run.failed', { stage: run.failedStage ?? '', error: lastError })}
        </Text>
      )}
    </>
  );
}
