import { Suspense, useEffect, useRef, useState, type ComponentType, type ReactElement } from 'react';

import { DrawnNext } from '@/components/layout/DrawnNext';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useResponsive } from '@/components/layout/useResponsive';
import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useNotificationEffect } from '@/live/useNotificationEffect';
import { useReconnected } from '@/live/useReconnected';
import { laterScreens } from '@/navigation/laterScreens';
import { useScreenFocused } from '@/navigation/useScreenFocused';
import { useBadges } from '@/notifications/useBadges';
import { useAuth } from '@/session/useAuth';
import { layout } from '@/theme/tokens';

import { Dashboard } from './dashboard/Dashboard';
import { fetchDashboard } from './dashboard/dashboardSummary';
import { QuickActions } from './dashboard/QuickActions';
import { HomeHeader } from './HomeHeader';
import { NoBranch, Welcome } from './Welcome';

const laterBanner = laterScreens(() => import('./laterBanners'), { canWait: true });
const SetupBanner = laterBanner('SetupBanner') as ComponentType;
const RemindersWonBackBanner = laterBanner('RemindersWonBackBanner') as ComponentType;

const APPROVALS = ['adjustment.submitted', 'adjustment.decided'];
const CHANGES = ['invoice.posted', 'invoice.cancelled', 'stock.changed', ...APPROVALS];

/** The first thing that the staff see: how their branch is doing today, or where to begin. */
export function HomeScreen() {
  const { branch, can } = useAuth();
  const { sizeClass } = useResponsive();
  const hasDashboard = branch !== null && can('reports.view');
  const isWide = hasDashboard && sizeClass === 'expanded';
  const maxWidth = isWide ? layout.maxContentWidth : layout.formMaxWidth;
  const header = <HomeHeader maxWidth={maxWidth} />;
  const banners = (
    <Suspense fallback={null}>
      <SetupBanner />
      <RemindersWonBackBanner />
    </Suspense>
  );

  if (hasDashboard) return <Figures maxWidth={maxWidth} header={header} banners={banners} />;
  return (
    <ScreenContainer topInset header={header} maxWidth={maxWidth} testID="home-screen">
      <DrawnNext>
        {banners}
        {branch ? <Welcome branchName={branch.name} /> : <NoBranch />}
      </DrawnNext>
    </ScreenContainer>
  );
}

interface FiguresProps {
  maxWidth: number;
  header: ReactElement;
  banners: ReactElement;
}

function Figures({ maxWidth, header, banners }: FiguresProps) {
  const { api, branch } = useAuth();
  const { setBadge } = useBadges();
  const { sizeClass } = useResponsive();
  const [pulls, setPulls] = useState(0);
  const branchId = branch?.branchId ?? '';
  // A phone that lay on the counter overnight doesn't show yesterday's sales as today's.
  const today = todayIst(useNow());
  const summary = useScreenData(() => fetchDashboard(api, branchId), [today]);
  useLiveReload(summary.reload);

  const waiting = summary.data?.pendingApprovals;
  useEffect(() => {
    if (waiting !== undefined) setBadge('Stock', waiting);
  }, [waiting, setBadge]);

  const refresh = () => {
    setPulls((count) => count + 1);
    return summary.refresh();
  };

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
          <Dashboard summary={loaded} loadedAt={summary.loadedAt} pulls={pulls} />
        </>
      )}
    </DataScreen>
  );
}

/** One bill sends several events at once. */
const BURST_MS = 100;

/** Follows what happens at the branch. Behind another section only the approvals, which its badge counts. */
function useLiveReload(reload: () => Promise<void>): void {
  const isInFront = useScreenFocused();
  const waiting = useRef<ReturnType<typeof setTimeout>>(undefined);

  useNotificationEffect(isInFront ? CHANGES : APPROVALS, () => {
    clearTimeout(waiting.current);
    waiting.current = setTimeout(() => void reload(), BURST_MS);
  });
  useEffect(() => () => clearTimeout(waiting.current), []);
  useReconnected(() => void reload());
}
