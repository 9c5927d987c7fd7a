/*
 * Loads the retention overview once for the screen and shows the years kept, whether deletion is
 * on, the reasons for holds and a row for each run. It changes nothing on the server. The query
 * goes to DataScreen, which calls the function inside it with the loaded overview, so the cards
 * read its fields without checks of their own. Without runs a single row says so, and a run that
 * has not been archived shows a dash for its date.
 */
import { AppCard } from '@/components/cards/AppCard';
import { statusOf } from '@/components/display/statusTexts';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { formatDateTime } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { fetchRetentionOverview } from './retentionPolicy';
import { RUN_STATES } from './retentionRun';

/** Tells a pharmacy's own people how long their records are kept. */
export function RetentionInfoScreen() {
  const t = useT();
  const { api } = useAuth();
  // Handed over whole, so that refreshing repeats this same request. Reasons and financial years
  // serve as keys of their rows below, so neither may occur twice in one answer.
  const overview = useScreenData(() => fetchRetentionOverview(api));

  return (
    <DataScreen testID="retention-info-screen" query={overview} refreshable maxWidth="content">
      {({ yearsToKeep, deletionEnabled, holdReasons, runs }) => (
        <>
          <InfoNote title={t('subscription.retention.title')}>
            {t('subscription.retention.rule', { years: yearsToKeep })}
          </InfoNote>
          <AppCard title={t('subscription.retention.deletableTitle')}>
            <Text variant="bodyMedium">
              {t(deletionEnabled ? 'subscription.retention.deletable' : 'subscription.retention.deletionOff')}
            </Text>
            <Text variant="bodyMedium">{t('subscription.retention.kept')}</Text>
          </AppCard>
          <AppCard title={t('subscription.retention.holdsTitle')}>
            {holdReasons.map((reason) => (
              <Text key={reason} variant="bodyMedium">
                {`• ${reason}`}
              </Text>
            ))}
          </AppCard>
          <ListGroup>
            {runs.length === 0 && <ListRow title={t('subscription.retention.noRuns')} />}
            {runs.map(({ financialYear, code, state, deleted, archivedAt }) => (
              <ListRow
                key={financialYear}
                title={t('subscription.retention.year', { code })}
                description={t('subscription.retention.runLine', {
                  state: statusOf(RUN_STATES, state).label,
                  deleted,
                  date: formatDateTime(archivedAt) || '—',
                })}
                testID={`retention-info-${code}`}
              />
            ))}
          </ListGroup>
        </>
      )}
    </DataScreen>
  );
}
