/*
 * Puts together the sales page of a branch from two queries of its own and a set of cards that get
 * little more than the branch. The daily sales are loaded once for today, and the chosen period is
 * cut out of them on the device; the best sellers are asked for anew for each range and order.
 * Whether the daily sales are unavailable, failed, still loading or there decides which parts
 * appear. The same cards are then laid out in one column or two.
 */
import { Suspense, useState } from 'react';

import { BarChart } from '@/charts/BarChart';
import { ChartCard } from '@/charts/ChartCard';
import { AppCard } from '@/components/cards/AppCard';
import { KpiCard } from '@/components/cards/KpiCard';
import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { Text } from '@/components/display/Text';
import { Columns } from '@/components/layout/Columns';
import { KpiGrid } from '@/components/layout/KpiGrid';
import { useResponsive } from '@/components/layout/useResponsive';
import { FilterChips } from '@/components/lists/FilterChips';
import { EmptyState } from '@/components/states/EmptyState';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonCard } from '@/components/states/Skeleton';
import { StaleBanner } from '@/components/states/StaleBanner';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { canForecast, canSeeNarrative } from '@/features/insights/access';
import { NarrativeCard } from '@/features/insights/routes';
import { todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';

import { fetchSalesDays } from './salesDay';
import {
  USUAL_SALES_PERIOD,
  periodRange,
  SALES_PERIODS,
  salesSummary,
  salesView,
  type SalesReportView,
} from './salesReport';
import { fetchTopProducts, USUAL_SORT, TOP_LIMIT } from './topProduct';
import { TopProductsCard } from './TopProductsCard';
import { AccountsCard } from '../accounts/AccountsCard';
import { DoctorSalesCard } from '../doctors/DoctorSalesCard';
import { ControlledRegisterCard } from '../drugRegisters/ControlledRegisterCard';
import { ItemsSoldCard } from '../ItemsSoldCard';
import { useReloadOnPull } from '../pullToRefresh';
import { RemindersCard } from '../reminders/RemindersCard';
import { SlowStockCard } from '../slowStock/SlowStockCard';

interface SalesTabProps {
  branchId: string;
  /** Cards stand side by side. */
  two: boolean;
}

/** The branch's sales, and the reports that are made when somebody asks for them. */
export function SalesTab({ branchId, two }: SalesTabProps) {
  const t = useT();
  const auth = useAuth();
  const { api } = auth;
  const today = todayIst(useNow());
  const [period, setPeriod] = useState(USUAL_SALES_PERIOD);
  const [sort, setSort] = useState(USUAL_SORT);
  const { from, to } = periodRange(t, period, today);

  // The period isn't an input because the request doesn't depend on it: another chip only makes
  // `salesView` work on the days already here. A posted or cancelled invoice changes the figures,
  // so those events load them again.
  const summary = useOptionalQuery(() => fetchSalesDays(api, branchId, today), [today], {
    reloadOn: ['invoice.posted', 'invoice.cancelled'],
  });
  // The answer carries the order, period and day it was asked with, so that `TopProductsCard` can
  // label the rows by what they are and not by what has been chosen since. The query waits on
  // `enabled`, as its card isn't drawn when the summary is unavailable.
  const top = useOptionalQuery(
    async () => {
      const rows = await fetchTopProducts(api, { branchId, from, to, sortBy: sort, limit: TOP_LIMIT });
      return { rows, sort, period, today };
    },
    [from, to, sort],
    { enabled: summary.status !== 'unavailable' },
  );
  // Goes up by one at each pull and is handed to `NarrativeCard`, which is not among the reloads
  // awaited below.
  const [pulls, setPulls] = useState(0);
  // The joined promise keeps the page's `refreshing` on until both queries have finished.
  useReloadOnPull(() => {
    setPulls((count) => count + 1);
    return Promise.all([summary.reload(), top.reload()]);
  });

  // Without the right to forecasts this is `false`, which React draws as nothing, so it can stand
  // in both layouts below unchecked.
  const forecasts = canForecast(auth) && (
    <QuickActionTile
      layout="row"
      icon="chart-timeline-variant"
      label={t('reports.sales.forecasts')}
      description={t('reports.sales.forecastsDescription')}
      onPress={() => openScreen('Forecasts')}
      testID="sales-forecasts"
    />
  );
  const narrative = canSeeNarrative(auth) && (
    <Suspense fallback={<SkeletonCard />}>
      <NarrativeCard pulls={pulls} testID="reports-narrative" />
    </Suspense>
  );
  // Leaves early, so every hook of this component has to stand above this line; one placed below
  // would break the fixed order of hooks that React needs.
  if (summary.status === 'unavailable') {
    return (
      <>
        {forecasts}
        <AppCard>
          <EmptyState
            compact
            icon="chart-bar"
            tone="neutral"
            title={t('reports.sales.unavailableTitle')}
            body={t('reports.sales.unavailableBody')}
          />
        </AppCard>
        {narrative}
      </>
    );
  }

  // The drawer is counted every evening, and a phone would have it three screens further down.
  const accounts = auth.can('reports.financial') && <AccountsCard branchId={branchId} />;
  const { data: days, error, loadedAt, reload } = summary;
  // Stays undefined until the days have come, which the figures and the chart below take as
  // loading.
  const view = days && salesView(t, days, period, today);
  // False only when loading failed and there is nothing to show. While the first answer is awaited
  // there is no error, so the cards appear in their loading state; when a later reload fails, the
  // old figures stay, with the `StaleBanner` above them.
  const hasFigures = view !== undefined || !error;
  // Its query and order are held by this component, so they outlast the card's move to the other
  // column when `two` changes.
  const topProducts = hasFigures && <TopProductsCard query={top} sort={sort} onSort={setSort} />;
  // In one column the key figures and accounts come before `Columns`, and the best sellers follow
  // the trend. In two, the best sellers head the right column and the accounts stand below the
  // items sold. Each of these needs a condition in both places, with opposite signs of `two`, or
  // it would show twice or not at all.
  return (
    <>
      {forecasts}
      <FilterChips
        options={SALES_PERIODS.map((value) => ({ value, label: t(`reports.sales.periods.${value}`) }))}
        value={period}
        onChange={setPeriod}
        accessibilityLabel={t('reports.sales.period')}
        testID="sales-period"
      />
      {!hasFigures && (
        <AppCard>
          <ErrorState
            compact
            title={t('reports.sales.error')}
            message={error?.message}
            retryLabel={t('common.actions.retry')}
            onRetry={reload}
          />
        </AppCard>
      )}
      {view && error && <StaleBanner loadedAt={loadedAt} reload={reload} animateIn />}
      {hasFigures && !two && <KeyFigures view={view} />}
      {!two && accounts}
      <Columns
        two={two}
        left={
          <>
            {hasFigures && two && <KeyFigures view={view} />}
            {hasFigures && <SalesTrend view={view} />}
            {!two && topProducts}
            <ItemsSoldCard branchId={branchId} />
            {two && accounts}
            <DoctorSalesCard branchId={branchId} />
          </>
        }
        right={
          <>
            {two && topProducts}
            <SlowStockCard branchId={branchId} />
            <RemindersCard />
            <ControlledRegisterCard branchId={branchId} />
          </>
        }
      />
      {narrative}
    </>
  );
}

/**
 * Four figures of the chosen period. A missing `view` can only mean loading here, since the caller
 * leaves the grid out after a failure without figures.
 */
function KeyFigures({ view }: { view: SalesReportView | undefined }) {
  const t = useT();
  const loading = !view;
  const scope = view?.range.scope;
  return (
    <KpiGrid>
      <KpiCard
        loading={loading}
        icon="cash"
        label={t('reports.sales.netSales')}
        value={view?.netSales}
        caption={view?.range.partial ? t('reports.sales.includesToday') : scope}
        testID="sales-net"
      />
      <KpiCard
        loading={loading}
        icon="receipt-text-outline"
        label={t('reports.sales.billsPosted')}
        value={view?.invoices}
        format="count"
        caption={scope}
        testID="sales-bills"
      />
      <KpiCard
        loading={loading}
        icon="cash-refund"
        label={t('reports.sales.refunds')}
        value={view?.refunds}
        caption={t('reports.sales.onReturns')}
        testID="sales-refunds"
      />
      <KpiCard
        loading={loading}
        icon="calculator-variant-outline"
        label={t('reports.sales.average')}
        value={view?.average}
        caption={t('reports.sales.averageCaption')}
        testID="sales-average"
      />
    </KpiGrid>
  );
}

function SalesTrend({ view }: { view: SalesReportView | undefined }) {
  const t = useT();
  const { sizeClass } = useResponsive();
  // Given to the card and to the chart inside it, so that both keep the same height.
  const height = sizeClass === 'compact' ? 176 : 200;
  // Compared with `true` so that a missing view counts as daily.
  const isWeekly = view?.weekly === true;
  const best = view?.best;
  const scope = view?.range.scope ?? '';
  // For a period with sales in just one bar: a trend needs two, and the text speaks of weeks or
  // days as the bars do.
  const lone = isWeekly
    ? { title: t('reports.sales.onlyOneWeek'), body: t('reports.sales.trendNeedsWeeks') }
    : { title: t('reports.sales.onlyOneDay'), body: t('reports.sales.trendNeedsDays') };
  const none = { title: t('reports.sales.noSalesTitle'), body: t('reports.sales.noSalesBody') };
  // `nonZero` picks the state: 0 gives the empty card with `none`, 1 the empty card with `lone`,
  // and 2 or more the chart. The line on the best day or week depends on `best` alone.
  return (
    <ChartCard
      title={t('reports.sales.netSales')}
      subtitle={view && t(isWeekly ? 'reports.sales.perWeek' : 'reports.sales.perDay', { scope })}
      status={!view ? 'loading' : view.nonZero >= 2 ? 'ready' : 'empty'}
      empty={{ icon: 'chart-bar', ...(view?.nonZero === 1 ? lone : none) }}
      height={height}
      summary={
        best && (
          <Text variant="bodyMedium">
            {t(isWeekly ? 'reports.sales.bestWeek' : 'reports.sales.bestDay', {
              title: best.title,
              amount: formatInr(best.value),
            })}
          </Text>
        )
      }
      accessibilitySummary={view && salesSummary(t, view)}
      table={view?.table}
      testID="sales-trend"
    >
      {view && <BarChart data={view.bars} valueType="inr" height={height} />}
    </ChartCard>
  );
}
