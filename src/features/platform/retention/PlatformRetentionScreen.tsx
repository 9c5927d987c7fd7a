/*
 * The main retention screen: it shows the policies, counts on request what could be archived and
 * deleted, and lists the runs. Policies and runs are loaded together as the page's data, while the
 * counted report is kept apart in local state and survives a reload of the page. On each render
 * the report is combined with the loaded runs and the global policy, so an approval shows on its
 * card as soon as the page has loaded again. Saving a policy, counting and approving all end in
 * that same reload. Single runs and the legal holds open as screens of their own.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useAction } from '@/data/useAction';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { formatBusinessDate, formatDateTime } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import { PolicyCard } from './PolicyCard';
import { fetchPolicies } from './retentionPolicy';
import {
  approveReport,
  dryRun,
  fetchRuns,
  mayApprove,
  withPresentStates,
  type ReportTable,
  type ReportYear,
  type RetentionReport,
  type RetentionRunSummary,
} from './retentionRun';
import { RetentionStateChip } from './RetentionStateChip';

/** How old years of all pharmacies are archived, and which of their rows are deleted. */
export function PlatformRetentionScreen({ navigation }: ScreenProps<'PlatformRetention'>) {
  const t = useT();
  const { api } = useAuth();
  // Both requests go out at once, and `Promise.all` rejects if either fails. The screen therefore
  // gets policies and runs together or not at all, and the code below needs no case for one
  // without the other.
  const page = useScreenData(async () => {
    const [policies, runs] = await Promise.all([fetchPolicies(api), fetchRuns(api)]);
    return { policies, runs };
  });
  // Null until the first count of this visit, which keeps the report section hidden. It is not
  // part of the page's data, so it is gone once the screen unmounts.
  const [report, setReport] = useState<RetentionReport | null>(null);
  // Keeps the busy state and the error of the count apart from those of the page, so a failed
  // count shows its message under the button while policies and runs stay visible.
  const counting = useAction();

  const openRun = (id: string) => navigation.navigate('PlatformRetentionRun', { id });
  const count = () =>
    counting.run(async () => {
      // The report is replaced only after the server has answered. If the dry run fails, the
      // previous report stays and the reload below is skipped.
      setReport(await dryRun(api));
      // Fetches the runs again, since the states shown in the new report are brought up to date
      // from them. It is not awaited, so the button stops loading without waiting for it.
      void page.reload();
    });

  return (
    <DataScreen testID="platform-retention-screen" query={page} refreshable maxWidth="content">
      {({ policies, runs }) => (
        <>
          <PolicyCard
            policies={policies}
            onOpenHolds={() => navigation.navigate('PlatformRetentionHolds')}
            onSaved={page.reload}
          />
          <SectionHeader
            title={t('platform.retention.dryRun.title')}
            subtitle={t('platform.retention.dryRun.subtitle')}
          />
          <ButtonsRow>
            <AppButton
              icon="magnify-scan"
              title={t('platform.retention.dryRun.run')}
              loading={counting.busy}
              onPress={() => void count()}
              testID="retention-dry-run"
            />
          </ButtonsRow>
          <FormError message={formMessage(counting.error)} />
          {report && (
            <DryRunReport
              report={withPresentStates(report, runs, policies.global)}
              onApproved={() => void page.reload()}
              onOpen={openRun}
            />
          )}
          <Runs runs={runs} onOpen={openRun} />
        </>
      )}
    </DataScreen>
  );
}

interface RunsProps {
  runs: readonly RetentionRunSummary[];
  /**
   * Opens a single run by its id; the same function serves the report's cards.
   */
  onOpen: (id: string) => void;
}

/**
 * The date in a row is that of completion, or of the report for a run that has not completed. A
 * missing number of deleted rows reads as 0. The state chip stands at the end of a roomy row and
 * below the text of a crowded one.
 */
function Runs({ runs, onOpen }: RunsProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  // The heading is repeated here because the list group, which carries it otherwise, is not
  // rendered for an empty list.
  if (runs.length === 0) {
    return (
      <>
        <SectionHeader title={t('platform.retention.runs.title')} />
        <EmptyState
          compact
          icon="archive-outline"
          title={t('platform.retention.runs.emptyTitle')}
          body={t('platform.retention.runs.emptyBody')}
        />
      </>
    );
  }
  return (
    <ListGroup title={t('platform.retention.runs.title')}>
      {runs.map(({ id, organizationName, code, state, deleted, completedAt, reportedAt }) => (
        <ListRow
          key={id}
          title={`${organizationName} · ${code}`}
          description={t('platform.retention.runs.row', {
            deleted: formatQuantity(deleted ?? 0),
            date: formatDateTime(completedAt ?? reportedAt),
          })}
          trailing={isRoomy && <RetentionStateChip state={state} />}
          below={!isRoomy && <RetentionStateChip state={state} />}
          chevron
          onPress={() => onOpen(id)}
          testID={`retention-run-${code}`}
        />
      ))}
    </ListGroup>
  );
}

/** A year that somebody is about to approve. */
interface ApprovalTarget {
  /**
   * The pharmacy's name, which the confirmation names together with the year's code.
   */
  name: string;
  year: ReportYear;
}

interface DryRunReportProps {
  report: RetentionReport;
  /** A year's state has changed, or turned out to have changed. */
  onApproved: () => void;
  /**
   * Takes the id of a run, either from a card or from the answer to an approval.
   */
  onOpen: (runId: string) => void;
}

/** What could be archived and deleted, pharmacy by pharmacy and year by year. */
function DryRunReport({ report, onApproved, onOpen }: DryRunReportProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  // Wired to the parent on both ends: success and refusal alike call `onApproved`, since a refusal
  // can mean that the year's state is no longer the one shown. Only success goes on to open the
  // run.
  const approval = useRecordAction({
    send: ({ year }: ApprovalTarget) => approveReport(api, year),
    onDone: ({ id }) => {
      show(t('platform.retention.approve.done'), { tone: 'success' });
      // Asks for the reload before navigating away, so that the screen left behind is brought up
      // to date.
      onApproved();
      onOpen(id);
    },
    onRefused: onApproved,
  });
  // Before the first approval is asked for there is no target, so name and year are undefined and
  // the dialog gets no message.
  const { name: approvedName, year: approvedYear } = approval.asked ?? {};
  const { organizations } = report;
  // One entry per year, each carrying its pharmacy's name and flag: pharmacies with 3, 0 and 1
  // years give four cards. The run's id serves as the key, as the same year can occur for several
  // pharmacies.
  const cards = organizations.flatMap(({ name, dryRunOnly, years }) =>
    years.map((year) => ({ name, dryRunOnly, year })),
  );
  // The headline counts all pharmacies of the report, with or without cards, and takes the cutoff
  // date from the first one. With no pharmacies the date is undefined.
  return (
    <>
      <Text variant="titleMedium" testID="retention-report">
        {t('platform.retention.dryRun.cutoff', {
          count: organizations.length,
          date: formatBusinessDate(organizations[0]?.cutoffDate),
        })}
      </Text>
      {cards.length === 0 && (
        <EmptyState
          compact
          tone="success"
          icon="check-circle-outline"
          title={t('platform.retention.dryRun.nothingTitle')}
          body={t('platform.retention.dryRun.nothingBody')}
        />
      )}
      {cards.map((card) => (
        <YearCard key={card.year.runId} {...card} onApprove={approval.ask} onOpen={onOpen} />
      ))}
      <ConfirmDialog
        {...approval.dialog}
        title={t('platform.retention.approve.title', { name: approvedName, year: approvedYear?.code })}
        message={approvedYear && t('platform.retention.approve.body', figuresOf(approvedYear))}
        confirmLabel={t('platform.retention.approve.confirm')}
        confirmTestID="retention-approve-dialog-confirm"
        testID="retention-approve-dialog"
      />
    </>
  );
}

interface YearCardProps extends ApprovalTarget, Pick<DryRunReportProps, 'onOpen'> {
  /**
   * Belongs to the pharmacy and is repeated on each of its years; it decides only whether the
   * closing note is shown.
   */
  dryRunOnly: boolean;
  onApprove: (target: ApprovalTarget) => void;
}

/**
 * Opening the run is possible from every card, approving only where `mayApprove` agrees with the
 * year's present state. Each line says whether its table is archived only or may also lose rows,
 * and tables with 0 selected rows get no line.
 */
function YearCard({ name, year, dryRunOnly, onApprove, onOpen }: YearCardProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { code, runId } = year;
  return (
    <AppCard
      title={`${name} · ${code}`}
      subtitle={t('platform.retention.dryRun.range', {
        from: formatBusinessDate(year.from),
        to: formatBusinessDate(year.to),
      })}
      right={<RetentionStateChip state={year.state} />}
      actions={
        <>
          <AppButton
            variant="secondary"
            title={t('platform.retention.runs.open')}
            onPress={() => onOpen(runId)}
            testID={`retention-open-${code}`}
          />
          {mayApprove(year) && (
            <AppButton
              title={t('platform.retention.approve.action')}
              onPress={() => onApprove({ name, year })}
              testID={`retention-approve-${code}`}
            />
          )}
        </>
      }
      testID={`retention-report-${code}`}
    >
      <Text variant="titleSmall">{t('platform.retention.dryRun.totals', figuresOf(year))}</Text>
      {year.tables
        .filter(({ selected }) => selected > 0)
        .map((table) => (
          <Text key={table.table} variant="bodyMedium">
            {t(
              table.archiveOnly
                ? 'platform.retention.dryRun.archiveOnlyLine'
                : 'platform.retention.dryRun.deletableLine',
              { table: table.table, ...figuresOf(table) },
            )}
          </Text>
        ))}
      {dryRunOnly && (
        <Text variant="bodySmall" style={{ color: colors.onSurfaceVariant }}>
          {t('platform.retention.dryRun.dryRunOnly')}
        </Text>
      )}
    </AppCard>
  );
}

/**
 * Accepts a year as well as a table, because it asks only for the three figures both have. The
 * result is spread into translation values, so its keys must stay equal to the placeholders in
 * those texts.
 */
function figuresOf({ selected, wouldDelete, held }: Pick<ReportTable, 'selected' | 'wouldDelete' | 'held'>) {
  return {
    selected: formatQuantity(selected),
    wouldDelete: formatQuantity(wouldDelete),
    held: formatQuantity(held),
  };
}
