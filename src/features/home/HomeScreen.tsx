/*
 * Chooses what a user sees on the home screen from two facts of the session: whether a branch is
 * set, and whether the user may view reports. With both, the Dashboard takes over the whole
 * screen. Otherwise a narrower container shows either a welcome with quick actions and sync
 * status, or a prompt to get a branch. The header and banners are built once, before that choice,
 * so both ways out show the same ones.
 */
import { Suspense, useRef, useState, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { SyncDetailsSheet } from '@/components/feedback/SyncDetailsSheet';
import { SyncStatusIndicator } from '@/components/feedback/SyncStatusIndicator';
import { DrawnNext } from '@/components/layout/DrawnNext';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useResponsive } from '@/components/layout/useResponsive';
import { BranchPicker } from '@/components/session/BranchPicker';
import { EmptyState } from '@/components/states/EmptyState';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { laterScreens } from '@/navigation/laterScreens';
import { openScreen } from '@/navigation/openScreen';
import { Logo } from '@/platform/Logo';
import { isPlatformAdmin } from '@/session/access';
import { useAuth } from '@/session/useAuth';
import { layout, radius, spacing } from '@/theme/tokens';

import { Dashboard } from './Dashboard';
import { HomeHeader } from './HomeHeader';
import { QuickActions } from './QuickActions';

/**
 * The module behind the banners is imported through a function, so its code isn't part of this
 * file's static imports. The cast lets the result be rendered below without props.
 */
const HomeBanners = laterScreens(() => import('./HomeBanners'), { canWait: true })(
  'HomeBanners',
) as ComponentType;

/** The first screen after signing in: how the branch is doing today, or where to begin. */
export function HomeScreen() {
  const { branch, can } = useAuth();
  const { sizeClass } = useResponsive();
  // Both halves matter: somebody who may view reports but has no branch yet must still land on the
  // branch prompt, since a dashboard needs a branch to report on.
  const hasDashboard = branch !== null && can('reports.view');
  // An expanded window alone doesn't widen the page. Without a dashboard the content keeps the
  // form width, even on a large screen.
  const isWide = hasDashboard && sizeClass === 'expanded';
  const maxWidth = isWide ? layout.maxContentWidth : layout.formMaxWidth;
  const header = <HomeHeader maxWidth={maxWidth} />;
  // The null fallback leaves the banners' place empty while their module loads, so the rest of the
  // screen doesn't wait for it.
  const banners = (
    <Suspense fallback={null}>
      <HomeBanners />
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

/** Home for those who work at a branch without seeing its figures. */
function Welcome({ branchName }: { branchName: string }) {
  const t = useT();
  const { can } = useAuth();
  const [showsSync, setShowsSync] = useState(false);
  // This ref sits on the View around the sync row and is handed to the sheet as the place focus
  // returns to once it closes.
  const row = useRef<View>(null);
  return (
    <>
      <AppCard variant="tonal" tone="primary" style={styles.card} testID="home-welcome">
        <View style={styles.row}>
          <Logo size={56} />
          <View style={styles.texts}>
            <Text role="heading" variant="titleLarge">
              {t('home.welcome.to', { branch: branchName })}
            </Text>
            <Text variant="bodyMedium">{t(welcomeBody(can))}</Text>
          </View>
        </View>
      </AppCard>
      <QuickActions descriptions />
      <AppCard padding="none">
        <View ref={row}>
          <SyncStatusIndicator variant="row" onPress={() => setShowsSync(true)} />
        </View>
      </AppCard>
      <SyncDetailsSheet visible={showsSync} onDismiss={() => setShowsSync(false)} returnFocusRef={row} />
    </>
  );
}

/** What somebody without a dashboard can do next. */
function welcomeBody(can: (permission: string) => boolean): TextKey {
  const maySell = can('sales.create');
  // Looking needs both permissions. Somebody with sales.create and inventory.view but not
  // catalog.view therefore gets 'home.welcome.bill', not 'billOrLook'.
  const mayLook = can('inventory.view') && can('catalog.view');
  if (maySell) return mayLook ? 'home.welcome.billOrLook' : 'home.welcome.bill';
  return mayLook ? 'home.welcome.look' : 'home.welcome.none';
}

/** Home before a branch is chosen, or while there is none to choose. */
function NoBranch() {
  const t = useT();
  const { branches, user, refreshMe } = useAuth();
  const [isPicking, setIsPicking] = useState(false);
  // This check comes before the branches are looked at, so a platform admin without a current
  // branch is sent to the platform's own home, even if the branch list has entries. It stands
  // below the hooks because they must run in the same order on every render.
  if (isPlatformAdmin(user)) {
    return (
      <EmptyState
        icon="shield-account-outline"
        title={t('home.welcome.title')}
        body={t('navigation.more.tools.platform.description')}
        actionLabel={t('navigation.screens.PlatformHome')}
        onAction={() => openScreen('PlatformHome')}
      />
    );
  }
  // One button serves two cases. With at least one branch it opens the picker; with none it asks
  // for the user's details again, in case access has been given since. A failed refresh is
  // swallowed, so the prompt stays as it is and can be pressed again.
  const hasChoice = branches.length > 0;
  return (
    <>
      <EmptyState
        icon="store-outline"
        title={t('home.welcome.title')}
        body={t(hasChoice ? 'home.welcome.chooseBody' : 'home.welcome.noAccess')}
        actionLabel={t(hasChoice ? 'home.welcome.chooseBranch' : 'common.actions.tryAgain')}
        onAction={() => (hasChoice ? setIsPicking(true) : void refreshMe().catch(() => undefined))}
      />
      <BranchPicker visible={isPicking} onDismiss={() => setIsPicking(false)} />
    </>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: radius.hero },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1, gap: spacing.xs },
});
