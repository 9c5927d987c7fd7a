import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { TableChip } from '@/components/display/TableChip';
import { FormError } from '@/components/feedback/FormError';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useAction } from '@/data/useAction';
import { useScreenData } from '@/data/useScreenData';
import { formatDateTime } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { DryRunReport } from './DryRunReport';
import { PolicyCard } from './PolicyCard';
import { fetchPolicies } from './retentionPolicy';
import {
  dryRun,
  fetchRuns,
  RUN_STATES,
  withPresentStates,
  type RetentionReport,
  type RetentionRunSummary,
} from './retentionRun';

/** How old years of all pharmacies are archived, and which of their rows are deleted. */
export function PlatformRetentionScreen({ navigation }: ScreenProps<'PlatformRetention'>) {
  const t = useT();
  const { api } = useAuth();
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
