/*
 * Loads the GST registrations, settles which one to show for the month, and then loads and shows
 * its returns. The order matters, because the request for the returns needs the id of a
 * registration. The choice of registration and table is held by the caller: the tab reads it from
 * choice and reports changes through onChoice. Both queries reload on a pull, and both use the
 * same placeholder while they have no data.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { InfoNote } from '@/components/feedback/InfoNote';
import { TopProgress } from '@/components/feedback/TopProgress';
import { SelectField } from '@/components/fields/SelectField';
import { EmptyState } from '@/components/states/EmptyState';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonDetail } from '@/components/states/Skeleton';
import { StaleBanner } from '@/components/states/StaleBanner';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { fetchGstRegistrations } from '@/features/setup/registrations/gstRegistration';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { fetchGstReturns, registrationsFor, shownRegistration, type GstChoice } from './gstReturns';
import { MonthReturns, type MonthReturnsProps } from './MonthReturns';
import { useReloadOnPull } from '../pullToRefresh';

interface GstTabProps {
  /** "2025-03" */
  month: string;
  /**
   * Changes go out as a full copy with one field replaced, so choosing a table keeps the
   * registration and the other way round.
   */
  choice: GstChoice;
  onChoice: (choice: GstChoice) => void;
  /** Cards stand side by side. */
  two: boolean;
}

/** The month's GST returns of one registration, as figures to check and tables to hand on. */
export function GstTab({ choice, onChoice, ...shown }: GstTabProps) {
  const t = useT();
  const { api } = useAuth();
  const registrations = useScreenData(() => fetchGstRegistrations(api));
  useReloadOnPull(registrations.reload);

  if (!registrations.data) return <NothingLoaded query={registrations} />;
  const offered = registrationsFor(registrations.data, shown.month);
  // The choice itself isn't changed when its registration isn't offered for this month: the first
  // one is shown instead, and the chosen one returns with a month that has it.
  const chosen = shownRegistration(offered, choice.registrationId);
  return (
    <>
      {offered.length > 1 && (
        <SelectField
          label={t('reports.gst.registration')}
          options={offered.map(({ id, gstin, stateName }) => ({
            value: id,
            label: `${gstin} · ${localizeWord('stateName', stateName)}`,
          }))}
          value={chosen?.id}
          onChange={(registrationId) => onChoice({ ...choice, registrationId })}
          testID="gst-registration"
        />
      )}
      <InfoNote compact tone="warning">
        {t('reports.gst.workingNote')}
      </InfoNote>
      {chosen ? (
        <LoadedReturns
          {...shown}
          registrationId={chosen.id}
          section={choice.section}
          onSection={(section) => onChoice({ ...choice, section })}
        />
      ) : (
        <NoRegistration />
      )}
    </>
  );
}

function NothingLoaded({
  query: { error, reload },
}: {
  /**
   * Only these two fields are needed, so a query for any kind of data fits.
   */
  query: Pick<ScreenQuery<unknown>, 'error' | 'reload'>;
}) {
  return error ? (
    <AppCard>
      <ErrorState compact message={error.message} onRetry={reload} />
    </AppCard>
  ) : (
    <SkeletonDetail testID="gst-loading" />
  );
}

/**
 * The data is left out of the props because it is fetched here. The month serves the request
 * alone; MonthReturns takes its month from what was loaded.
 */
interface LoadedReturnsProps extends Omit<MonthReturnsProps, 'data'> {
  registrationId: string;
  month: string;
}

/** When they can't be loaded, another registration can still be chosen. */
function LoadedReturns({ registrationId, month, ...shown }: LoadedReturnsProps) {
  const { api } = useAuth();
  // The list names both values that the request is built from, so a change of either is a new
  // question.
  const returns = useScreenData(() => fetchGstReturns(api, month, registrationId), [month, registrationId]);
  useReloadOnPull(returns.reload);

  // An error beside data that is still there puts a banner above the figures; an error without
  // data takes their place. While switching, the old figures stay, at half strength, under a
  // progress bar.
  const { data, error, loadedAt, reload, switching } = returns;
  if (!data) return <NothingLoaded query={returns} />;
  return (
    <>
      {error && <StaleBanner loadedAt={loadedAt} reload={reload} animateIn />}
      <View testID="gst-returns">
        <TopProgress visible={switching} style={styles.progress} />
        <View style={[styles.returns, switching && styles.switching]}>
          <MonthReturns data={data} {...shown} />
        </View>
      </View>
    </>
  );
}

function NoRegistration() {
  const t = useT();
  const { canOrgWide } = useAuth();
  // Who may manage settings for the whole organisation gets a button to the registrations; others
  // are told to ask, and no label is given for a button.
  const maySetUp = canOrgWide('settings.manage');
  return (
    <AppCard>
      <EmptyState
        compact
        icon="file-document-outline"
        title={t('reports.gst.noRegistrationTitle')}
        body={t(maySetUp ? 'reports.gst.noRegistrationSetup' : 'reports.gst.noRegistrationAsk')}
        actionLabel={maySetUp ? t('reports.gst.openSetup') : undefined}
        onAction={() => openScreen('GstRegistrations')}
      />
    </AppCard>
  );
}

/**
 * The bar is taken out of the layout and sits just above the figures, so they don't jump when it
 * comes and goes.
 */
const styles = StyleSheet.create({
  progress: { position: 'absolute', top: -spacing.sm, left: 0, right: 0 },
  returns: { gap: spacing.lg },
  switching: { opacity: 0.5 },
});
