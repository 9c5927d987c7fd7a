/*
 * Shows the loaded GST returns of one month: key figures on top, then the mix of sales, the issued
 * documents, the export and the tax summary. MonthReturns turns the two raw reports into totals
 * once, with gstFigures, and hands the same totals to the cards, so these can't differ. A month in
 * which nothing happened gets a single message instead. The chosen table belongs to the caller,
 * while the export keeps its own progress and error through useReportFile.
 */
import { StyleSheet } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { ChartCard } from '@/charts/ChartCard';
import { ChartLegend } from '@/charts/ChartLegend';
import { DonutChart } from '@/charts/DonutChart';
import { assignSeries } from '@/charts/shares/series';
import { spokenShare } from '@/charts/shares/shareText';
import { StackedBar } from '@/charts/StackedBar';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { KpiCard } from '@/components/cards/KpiCard';
import { labelLinesOf } from '@/components/cards/kpiFigure';
import { FormError } from '@/components/feedback/FormError';
import { SelectField } from '@/components/fields/SelectField';
import { Columns } from '@/components/layout/Columns';
import { KpiGrid } from '@/components/layout/KpiGrid';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { EmptyState } from '@/components/states/EmptyState';
import { formatInr, sumOfRupees } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  gstFigures,
  SECTIONS,
  type GstReturns,
  type GstSection,
  type IssuedDocuments,
  type GstFigures,
} from './gstReturns';
import { SummaryCard } from './SummaryCard';
import { useReportFile } from '../onDemand/useReportFile';
import { monthLabel } from '../periods/periodTexts';

/**
 * The section comes from the caller and changes through onSection, so the choice outlasts this
 * component, for instance when an empty month takes the export card away.
 */
export interface MonthReturnsProps {
  data: GstReturns;
  section: GstSection;
  onSection: (section: GstSection) => void;
  two: boolean;
}

/**
 * The figures and tables of a month's GST returns. All headings name the month that was loaded, which may not
 * be the one that is chosen by now.
 */
export function MonthReturns({ data, section, onSection, two }: MonthReturnsProps) {
  const t = useT();
  // Registration and month come from the data and not from the user's choice, so the shared file
  // belongs to the figures on the screen, also while another month is still loading.
  const { gstr1, gstr3b, registrationId, month } = data;
  const figures = gstFigures(gstr1, gstr3b);
  const label = monthLabel(month);
  // This ends the render before the export card too, so an empty month has nothing to share. A
  // month with only cancelled bills isn't empty, as its documents count as rows.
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
  // The keys are also names of totals in the figures. With as const they keep their exact types,
  // so figures[key] is checked, and a key without a total doesn't compile.
  const keyFigures = [
    { key: 'b2b', label: t('reports.gst.b2bTaxable', { count: figures.invoices }) },
    { key: 'b2cs', label: t('reports.gst.b2cSmallTaxable') },
    { key: 'b2cl', label: t('reports.gst.b2cLargeTaxable') },
    { key: 'creditNotes', label: t('reports.gst.creditNotesTaxable') },
  ] as const;
  // The labels are measured together and the one result goes to each card, so a card with a short
  // label gets the same setting as one with a long label.
  const labelLines = labelLinesOf(keyFigures.map((figure) => figure.label));
  return (
    <>
      <SectionHeader
        title={t('reports.gst.gstr1Title', { gstin: gstr1.gstin })}
        subtitle={t('reports.gst.gstr1Subtitle', { month: label })}
      />
      <KpiGrid>
        {keyFigures.map(({ key, label: name }) => (
          <KpiCard
            key={key}
            labelLines={labelLines}
            label={name}
            value={figures[key]}
            testID={`gst-${key}`}
          />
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

/**
 * Lists the series of documents, or one row that says there are none. The range shows only when
 * both its first and last number are known. Nature and first number make up the key of a row, so
 * two series of the same nature need different first numbers.
 */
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

/**
 * Takes over section and onSection from the parent's props, and adds the registration and month
 * that the parent reads from its data.
 */
interface ExportCardProps extends Omit<MonthReturnsProps, 'data' | 'two'> {
  registrationId: string;
  month: string;
}

function ExportCard({ registrationId, month, section, onSection }: ExportCardProps) {
  const t = useT();
  const { sizeClass } = useResponsive();
  // On a phone the button fills the width of the card; on wider screens it keeps its own width and
  // moves to the end of the row.
  const isPhone = sizeClass === 'compact';
  // The path is both what useReportFile is called with and what gets shared, so the two can't
  // drift apart. It changes with the table: section b2b ends in "section=b2b", and choosing hsn
  // makes it "section=hsn".
  const path = `/api/v1/reports/gst/gstr1.csv?registrationId=${registrationId}&month=${month}&section=${section}`;
  const { share, sharing, error } = useReportFile(path);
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

interface CompositionCardProps {
  figures: GstFigures;
  monthLabel: string;
}

/** To whom the month's taxable sales went, and how much of them came back. */
function CompositionCard({ figures, monthLabel }: CompositionCardProps) {
  const t = useT();
  const { chart } = useAppTheme().app;
  // These three are sums before credit notes are taken off; the net value is worked out only for
  // the middle of the donut.
  const { b2b, b2cs, b2cl } = figures;
  // Taking the size first makes the sign of the incoming sum irrelevant: 10,000 and -10,000 are
  // both drawn as 10,000, and both lower the total by 10,000.
  const returned = Math.abs(figures.creditNotes);
  const segments = assignSeries([
    { key: 'b2b', label: t('reports.gst.mix.b2b'), value: b2b, series: 'chart1' },
    { key: 'b2cs', label: t('reports.gst.mix.b2cSmall'), value: b2cs, series: 'chart2' },
    { key: 'b2cl', label: t('reports.gst.mix.b2cLarge'), value: b2cl, series: 'chart3' },
    { key: 'cdn', label: t('reports.gst.mix.creditNotes'), value: returned, series: 'chart4' },
  ]);
  // This is the whole that the shares refer to, not the net value. With sales of 50,000, 30,000
  // and 10,000 and returns of 10,000 it is 1,00,000, so the returns have a share of 0.1, while the
  // donut's middle shows 80,000.
  const all = segments.reduce((sum, { value }) => sum + value, 0);
  // Puts the chart into words, with label, amount and share for each segment. Without segments
  // nothing is divided, so a sum of 0 does no harm there.
  const parts = segments.map(({ label, value }) =>
    t('reports.gst.mix.spokenPart', { label, amount: formatInr(value), share: spokenShare(value / all) }),
  );
  return (
    <ChartCard
      title={t('reports.gst.mix.title')}
      subtitle={t('reports.gst.mix.subtitle', { month: monthLabel })}
      status={segments.length > 0 ? 'ready' : 'empty'}
      empty={{
        icon: 'chart-donut',
        title: t('reports.gst.mix.emptyTitle'),
        body: t('reports.gst.mix.emptyBody'),
      }}
      accessibilitySummary={t('reports.gst.mix.spoken', { month: monthLabel, parts: parts.join('; ') })}
      legend={<ChartLegend items={segments} format="inr" />}
      testID="gst-mix"
    >
      {({ cardWidth }) =>
        cardWidth >= chart.donutMinWidth ? (
          <DonutChart
            segments={segments}
            valueType="inr"
            centerLabel={t('reports.gst.mix.center')}
            centerValue={formatInr(sumOfRupees([b2b, b2cs, b2cl, -returned]))}
          />
        ) : (
          <StackedBar segments={segments} valueType="inr" />
        )
      }
    </ChartCard>
  );
}

/**
 * Used only beside fullWidth={false}; on a phone the style is left out.
 */
const styles = StyleSheet.create({ shareButton: { alignSelf: 'flex-end' } });
