import { Suspense, type ComponentType } from 'react';

import { DrawnNext } from '@/components/layout/DrawnNext';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useResponsive } from '@/components/layout/useResponsive';
import { laterScreens } from '@/navigation/laterScreens';
import { useAuth } from '@/session/useAuth';
import { layout } from '@/theme/tokens';

import { Dashboard } from './dashboard/Dashboard';
import { HomeHeader } from './HomeHeader';
import { NoBranch, Welcome } from './Welcome';

const homeBanner = laterScreens(() => import('./HomeBanners'), { canWait: true });
const SetupBanner = homeBanner('SetupBanner') as ComponentType;
const RemindersWonBackBanner = homeBanner('RemindersWonBackBanner') as ComponentType;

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

  if (hasDashboard) return <Dashboard maxWidth={maxWidth} header={header} banners={banners} />;
  return (
    <ScreenContainer topInset header={header} maxWidth={maxWidth} testID="home-screen">
      <DrawnNext>
        {banners}
        {branch ? <Welcome branchName={branch.name} /> : <NoBranch />}
      </DrawnNext>
    </ScreenContainer>
  );
}
