import { StyleSheet, View } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { KpiCard } from '@/components/cards/KpiCard';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { TopProgress } from '@/components/feedback/TopProgress';
import { SelectField } from '@/components/fields/SelectField';
import { Columns } from '@/components/layout/Columns';
import { KpiGrid } from '@/components/layout/KpiGrid';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { EmptyState } from '@/components/states/EmptyState';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonDetail } from '@/components/states/SkeletonDetail';
import { StaleBanner } from '@/components/states/StaleBanner';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { fetchGstRegistrations } from '@/features/setup/registrations/gstRegistration';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { CompositionCard } from './CompositionCard';
import {
  fetchGstReturns,
  gstFigures,
  SECTIONS,
  type GstReturns,
  type GstSection,
  type IssuedDocuments,
} from './gstReturns';
import { SummaryCard } from './SummaryCard';
import { useReportFile } from '../onDemand/useReportFile';
import { monthLabel } from '../periods/periodTexts';
import { useReloadOnPull } from '../pullToRefresh';

/** What stays chosen while the reports are open. */
export interface GstChoice {
  /** Undefined for the first active registration. */
  registrationId?: string;
  section: GstSection;
}

interface GstTabProps {
  /** "2025-03" */
  month: string;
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
  const active = registrations.data.filter(({ isActive }) => isActive);
  const chosen = active.find(({ id }) => id === choice.registrationId) ?? active[0];
  return (
    <>
      {active.length > 1 && (
        <SelectField
          label={t('reports.gst.registration')}
          options={active.map(({ id, gstin, stateName }) => ({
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

interface LoadedReturnsProps extends Omit<ReturnsProps, 'data'> {
  registrationId: string;
  month: string;
}

/** When they can't be loaded, another registration can still be chosen. */
function LoadedReturns({ registrationId, month, ...shown }: LoadedReturnsProps) {
  const { api } = useAuth();
  const returns = useScreenData(() => fetchGstReturns(api, month, registrationId), [month, registrationId]);
  useReloadOnPull(returns.reload);

  const { data, error, loadedAt, reload, switching } = returns;
  if (!data) return <NothingLoaded query={returns} />;
  return (
    <>
      {error && <StaleBanner loadedAt={loadedAt} reload={reload} animateIn />}
      <View testID="gst-returns">
        <TopProgress visible={switching} style={styles.progress} />
        <View style={[styles.returns, switching && styles.switching]}>
          <Returns data={data} {...shown} />
        </View>
      </View>
    </>
  );
}

interface ReturnsProps {
  data: GstReturns;
  section: GstSection;
  onSection: (section: GstSection) => void;
  two: boolean;
}

/** All headings name the month that was loaded, which may not be the one that is chosen by now. */
function Returns({ data, section, onSection, two }: ReturnsProps) {
  const t = useT();
  const { gstr1, gstr3b, registrationId, month } = data;
  const figures = gstFigures(gstr1, gstr3b);
  const label = monthLabel(month);
  if (figures.empty) {
    return (
      <AppCard>
        <EmptyState
          compact
          icon="calendar-blank-outline"
          title={t('reports.gst.noActivityTitle', { month: label })}
          body={t('reports.gst.noActivityBody')}
        />
      </AppCard>
    );
  }
  const keyFigures = [
    { key: 'b2b', label: t('reports.gst.b2bTaxable', { count: figures.invoices }) },
    { key: 'b2cs', label: t('reports.gst.b2cSmallTaxable') },
    { key: 'b2cl', label: t('reports.gst.b2cLargeTaxable') },
    { key: 'creditNotes', label: t('reports.gst.creditNotesTaxable') },
  ] as const;
  return (
    <>
      <SectionHeader
        title={t('reports.gst.gstr1Title', { gstin: gstr1.gstin })}
        subtitle={t('reports.gst.gstr1Subtitle', { month: label })}
      />
      <KpiGrid>
        {keyFigures.map(({ key, label: name }) => (
          <KpiCard key={key} labelLines={2} label={name} value={figures[key]} testID={`gst-${key}`} />
        ))}
      </KpiGrid>
      <Columns
        two={two}
        left={
          <>
            <CompositionCard figures={figures} monthLabel={label} />
            <Documents documents={gstr1.documents ?? []} monthLabel={label} />
          </>
        }
        right={
          <>
            <ExportCard
              registrationId={registrationId}
              month={month}
              section={section}
              onSection={onSection}
            />
            <SummaryCard gstr3b={gstr3b} figures={figures} monthLabel={label} />
          </>
        }
      />
    </>
  );
}

function NoRegistration() {
  const t = useT();
  const { canOrgWide } = useAuth();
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

function Documents({ documents, monthLabel }: { documents: IssuedDocuments[]; monthLabel: string }) {
  const t = useT();
  return (
    <ListGroup title={t('reports.gst.documentsTitle')} subtitle={monthLabel} testID="gst-documents">
      {documents.length === 0 && <ListRow title={t('reports.gst.noDocuments')} />}
      {documents.map(({ nature, from, to, total, cancelled }) => (
        <ListRow
          key={`${nature} ${from}`}
          title={t('reports.gst.documentRow', { nature, total, cancelled })}
          description={from && to ? t('reports.gst.documentRange', { from, to }) : undefined}
        />
      ))}
    </ListGroup>
  );
}

interface ExportCardProps extends Omit<ReturnsProps, 'data' | 'two'> {
  registrationId: string;
  month: string;
}

function ExportCard({ registrationId, month, section, onSection }: ExportCardProps) {
  const t = useT();
  const { sizeClass } = useResponsive();
  const isPhone = sizeClass === 'compact';
  const { share, sharing, error } = useReportFile();
  const path = `/api/v1/reports/gst/gstr1.csv?registrationId=${registrationId}&month=${month}&section=${section}`;
  return (
    <AppCard
      icon="file-delimited-outline"
      title={t('reports.gst.exportTitle')}
      subtitle={t('reports.gst.exportSubtitle')}
      testID="gst-export"
    >
      <SelectField
        label={t('reports.gst.table')}
        options={SECTIONS.map((value) => ({ value, label: t(`reports.gst.sections.${value}`) }))}
        value={section}
        onChange={onSection}
        testID="gst-section"
      />
      <AppButton
        variant="tonal"
        icon="share-variant-outline"
        title={t('reports.gst.shareCsv')}
        loading={sharing}
        fullWidth={isPhone}
        onPress={() => share(path, `GSTR-1 ${section} ${month}`)}
        style={!isPhone && styles.shareButton}
        testID="gst-share"
      />
      <FormError message={formMessage(error)} />
    </AppCard>
  );
}

const styles = StyleSheet.create({
  progress: { position: 'absolute', top: -spacing.sm, left: 0, right: 0 },
  returns: { gap: spacing.lg },
  switching: { opacity: 0.5 },
  shareButton: { alignSelf: 'flex-end' },
});
