/*
 * Loads a summary of the branch's customers and, once that has arrived, a short list of those with
 * a high churn risk. InsightGuard stands outside the component that loads, so without the right no
 * request starts. The summary decides what the page looks like: a refusal because insights are off
 * replaces it, and a status other than "Ready" puts a note in place of the chart and the segment
 * tiles. Pressing a segment, a risk or the link to all opens the list screen with a matching
 * filter.
 */
import { StyleSheet, View } from 'react-native';

import { BarChart } from '@/charts/BarChart';
import { ChartCard } from '@/charts/ChartCard';
import { KpiCard } from '@/components/cards/KpiCard';
import { labelLinesOf } from '@/components/cards/kpiFigure';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListGroup } from '@/components/lists/ListGroup';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonBlock, SkeletonGroup } from '@/components/states/Skeleton';
import { useOptionalQuery, type OptionalQuery } from '@/data/useOptionalQuery';
import { useScreenData } from '@/data/useScreenData';
import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import { metaLine, plural } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  CHURN_RISKS,
  fetchInsights,
  fetchMostAtRisk,
  isSegment,
  isSwitchedOff,
  SEGMENTS,
  type CustomerFilter,
  type CustomerInsightPage,
  type CustomerInsightsSummary,
} from './customerInsight';
import { CustomerInsightRow } from './CustomerInsightRow';
import { insufficientCustomersText, segmentBars, segmentLabel } from './customerInsightTexts';
import { InsightGuard, SwitchedOff } from '../InsightGuard';

type Props = Pick<ScreenProps<'CustomerInsights'>, 'navigation'>;

/**
 * Goes to the guard, the switched-off page and the loaded page alike, so the screen is found by
 * the same identifier in each state.
 */
const TEST_ID = 'customer-insights-screen';
const NARROWEST_TILE = 140;

/** How the customers of the branch buy, and whom it may lose. */
export function CustomerInsightsScreen({ navigation }: Props) {
  return (
    <InsightGuard area="customers" testID={TEST_ID}>
      <Insights navigation={navigation} />
    </InsightGuard>
  );
}

/**
 * Kept apart from the screen so that its hooks, and with them the requests, run only after the
 * guard has let the user in.
 */
function Insights({ navigation }: Props) {
  const { api, branch } = useAuth();
  const { sizeClass } = useResponsive();
  // The guard has already demanded a branch, so the fallback is there for the type.
  const branchId = branch?.branchId ?? '';
  const summary = useScreenData(() => fetchInsights(api, branchId));
  // Waits for the summary's data. If the summary is refused because insights are off, the list
  // isn't requested at all, which would only be refused as well.
  const atRisk = useOptionalQuery(() => fetchMostAtRisk(api, branchId), [], {
    after: summary.data !== undefined,
  });
  // Renews both parts together and settles when both are done, so the list doesn't stay behind the
  // figures above it. If one of the two promises rejects, so does this one.
  const refresh = async () => {
    await Promise.all([atRisk.reload(), summary.refresh()]);
  };
  // Has to stand below the hooks, since React needs the same hooks in each render, and above
  // DataScreen, which would otherwise be handed this refusal like an ordinary loading error.
  if (isSwitchedOff(summary.error)) return <SwitchedOff message={summary.error?.message} testID={TEST_ID} />;

  // `refresh` comes after the spread so that it replaces the summary's own, which would leave the
  // list of customers as it was.
  return (
    <DataScreen
      testID={TEST_ID}
      query={{ ...summary, refresh }}
      skeleton="dashboard"
      refreshable
      maxWidth={sizeClass === 'expanded' ? 'content' : 'form'}
    >
      {(loaded) => (
        <Summary
          data={loaded}
          atRisk={atRisk}
          onOpen={(filter) => navigation.navigate('CustomerSegment', filter)}
        />
      )}
    </DataScreen>
  );
}

interface SummaryProps {
  data: CustomerInsightsSummary;
  /**
   * Passed in whole, not just its data, because the card shows its own loading and error states
   * while the rest of the page is already there.
   */
  atRisk: OptionalQuery<CustomerInsightPage>;
  onOpen: (filter: CustomerFilter) => void;
}

/**
 * Draws the loaded summary from top to bottom. The churn tiles and the list at risk don't depend
 * on "Ready": they are shown even when there are too few customers for segments.
 */
function Summary({ data, atRisk, onOpen }: SummaryProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { sizeClass } = useResponsive();
  const isPhone = sizeClass === 'compact';
  // An upper limit for the segment and churn tiles. The churn grid has four tiles, three risks and
  // one for too few visits, so it can fill two rows of 2 on a phone or one row of 4 elsewhere.
  const columns = isPhone ? 2 : 4;
  const quiet = { color: colors.onSurfaceVariant };
  // Both are optional. Segments fall back to an empty list, whereas `churn` stays undefined, so
  // its tiles receive no value instead of a 0 that nobody counted.
  const { segments = [], churn } = data;
  const isReady = data.status === 'Ready';
  // The chart, its table and its spoken summary are all made from these bars, so they can't
  // disagree. Loyal with 50 customers gives a bar of 50, a table row of 50 customers and the words
  // "Loyal 50" in the summary.
  const bars = segmentBars(segments);
  const customersLabel = t('insights.customers.withPurchases');
  const valueLabel = t('insights.customers.theirPurchases');
  // Worked out from both labels and given to both tiles, so that neither is laid out for its own
  // label alone.
  const labelLines = labelLinesOf([customersLabel, valueLabel]);

  return (
    <>
      <Text variant="bodyMedium" style={quiet}>
        {t('insights.customers.basis', {
          from: formatBusinessDate(data.from),
          to: formatBusinessDate(data.asOf),
          bills: plural(data.walkInInvoices, 'insights.units.bill'),
        })}
      </Text>
      <ResponsiveGrid minItemWidth={NARROWEST_TILE} maxColumns={2}>
        <KpiCard
          label={customersLabel}
          labelLines={labelLines}
          format="count"
          value={data.customers}
          testID="customers-with-purchases"
        />
        <KpiCard
          label={valueLabel}
          labelLines={labelLines}
          value={data.value}
          caption={t('insights.customers.lessRefunds')}
        />
      </ResponsiveGrid>
      {!isReady && <InfoNote>{insufficientCustomersText(data)}</InfoNote>}
      {isReady && (
        <>
          <ChartCard
            title={t('insights.customers.bySegment')}
            subtitle={t('insights.customers.bySegmentSubtitle')}
            accessibilitySummary={t('insights.customers.bySegmentSummary', {
              list: bars.map(({ label, value }) => `${label} ${value}`).join(', '),
            })}
            table={bars.map(({ key, label, value, caption }) => ({
              key,
              label,
              value: plural(value, 'insights.units.customer'),
              caption,
            }))}
            testID="customers-by-segment"
          >
            <BarChart orientation="horizontal" valueType="count" data={bars} />
          </ChartCard>
          <SectionHeader
            title={t('insights.customers.segments')}
            subtitle={t('insights.customers.segmentsSubtitle')}
          />
          <ResponsiveGrid minItemWidth={NARROWEST_TILE} maxColumns={columns}>
            {segments.map(({ segment, customers, value, highChurnRisk }) => (
              <KpiCard
                key={segment}
                label={segmentLabel(segment)}
                format="count"
                value={customers}
                icon={isPhone ? undefined : 'account-group-outline'}
                tone={isSegment(segment) ? SEGMENTS[segment] : 'neutral'}
                caption={metaLine(
                  formatInr(value),
                  highChurnRisk > 0 ? t('insights.customers.highRiskCount', { count: highChurnRisk }) : null,
                )}
                onPress={() => onOpen({ segment })}
                testID={`segment-${segment}`}
              />
            ))}
          </ResponsiveGrid>
        </>
      )}
      <SectionHeader
        title={t('insights.customers.churnTitle')}
        subtitle={t('insights.customers.churnSubtitle')}
      />
      <ResponsiveGrid minItemWidth={NARROWEST_TILE} maxColumns={columns}>
        {RISKS.map(({ churnRisk, count, icon, tone }) => (
          <KpiCard
            key={churnRisk}
            label={CHURN_RISKS[churnRisk].label}
            format="count"
            value={churn?.[count]}
            icon={icon}
            tone={tone}
            onPress={() => onOpen({ churnRisk })}
            testID={`churn-${churnRisk}`}
          />
        ))}
        <KpiCard
          label={t('insights.customers.tooFewVisits')}
          format="count"
          value={churn?.insufficientHistory}
          icon="help-circle-outline"
          caption={t('insights.customers.fewerThan3')}
        />
      </ResponsiveGrid>
      <AtRiskCard query={atRisk} onSeeAll={() => onOpen({ churnRisk: 'High' })} />
      <Text variant="bodySmall" style={quiet}>
        {t('insights.customers.footer', { version: data.modelVersion })}
      </Text>
    </>
  );
}

/**
 * Ties the value that the list is filtered by, such as "High", to the field of `churn` that holds
 * its count, such as `high`. `as const` keeps the literal types, without which neither
 * `churn?.[count]` nor `CHURN_RISKS[churnRisk]` would pass the type check. A new risk needs an
 * entry in CHURN_RISKS and a count in the summary too. Summary reads this at render time, when the
 * module has been evaluated, so it may stand below it.
 */
const RISKS = [
  { churnRisk: 'High', count: 'high', icon: 'account-alert-outline', tone: 'error' },
  { churnRisk: 'Medium', count: 'medium', icon: 'account-clock-outline', tone: 'warning' },
  { churnRisk: 'Low', count: 'low', icon: 'account-check-outline', tone: 'success' },
] as const;

interface AtRiskCardProps {
  query: OptionalQuery<CustomerInsightPage>;
  onSeeAll: () => void;
}

/**
 * Used for the two placeholders that stand for the rows while they load.
 */
const ROW_HEIGHT = 72;

/** The customers whom the branch will probably lose, those with the highest value first. */
function AtRiskCard({ query, onSeeAll }: AtRiskCardProps) {
  const t = useT();
  const { status, data, error, reload } = query;
  // Without a list to show, the card leaves the page entirely; the summary around it remains.
  if (status === 'idle' || status === 'unavailable') return null;

  // The `||` turns both a status other than "ready" and missing data into `{}`, from which the
  // defaults make no rows and a total of 0. That also hides the link to all, since 0 > 0 is false.
  const { items = [], totalCount = 0 } = (status === 'ready' && data) || {};
  return (
    <ListGroup
      title={t('insights.customers.atRiskTitle')}
      subtitle={t('insights.customers.atRiskSubtitle')}
      headerAction={
        totalCount > items.length ? { label: t('insights.customers.seeAll'), onPress: onSeeAll } : undefined
      }
      inset={spacing.lg}
      testID="customers-at-risk"
    >
      {status === 'loading' && (
        <View style={styles.waiting}>
          <SkeletonGroup>
            <SkeletonBlock height={ROW_HEIGHT} />
            <SkeletonBlock height={ROW_HEIGHT} />
          </SkeletonGroup>
        </View>
      )}
      {status === 'error' && (
        <ErrorState
          compact
          title={t('insights.customers.atRiskError')}
          message={error?.message}
          retryVariant="text"
          retryLabel={t('common.actions.retry')}
          onRetry={reload}
        />
      )}
      {status === 'ready' && items.length === 0 && (
        <EmptyState
          compact
          icon="account-check-outline"
          tone="success"
          title={t('insights.customers.noHighRiskTitle')}
          body={t('insights.customers.noHighRiskBody')}
        />
      )}
      {items.map((item) => (
        <CustomerInsightRow key={item.customerId} item={item} />
      ))}
    </ListGroup>
  );
}

/**
 * The placeholders get the same spacing that the group receives as its inset.
 */
const styles = StyleSheet.create({
  waiting: { padding: spacing.lg },
});
