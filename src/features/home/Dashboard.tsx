/*
 * Loads the branch's summary, keeps it current and lays out the home cards. Dashboard owns the
 * summary query: a new day in India, a live event, a reconnection or a pull makes it load again.
 * Cards takes the loaded summary, fetches the sales trend and top products beside it, and decides
 * from both which cards make sense. The pulls counter links the two, since a pull has to reach the
 * queries inside the cards as well as the summary.
 */
import {
  Suspense,
  useDeferredValue,
  useEffect,
  useRef,
  useState,
  type ReactElement,
  type ReactNode,
} from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { Text } from '@/components/display/Text';
import { Columns } from '@/components/layout/Columns';
import { useResponsive } from '@/components/layout/useResponsive';
import { DataScreen } from '@/components/states/DataScreen';
import { SkeletonCard } from '@/components/states/Skeleton';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useScreenData } from '@/data/useScreenData';
import { openWhatsApp } from '@/devices/sharing/whatsApp';
import { canSeeNarrative } from '@/features/insights/access';
import { NarrativeCard } from '@/features/insights/routes';
import { fetchSalesDays } from '@/features/reports/sales/salesDay';
import { formatTime, todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { useNotificationEffect } from '@/live/useNotificationEffect';
import { useReconnected } from '@/live/useNotifications';
import { useScreenFocused } from '@/navigation/useScreenFocused';
import { useLoadedBadge } from '@/notifications/useBadges';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { AttentionGrid } from './AttentionGrid';
import { BalancesCard } from './BalancesCard';
import { fetchDashboard, type DashboardSummary } from './dashboardSummary';
import { daySummaryText } from './daySummaryText';
import { HeroCard, StatGrid } from './HeroCard';
import { HomeHeader } from './HomeHeader';
import { InsightsEmptyCard } from './InsightsEmptyCard';
import { PaymentMixCard } from './PaymentMixCard';
import { QuickActions } from './QuickActions';
import { isQuietTrend, liveDays } from './salesTrend';
import { SalesTrendCard } from './SalesTrendCard';
import { StockValueCard } from './StockValueCard';
import { TopProductsCard, useTopProducts } from './TopProductsCard';

interface DashboardProps {
  maxWidth: number;
  header: ReactElement;
  banners: ReactElement;
}

/** How the branch is doing today; it follows what happens there. */
export function Dashboard({ maxWidth, header, banners }: DashboardProps) {
  const { api, branch } = useAuth();
  const { sizeClass } = useResponsive();
  // Only its change matters: Cards passes it to the trend, the top products and the narrative.
  // Live reloads leave it alone, so they don't ask for all of those again.
  const [pulls, setPulls] = useState(0);
  const branchId = branch?.branchId ?? '';
  // A phone that lay on the counter overnight doesn't show yesterday's sales as today's.
  const today = todayIst(useNow());
  // The day is a dependency, so passing midnight in India loads the summary anew even if nobody
  // touches the screen.
  const summary = useScreenData(() => fetchDashboard(api, branchId), [today]);
  useLiveReload(summary.reload);

  // Hands the approvals count to the 'Stock' badge together with the time it was loaded; before
  // the first load the count is undefined.
  useLoadedBadge('Stock', summary.data?.pendingApprovals, summary.loadedAt);

  // Returns the promise of the summary alone, so the caller can wait for that but not for the
  // cards' own queries.
  const refresh = () => {
    setPulls((count) => count + 1);
    return summary.refresh();
  };

  // In the query, refresh has to come after the spread, or the summary's own refresh would win and
  // a pull would no longer raise pulls.
  return (
    <DataScreen
      testID="home-screen"
      query={{ ...summary, refresh }}
      skeleton="dashboard"
      refreshable
      fadeIn={false}
      topInset
      maxWidth={maxWidth}
      header={header}
      headerScrolls={sizeClass === 'compact'}
      compactHeader={<HomeHeader isBar maxWidth={maxWidth} />}
      errorAbove={<QuickActions />}
    >
      {(loaded) => (
        <>
          {banners}
          <Cards summary={loaded} loadedAt={summary.loadedAt} pulls={pulls} />
        </>
      )}
    </DataScreen>
  );
}

const APPROVALS = ['adjustment.submitted', 'adjustment.decided'];
/**
 * Contains APPROVALS, so the approvals keep being followed when the screen moves between front and
 * back.
 */
const CHANGES = ['invoice.posted', 'invoice.cancelled', 'stock.changed', ...APPROVALS];

/** One bill sends several events at once. */
const BURST_MS = 100;

/** Follows what happens at the branch. Behind another section only the approvals, which its badge counts. */
function useLiveReload(reload: () => Promise<unknown>): void {
  const isInFront = useScreenFocused();
  // A ref and not state: it must outlast renders so that the next event can cancel the timer, and
  // setting it needs no render.
  const waiting = useRef<ReturnType<typeof setTimeout>>(undefined);

  // Each event restarts the wait, so only the last of a burst reloads. Events at 0, 40 and 90 ms
  // lead to one reload at about 190 ms; a stream with gaps under 100 ms puts it off until it
  // pauses.
  useNotificationEffect(isInFront ? CHANGES : APPROVALS, () => {
    clearTimeout(waiting.current);
    waiting.current = setTimeout(() => void reload(), BURST_MS);
  });
  // Drops a pending reload when the dashboard unmounts.
  useEffect(() => () => clearTimeout(waiting.current), []);
  // Events may have been missed while the connection was down, so this reloads straight away,
  // without the burst delay.
  useReconnected(() => void reload());
}

interface CardsProps {
  summary: DashboardSummary;
  loadedAt: Date | null;
  /** How often the user has pulled to refresh: each time everything is asked for again. */
  pulls: number;
}

/** As many cards as a screen has room for. */
const FIRST_SEEN = 2;

/** The day's figures, card by card. */
function Cards({ summary, loadedAt, pulls }: CardsProps) {
  const t = useT();
  const auth = useAuth();
  const { api, branch } = auth;
  const { colors } = useAppTheme();
  const { sizeClass } = useResponsive();
  const branchId = branch?.branchId ?? '';
  const today = todayIst(useNow());
  // What is in sight is drawn first; all the other cards take three times as long.
  const showsAll = useDeferredValue(true, false);
  const { sales, stock, payables, receivables } = summary;

  // The trend has its own query and its own events. It is optional: the other cards are drawn
  // whether or not it arrives.
  const trend = useOptionalQuery(() => fetchSalesDays(api, branchId, today), [today, pulls], {
    reloadOn: ['invoice.posted', 'invoice.cancelled'],
  });
  // Works on the current summary at each render, so a reloaded summary reaches the chart and the
  // hero without waiting for the trend query.
  const days = trend.data && liveDays(trend.data, today, summary);
  const hasNoBills = sales.invoices === 0;
  // Without bills today the trend decides: if it is unavailable the branch counts as quiet, and if
  // its days are known isQuietTrend judges them. A single bill today makes this false whatever the
  // trend says.
  const isQuiet = hasNoBills && (trend.status === 'unavailable' || (days ? isQuietTrend(days) : false));
  // No bills yet and no answer from the trend: too early to call the branch quiet or to show the
  // sales cards.
  const isWaiting = hasNoBills && (trend.status === 'loading' || trend.status === 'idle');
  // Also true on a day without bills when the trend is known and not quiet, so the cards that need
  // sales can appear before the first bill of the day.
  const hasSold = !isQuiet && !isWaiting;

  // Called on every render, as a hook must be; hasSold is passed in instead of being put around
  // the call.
  const topProducts = useTopProducts(pulls, hasSold);

  const isWide = sizeClass === 'expanded';
  const isPhone = sizeClass === 'compact';
  // The catch turns a failed opening of WhatsApp into undefined, so a press leaves no unhandled
  // rejection behind.
  const sendSummary = () =>
    openWhatsApp(null, daySummaryText(t, summary, branch?.name)).catch(() => undefined);

  const hero = (
    <View key="hero" style={styles.hero}>
      <HeroCard sales={sales} days={days} />
      <AppButton
        variant="tonal"
        icon="whatsapp"
        title={t('home.daySummary.send')}
        onPress={sendSummary}
        testID="home-send-summary"
      />
    </View>
  );
  // The entrance follows the layout: on a wide screen the stats stand beside the hero and enter
  // before the actions, otherwise the actions come directly below the hero and go first.
  const actions = <QuickActions key="actions" enterIndex={isWide ? 2 : 1} />;
  const stats = (
    <StatGrid key="stats" sales={sales} maxColumns={isWide ? 2 : 4} enterIndex={isWide ? 1 : 2} />
  );
  const attention = (
    <AttentionGrid key="attention" summary={summary} maxColumns={isWide || isPhone ? 2 : 4} enterIndex={3} />
  );
  const chart = isQuiet ? (
    <InsightsEmptyCard key="empty" enterIndex={4} />
  ) : (
    <SalesTrendCard key="trend" status={trend.status} days={days} onRetry={trend.reload} enterIndex={4} />
  );
  // The card is suspended until it is ready; its own boundary puts a skeleton in its place only,
  // and the other cards stay visible.
  const narrative = canSeeNarrative(auth) && (
    <Suspense key="narrative" fallback={<SkeletonCard />}>
      <NarrativeCard pulls={pulls} enterIndex={5} testID="home-narrative" />
    </Suspense>
  );
  const mix = hasSold && <PaymentMixCard key="mix" sales={sales} enterIndex={5} />;
  const top = hasSold && <TopProductsCard key="top" top={topProducts} enterIndex={6} />;
  // The summary may lack any of these parts. What is missing leaves a falsy entry in the list, for
  // which React draws nothing.
  const held = [
    stock && <StockValueCard key="stock" stock={stock} enterIndex={7} />,
    (payables || receivables) && (
      <BalancesCard key="balances" payables={payables} receivables={receivables} enterIndex={8} />
    ),
  ];

  // The cut counts entries, falsy ones too, so the first two of each list should be cards that are
  // always there. On a wide screen it applies per column: hero and actions on the left, stats and
  // attention on the right. The cards go in as arrays, which is why each has a key.
  const shown = (...cards: ReactNode[]) => (showsAll ? cards : cards.slice(0, FIRST_SEEN));
  return (
    <>
      {isWide ? (
        <Columns
          two
          shares={[3, 2]}
          left={shown(hero, actions, chart, narrative, top)}
          right={shown(stats, attention, mix, ...held)}
        />
      ) : (
        shown(hero, actions, stats, attention, chart, narrative, mix, top, ...held)
      )}
      {showsAll && (
        <Text variant="bodySmall" style={[styles.footer, { color: colors.onSurfaceVariant }]}>
          {t('home.footer', { time: formatTime(loadedAt) })}
        </Text>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  hero: { gap: spacing.sm },
  footer: { textAlign: 'center' },
});
