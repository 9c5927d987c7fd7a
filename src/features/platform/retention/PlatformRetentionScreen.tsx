import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { TableChip } from '@/components/display/TableChip';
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
import { formatDateTime } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { PolicyCard } from './policy/PolicyCard';
import { fetchPolicies } from './policy/retentionPolicy';
import { DryRunReport, figuresOf, type ApprovalTarget } from './report/DryRunReport';
import { approveReport, dryRun, withPresentStates, type RetentionReport } from './report/retentionReport';
import { fetchRuns, type RetentionRunSummary } from './runs/retentionRun';
import { RUN_STATES } from './runs/runStates';

/** How old years of all pharmacies are archived, and which of their rows are deleted. */
export function PlatformRetentionScreen({ navigation }: ScreenProps<'PlatformRetention'>) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const page = useScreenData(async () => {
    const [policies, runs] = await Promise.all([fetchPolicies(api), fetchRuns(api)]);
    return { policies, runs };
  });
  const [report, setReport] = useState<RetentionReport | null>(null);
  const counting = useAction();

  const openRun = (id: string) => navigation.navigate('PlatformRetentionRun', { id });
  const count = () =>
    counting.run(async () => {
      setReport(await dryRun(api));
      void page.reload();
    });
  const approval = useRecordAction({
    send: ({ year }: ApprovalTarget) => approveReport(api, year),
    onDone: ({ id }) => {
      show(t('platform.retention.approve.done'), { tone: 'success' });
      void page.reload();
      openRun(id);
    },
    onRefused: () => void page.reload(),
  });
  const { name, year } = approval.asked ?? {};

  return (
    <DataScreen testID="platform-retention-screen" query={page} refreshable maxWidth="content">
      {({ policies, runs }) => (
        <>
          <PolicyCard
            policies={policies}
            onOpenHolds={() => navigation.navigate('PlatformRetentionHolds')}
            onSaved={() => void page.reload()}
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
              report={withPresentStates(report, runs)}
              onApprove={approval.ask}
              onOpen={openRun}
            />
          )}
          <Runs runs={runs} onOpen={openRun} />
          <ConfirmDialog
            {...approval.dialog}
            title={t('platform.retention.approve.title', { name, year: year?.code })}
            message={year && t('platform.retention.approve.body', figuresOf(year))}
            confirmLabel={t('platform.retention.approve.confirm')}
            confirmTestID="retention-approve-dialog-confirm"
            testID="retention-approve-dialog"
          />
        </>
      )}
    </DataScreen>
  );
}

interface RunsProps {
  runs: readonly RetentionRunSummary[];
  onOpen: (id: string) => void;
}

function Runs({ runs, onOpen }: RunsProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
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
          trailing={isRoomy && <TableChip dot table={RUN_STATES} value={state} />}
          below={!isRoomy && <TableChip dot table={RUN_STATES} value={state} />}
          chevron
          onPress={() => onOpen(id)}
          testID={`retention-run-${code}`}
        />
      ))}
    </ListGroup>
  );
}
