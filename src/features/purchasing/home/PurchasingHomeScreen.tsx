import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ChartCard } from '@/charts/ChartCard';
import { ChartLegend } from '@/charts/ChartLegend';
import { StackedBar } from '@/charts/StackedBar';
import { Text } from '@/components/display/Text';
import { Columns } from '@/components/layout/Columns';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useResponsive } from '@/components/layout/useResponsive';
import { Stagger } from '@/components/motion/Stagger';
import { BranchChip } from '@/components/session/BranchChip';
import { NoBranchScreen } from '@/components/session/NoBranchScreen';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { formatDayLabel, todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { Browse } from './Browse';
import { Figures } from './Figures';
import { QuickActions } from './QuickActions';
import { ageingOf, type Ageing } from '../../ledger/ageing';
import { countOpenOrders } from '../orders/purchaseOrder';
import { ageingSegments, ageingSummary } from '../payables/ageingTexts';
import { fetchPayables } from '../payables/payable';
import { countDrafts } from '../receipts/goodsReceipt';

type HomeProps = Pick<ScreenProps<'Purchasing'>, 'navigation'>;

/** After this long a return to the screen loads its figures again. */
const STALE_MS = 15_000;

/** What is owed to suppliers, what waits to be posted, and the way to everything else about buying. */
export function PurchasingHomeScreen({ navigation }: HomeProps) {
  const { branch } = useAuth();
  return branch ? <Hub navigation={navigation} /> : <NoBranch />;
}

function Hub({ navigation }: HomeProps) {
  const { api, branch, can } = useAuth();
  const { colors } = useAppTheme();
  const { sizeClass } = useResponsive();
  const today = todayIst(useNow());
  const [isRefreshing, setIsRefreshing] = useState(false);
  const isWide = sizeClass === 'expanded';
  const branchId = branch?.branchId ?? '';
  const options = { enabled: can('purchases.view'), staleMs: STALE_MS };

  const payables = useOptionalQuery(async () => ageingOf(await fetchPayables(api)), [], options);
  const drafts = useOptionalQuery(() => countDrafts(api, branchId), [], options);
  const orders = useOptionalQuery(() => countOpenOrders(api, branchId), [], {
    ...options,
    enabled: options.enabled && hasScreen('Orders'),
  });

  const refresh = async () => {
    setIsRefreshing(true);
    await Promise.all([payables.reload(), drafts.reload(), orders.reload()]);
    setIsRefreshing(false);
  };

  const draftCount = drafts.status === 'ready' ? drafts.data : undefined;
  const totals = payables.status === 'ready' ? payables.data : undefined;
  const fallsDue = totals && totals.owed > 0 && (
    <FallsDue
      totals={totals}
      onOpen={hasScreen('Payables') ? () => navigation.navigate('Payables') : undefined}
    />
  );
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
  const segments = ageingSegments(t, totals);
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

const styles = StyleSheet.create({
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: spacing.md },
});
