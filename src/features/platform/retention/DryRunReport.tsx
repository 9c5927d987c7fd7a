import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { EmptyState } from '@/components/states/EmptyState';
import { formatBusinessDate } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import { mayApprove, type ReportTable, type ReportYear, type RetentionReport } from './retentionReport';
import { RUN_STATES } from '../runs/runStates';

/** A year that somebody is about to approve. */
export interface ApprovalTarget {
  name: string;
  year: ReportYear;
}

interface DryRunReportProps {
  report: RetentionReport;
  onApprove: (target: ApprovalTarget) => void;
  onOpen: (runId: string) => void;
}

/** What could be archived and deleted, pharmacy by pharmacy and year by year. */
export function DryRunReport({ report, onApprove, onOpen }: DryRunReportProps) {
  const t = useT();
  const { organizations } = report;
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
        <YearCard key={card.year.runId} {...card} onApprove={onApprove} onOpen={onOpen} />
      ))}
    </>
  );
}

interface YearCardProps extends ApprovalTarget, Omit<DryRunReportProps, 'report'> {
  dryRunOnly: boolean;
}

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

export function figuresOf({
  selected,
  wouldDelete,
  held,
}: Pick<ReportTable, 'selected' | 'wouldDelete' | 'held'>) {
  return {
    selected: formatQuantity(selected),
    wouldDelete: formatQuantity(wouldDelete),
    held: formatQuantity(held),
  };
}
