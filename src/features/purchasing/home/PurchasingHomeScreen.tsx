/*
 * Builds the purchasing home: figures, quick actions, the chart of what falls due, and the rows
 * that lead to the lists. Without a branch a notice takes its place; with one, Hub runs three
 * optional queries for payables, drafts and open orders and hands them down. Figures receives the
 * whole queries because its cards also show loading, whereas the chart and the rows get plain data
 * that is undefined until ready. Pulling the screen down reloads all three queries, and the width
 * decides in which column the chart stands.
 */
import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { ChartCard } from '@/charts/ChartCard';
import { ChartLegend } from '@/charts/ChartLegend';
import { StackedBar } from '@/charts/StackedBar';
import { KpiCard } from '@/components/cards/KpiCard';
import { Text } from '@/components/display/Text';
import { Columns } from '@/components/layout/Columns';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useResponsive } from '@/components/layout/useResponsive';
import { Stagger } from '@/components/motion/Stagger';
import { BranchChip } from '@/components/session/BranchChip';
import { NoBranchScreen } from '@/components/session/NoBranchScreen';
import { useOptionalQuery, type OptionalQuery } from '@/data/useOptionalQuery';
import { formatDayLabel, todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { Browse } from './Browse';
import { QuickActions } from './QuickActions';
import { ageingOf, type Ageing } from '../../ledger/ageing';
import { countOpenOrders } from '../orders/purchaseOrder';
import { ageingSegments, ageingSummary } from '../payables/ageingTexts';
import { fetchPayables } from '../payables/payable';
import { countDrafts } from '../receipts/goodsReceipt';

type HomeProps = Pick<ScreenProps<'Purchasing'>, 'navigation'>;

/** After this long a return to the screen loads its figures again. */
const STALE_MS = 15_000;

/** The start of everything about buying: what is owed to suppliers, and what waits to be posted. */
export function PurchasingHomeScreen({ navigation }: HomeProps) {
  // The branch is checked out here, before Hub is mounted, so that no query starts without one.
  const { branch } = useAuth();
  return branch ? <Hub navigation={navigation} /> : <NoBranch />;
}

/**
 * Owns the queries and the refresh state; the components below it only display what they are
 * given.
 */
function Hub({ navigation }: HomeProps) {
  const { api, branch, can } = useAuth();
  const { colors } = useAppTheme();
  const { sizeClass } = useResponsive();
  const today = todayIst(useNow());
  // Kept apart from the status of the queries, so the pull indicator shows for a refresh by the
  // user and not for the first load.
  const [isRefreshing, setIsRefreshing] = useState(false);
  const isWide = sizeClass === 'expanded';
  // Hub is mounted only with a branch; the fallback is there for the type.
  const branchId = branch?.branchId ?? '';
  // Shared by all three queries: a user without this right sends no request, and the figures
  // remain unknown.
  const options = { enabled: can('purchases.view'), staleMs: STALE_MS };

  // Takes no branch, unlike the two below: debts are added up for the whole business, as the label
  // of their cards says. The ageing is worked out once here and serves both the cards and the
  // chart.
  const payables = useOptionalQuery(async () => ageingOf(await fetchPayables(api)), [], options);
  const drafts = useOptionalQuery(() => countDrafts(api, branchId), [], options);
  // Asks for orders only if their screen exists, because their card is hidden without it and the
  // request would be wasted. The spread has to come first, or it would overwrite the narrower
  // condition.
  const orders = useOptionalQuery(() => countOpenOrders(api, branchId), [], {
    ...options,
    enabled: options.enabled && hasScreen('Orders'),
  });

  const refresh = async () => {
    setIsRefreshing(true);
    // The three run side by side, and the indicator goes away only after all of them have
    // finished, not after the first.
    await Promise.all([payables.reload(), drafts.reload(), orders.reload()]);
    setIsRefreshing(false);
  };

  // Undefined unless ready, which the rows below treat as no drafts, so they show no chip for a
  // count that isn't known.
  const draftCount = drafts.status === 'ready' ? drafts.data : undefined;
  const totals = payables.status === 'ready' ? payables.data : undefined;
  // Drawn only when something is owed: a bar of nothing but zeros would say nothing. With unknown
  // totals this is undefined and with 0 owed it is false, and React renders neither.
  const fallsDue = totals && totals.owed > 0 && (
    <FallsDue
      totals={totals}
      onOpen={hasScreen('Payables') ? () => navigation.navigate('Payables') : undefined}
    />
  );
  // The chart is placed twice under opposite conditions, so it appears once at most: below the
  // figures on an expanded screen, otherwise between the quick actions and the lists, where the
  // actions stay nearer to the top.
  return (
    <ScreenContainer
      testID="purchasing-screen"
      maxWidth={isWide ? 'content' : 'form'}
      refreshing={isRefreshing}
      onRefresh={() => void refresh()}
    >
      <View style={styles.top}>
        <Text variant="titleMedium" style={{ color: colors.onSurfaceVariant }}>
          {formatDayLabel(today)}
        </Text>
        <BranchChip testID="purchasing-branch" />
      </View>
      <Columns
        two={isWide}
        shares={[3, 2]}
        left={
          <Stagger>
            <Figures payables={payables} drafts={drafts} orders={orders} navigation={navigation} />
            {isWide && fallsDue}
          </Stagger>
        }
        right={
          <>
            <QuickActions navigation={navigation} />
            {!isWide && fallsDue}
            <Browse drafts={draftCount} navigation={navigation} />
          </>
        }
      />
    </ScreenContainer>
  );
}

/** When what is owed falls due. */
function FallsDue({ totals, onOpen }: { totals: Ageing; onOpen?: () => void }) {
  const t = useT();
  // The same segments feed the bar and its legend, so colours and amounts can't drift apart.
  const segments = ageingSegments(t, totals);
  // Says in words what the bar shows; both the card and the bar carry it for screen readers.
  const summary = ageingSummary(t, totals);
  return (
    <ChartCard
      title={t('purchasing.home.fallsDue')}
      subtitle={t('purchasing.home.allBranches')}
      height={120}
      headerAction={
        onOpen && { label: t('purchasing.home.seeAll'), onPress: onOpen, testID: 'purchasing-ageing-open' }
      }
      accessibilitySummary={summary}
      legend={<ChartLegend items={segments} format="inr" />}
      testID="purchasing-ageing"
    >
      <StackedBar segments={segments} valueType="inr" accessibilityLabel={summary} />
    </ChartCard>
  );
}

/**
 * Stands in for the whole hub and bears the same test ID as its container, so the screen is found
 * under one name in either state.
 */
function NoBranch() {
  const t = useT();
  return (
    <NoBranchScreen
      title={t('purchasing.home.noBranchTitle')}
      body={t('purchasing.home.noBranchBody')}
      noAccess={t('purchasing.home.noBranchAccess')}
      actionLabel={t('purchasing.home.chooseBranch')}
      testID="purchasing-screen"
      actionTestID="purchasing-empty-action"
    />
  );
}

/**
 * Amounts of a lakh or more lose their decimals: 250000.75 is formatted here with none, while
 * 8200.50 goes to the card as it is and is formatted there.
 */
const LAKH = 100_000;

/**
 * These are whole queries rather than bare values, because a card must tell loading from a figure
 * that is missing.
 */
interface FiguresProps {
  payables: OptionalQuery<Ageing>;
  drafts: OptionalQuery<number>;
  orders: OptionalQuery<{ open: number; mayBeMore: boolean }>;
  navigation: ScreenProps<'Purchasing'>['navigation'];
}

/** What is owed in the whole business, and what waits at the branch. */
function Figures({ payables, drafts, orders, navigation }: FiguresProps) {
  const t = useT();
  const { branch } = useAuth();
  const { sizeClass } = useResponsive();
  // Both payables cards share this handler; it is undefined when the app lacks the screen.
  const openPayables = hasScreen('Payables') ? () => navigation.navigate('Payables') : undefined;
  // While payables aren't ready both amounts are undefined. They pass through rupees as they are,
  // since the comparison with a lakh is made only for a defined amount.
  const { owed, overdue } = settled(payables) ?? {};
  // Stays undefined until ready, so the card doesn't claim 0 drafts too early; its tone turns to
  // warning from 1 on.
  const draftCount = settled(drafts);
  // The open orders come with mayBeMore: when it is true the count covers only the latest orders,
  // and the card says so in its caption.
  const openOrders = settled(orders);
  const isPhone = sizeClass === 'compact';
  /** Cards side by side have no room for the paise of a lakh. */
  const rupees = (amount: number | undefined) =>
    amount !== undefined && amount >= LAKH
      ? ({ format: 'text', value: formatInr(amount, { decimals: 0 }) } as const)
      : ({ format: 'inr', value: amount } as const);

  // The left group spans all branches and the right one is headed by the name of the current
  // branch, so that the two kinds of totals aren't mixed up. Only the orders card depends on a
  // screen being there.
  return (
    <View style={isPhone ? styles.stacked : styles.beside}>
      <Group label={t('purchasing.home.allBranches')}>
        <KpiCard
          label={t('purchasing.home.youOwe')}
          labelLines={2}
          {...rupees(owed)}
          tone="indigo"
          icon="truck-outline"
          loading={payables.status === 'loading'}
          onPress={openPayables}
          testID="purchasing-kpi-owed"
        />
        <KpiCard
          label={t('purchasing.home.overdue')}
          labelLines={2}
          {...rupees(overdue)}
          tone={overdue ? 'error' : 'neutral'}
          icon="alert-circle-outline"
          loading={payables.status === 'loading'}
          onPress={openPayables}
          testID="purchasing-kpi-overdue"
        />
      </Group>
      <Group label={branch?.name ?? ''}>
        <KpiCard
          label={t('purchasing.home.draftsToPost')}
          labelLines={2}
          value={draftCount}
          format="count"
          tone={draftCount ? 'warning' : 'neutral'}
          icon="file-document-edit-outline"
          loading={drafts.status === 'loading'}
          onPress={() => navigation.navigate('Receipts')}
          testID="purchasing-kpi-drafts"
        />
        {hasScreen('Orders') && (
          <KpiCard
            label={t('purchasing.home.openOrders')}
            labelLines={2}
            value={openOrders?.open}
            format="count"
            tone="teal"
            icon="clipboard-text-outline"
            caption={openOrders?.mayBeMore ? t('purchasing.home.latestOrders') : undefined}
            loading={orders.status === 'loading'}
            onPress={() => navigation.navigate('Orders')}
            testID="purchasing-kpi-orders"
          />
        )}
      </Group>
    </View>
  );
}

/** A figure that couldn't be loaded anew isn't shown. */
function settled<T>({ status, data }: OptionalQuery<T>): T | undefined {
  // A query can keep data while its status is no longer ready; the status decides, so such data
  // doesn't reach a card.
  return status === 'ready' ? data : undefined;
}

/**
 * A labelled pair of cards. The label is a heading, so a screen reader can jump from one group to
 * the next.
 */
function Group({ label, children }: { label: string; children: ReactNode }) {
  const { colors } = useAppTheme();
  return (
    <View style={styles.group}>
      <Text role="heading" variant="labelLarge" style={{ color: colors.onSurfaceVariant }}>
        {label}
      </Text>
      <ResponsiveGrid minItemWidth={140} maxColumns={2}>
        {children}
      </ResponsiveGrid>
    </View>
  );
}

/**
 * Both groups may grow and shrink alike, which lets them divide the row between them when they
 * stand side by side.
 */
const styles = StyleSheet.create({
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: spacing.md },
  stacked: { gap: spacing.lg },
  beside: { flexDirection: 'row', gap: spacing.lg },
  group: { flexGrow: 1, flexShrink: 1, gap: spacing.sm },
});
