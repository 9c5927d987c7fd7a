/*
 * Shows the result of a dry run as one card per pharmacy and year, and lets a year be approved
 * from its card. Pressing approve hands the pharmacy's name and the year to a record action, whose
 * dialog shows the figures before anything is sent. After a success the parent is told first and
 * then the run is opened; after a refusal the parent is told but nothing is opened. The report is
 * never changed here, so a new state appears once the parent passes a report that has it.
 */
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { EmptyState } from '@/components/states/EmptyState';
import { useRecordAction } from '@/data/useRecordAction';
import { formatBusinessDate } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  approveReport,
  mayApprove,
  RUN_STATES,
  type ReportTable,
  type ReportYear,
  type RetentionReport,
} from './retentionRun';

/** A year that somebody is about to approve. */
interface ApprovalTarget {
  /**
   * The pharmacy's name travels beside the year because the dialog's title needs both.
   */
  name: string;
  year: ReportYear;
}

interface DryRunReportProps {
  report: RetentionReport;
  /** A year's state has changed, or turned out to have changed. */
  onApproved: () => void;
  /**
   * Called from a card's open button, and also after an approval with the id that the server's
   * answer carries.
   */
  onOpen: (runId: string) => void;
}

/** What could be archived and deleted, pharmacy by pharmacy and year by year. */
export function DryRunReport({ report, onApproved, onOpen }: DryRunReportProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  // The target given to `approval.ask` comes back as the argument of `send`, so the year that is
  // sent is the one whose figures the dialog showed.
  const approval = useRecordAction({
    send: ({ year }: ApprovalTarget) => approveReport(api, year),
    onDone: ({ id }) => {
      show(t('platform.retention.approve.done'), { tone: 'success' });
      // The parent is told before the run opens, so its refresh has already been asked for when
      // the view changes.
      onApproved();
      onOpen(id);
    },
    onRefused: onApproved,
  });
  // Nothing has been asked until somebody presses approve. The empty object keeps the
  // destructuring from throwing then, and is why the dialog's texts below allow for an undefined
  // year.
  const { name: approvedName, year: approvedYear } = approval.asked ?? {};
  const { organizations } = report;
  // Flattens pharmacies into one card per year: two pharmacies with 2 and 1 years give three
  // cards. A pharmacy without years gives no card but still counts in the headline, so "nothing to
  // do" is decided by the cards and not by the number of pharmacies.
  const cards = organizations.flatMap(({ name, dryRunOnly, years }) =>
    years.map((year) => ({ name, dryRunOnly, year })),
  );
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
   * Adds a note at the foot of the card. The approve button depends on `mayApprove(year)` alone.
   */
  dryRunOnly: boolean;
  onApprove: (target: ApprovalTarget) => void;
}

/**
 * Tables with nothing selected are left out of the lines. The totals above them come from the
 * year's own figures and are not summed from the lines shown.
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
      right={<TableChip dot table={RUN_STATES} value={year.state} />}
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
 * Takes just the three figures that a year and a table have in common, so the dialog, the card's
 * totals and the table lines share one way of formatting. The keys returned are the placeholders
 * of the translated texts and have to keep matching them.
 */
function figuresOf({ selected, wouldDelete, held }: Pick<ReportTable, 'selected' | 'wouldDelete' | 'held'>) {
  return {
    selected: formatQuantity(selected),
    wouldDelete: formatQuantity(wouldDelete),
    held: formatQuantity(held),
  };
}
