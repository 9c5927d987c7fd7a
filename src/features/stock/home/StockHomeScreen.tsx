/*
 * Shows the stock problems of the signed-in user's branch next to the tools for handling them, or
 * a prompt when no branch is chosen. The outer component picks between the two, so the queries run
 * just where a branch exists. One summary query feeds the attention tiles, the expiry chart, the
 * tab badge and the time of the last update; a second, optional one counts incoming transfers once
 * the summary has arrived. Stock notifications reload the summary, and a pull on the screen starts
 * both queries again. The product lookup and the quick actions don't wait for either query, and
 * they lead to other screens through the same navigation object.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { Text } from '@/components/display/Text';
import { UpdatedCaption } from '@/components/display/UpdatedCaption';
import { Columns } from '@/components/layout/Columns';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { Stagger } from '@/components/motion/Stagger';
import { NoBranchScreen } from '@/components/session/NoBranchScreen';
import { ErrorState } from '@/components/states/ErrorState';
import { StaleBanner } from '@/components/states/StaleBanner';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useScreenData } from '@/data/useScreenData';
import { SearchTrigger } from '@/devices/search/SearchTrigger';
import { ProductPicker } from '@/features/catalog/picker/ProductPicker';
import { useT } from '@/i18n/useLanguage';
import { useNotificationEffect } from '@/live/useNotificationEffect';
import { hasScreen } from '@/navigation/openScreen';
import type { ScreenProps } from '@/navigation/routes';
import { useScreenFocused } from '@/navigation/useScreenFocused';
import { useLoadedBadge } from '@/notifications/useBadges';
import { useAuth } from '@/session/useAuth';
import { layout, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { AttentionTiles } from './AttentionTiles';
import { countIncoming, fetchStockSummary } from './stockSummary';
import { ADJUSTMENT_EVENTS } from '../adjustments/adjustment';
import { ExpiryChart } from '../expiring/ExpiryChart';

/**
 * Nothing but navigation is taken from the route's props, so the inner components can be given it
 * without a whole set of screen props.
 */
type HomeProps = Pick<ScreenProps<'Sections'>, 'navigation'>;

/** The Stock tab: problems in the branch's stock, and the way to everything else about it. */
export function StockHomeScreen({ navigation }: HomeProps) {
  // The branch is tested here and not inside StockHome because hooks can't be called
  // conditionally: StockHome calls its queries on each render and would otherwise ask for stock
  // without a branch.
  const { branch } = useAuth();
  return branch ? <StockHome navigation={navigation} /> : <NoBranch />;
}

/**
 * Builds the parts of the page as values first and places them at the end, so the same parts serve
 * the one-column and the two-column layout.
 */
function StockHome({ navigation }: HomeProps) {
  const t = useT();
  const { api, branch, can } = useAuth();
  const { sizeClass } = useResponsive();
  const isInFront = useScreenFocused();
  const isWide = sizeClass === 'expanded';
  // StockHome is rendered just when there is a branch, so the fallback is there to satisfy the
  // type.
  const branchId = branch?.branchId ?? '';

  // Three requests run in parallel behind this and succeed or fail as one: if the low-stock
  // request fails, the expiring batches and the pending count of that load are lost too.
  const summary = useScreenData(() => fetchStockSummary(api, branchId));
  const { data, error, loadedAt, reload } = summary;
  // Kept apart from the summary so that a failure here doesn't take the other tiles with it. It is
  // enabled just for users with the transfer permission, and it waits until the summary has data.
  const incoming = useOptionalQuery(() => countIncoming(api, branchId), [], {
    enabled: can('inventory.transfer'),
    after: data !== undefined,
  });

  // Behind another tab only the badge matters: every sale changes stock, and coming back loads the rest.
  useNotificationEffect(
    isInFront ? [...ADJUSTMENT_EVENTS, 'stock.changed'] : ADJUSTMENT_EVENTS,
    () => void reload(),
  );
  // The badge counts the submitted adjustments. The number is the server's total, not the length
  // of a list, as the summary asks for a page of one row.
  useLoadedBadge('Stock', data?.pending, loadedAt);

  // There are three cases. With data and an error, the old numbers stay under a banner; with an
  // error and no data, the error takes the place of the tiles; otherwise the tiles are shown, with
  // an undefined summary during the first load. The incoming count is undefined while it loads and
  // falls back to 0 when the query has settled without a number.
  const whatNeedsAttention = (
    <View style={styles.section}>
      <SectionHeader
        title={t('stock.home.attention')}
        subtitle={branch?.name ? t('stock.home.at', { name: branch.name }) : undefined}
      />
      {data && error && <StaleBanner loadedAt={loadedAt} reload={reload} animateIn />}
      {!data && error ? (
        <ErrorState compact message={error.message} onRetry={reload} />
      ) : (
        <AttentionTiles
          summary={data}
          incoming={incoming.status === 'loading' ? undefined : (incoming.data ?? 0)}
          onOpen={(route) => navigation.navigate(route)}
        />
      )}
    </View>
  );
  // Undefined until the summary has loaded, so the chart takes no room before then. It draws the
  // same expiring rows from which the expired and expiring-soon counts were derived.
  const chart = data && (
    <ExpiryChart
      rows={data.expiring}
      title={t('stock.home.chartTitle')}
      subtitle={t('stock.home.chartSubtitle')}
      onPress={() => navigation.navigate('ExpiringStock')}
    />
  );
  // Doesn't depend on the summary, so the tools stay in reach while it loads or after it has
  // failed.
  const quickActions = (
    <View style={styles.section}>
      {/* The blank line keeps the actions level with the tiles beside them, whose heading has two lines. */}
      <SectionHeader title={t('stock.home.quickActions')} subtitle={isWide ? ' ' : undefined} />
      <QuickActions navigation={navigation} />
    </View>
  );

  // The page and its lookup header must switch width together: both take the content width on an
  // expanded screen and the list width on the others, or their edges would no longer line up. On
  // an expanded screen the columns share the width 3 to 2, so the problems get three fifths of it.
  return (
    <ScreenContainer
      testID="stock-screen"
      maxWidth={isWide ? 'content' : 'list'}
      header={
        <Lookup
          maxWidth={isWide ? layout.maxContentWidth : layout.listMaxWidth}
          onPick={(productId) => navigation.navigate('ProductStock', { productId })}
        />
      }
      refreshing={summary.refreshing}
      onRefresh={() => {
        // The incoming count is a query of its own and has to be started again beside the summary.
        // The refresh indicator follows the summary alone, so it may end before the count is back.
        void summary.refresh();
        void incoming.reload();
      }}
    >
      <Columns
        two={isWide}
        shares={[3, 2]}
        left={
          <Stagger>
            {whatNeedsAttention}
            {chart}
          </Stagger>
        }
        right={quickActions}
      />
      {data && <UpdatedCaption at={loadedAt} suffix={t('stock.home.pullToRefresh')} />}
    </ScreenContainer>
  );
}

/**
 * The lookup reports a choice and leaves the navigation to its parent.
 */
interface LookupProps {
  /**
   * The same limit as the page below, passed as a number because the header frame takes one.
   */
  maxWidth: number;
  /**
   * Gets the id of the product, not the whole product that the picker hands over.
   */
  onPick: (productId: string) => void;
}

/** Finds a product to see its stock. */
function Lookup({ maxWidth, onPick }: LookupProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { can } = useAuth();
  const [isOpen, setIsOpen] = useState(false);
  // One permission decides the scan button, the disabled state, the spoken hint and the explaining
  // text. Change them together, or the field could look usable while the text says that it isn't.
  const canSearch = can('catalog.view');
  return (
    <ListHeaderFrame maxWidth={maxWidth}>
      <SearchTrigger
        placeholder={t('stock.home.search')}
        scan={canSearch}
        disabled={!canSearch}
        accessibilityHint={t(canSearch ? 'stock.home.searchHint' : 'stock.home.searchDenied')}
        onPress={() => setIsOpen(true)}
        testID="stock-lookup"
      />
      {!canSearch && (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('stock.home.searchDeniedText')}
        </Text>
      )}
      <ProductPicker
        visible={isOpen}
        title={t('stock.home.lookUp')}
        onPick={({ id }) => {
          // The picker's visibility is state of this component, and picking doesn't reset it by
          // itself. It is closed before the parent navigates, so that the picker isn't left open
          // over the next screen.
          setIsOpen(false);
          onPick(id);
        }}
        onDismiss={() => setIsOpen(false)}
      />
    </ListHeaderFrame>
  );
}

/**
 * Uses the same test id as the full page, so a test can find the Stock tab whether or not a branch
 * is chosen.
 */
function NoBranch() {
  const t = useT();
  return (
    <NoBranchScreen
      title={t('stock.home.noBranch.title')}
      body={t('stock.home.noBranch.choose')}
      noAccess={t('stock.home.noBranch.noAccess')}
      actionLabel={t('stock.home.noBranch.action')}
      testID="stock-screen"
      actionTestID="stock-empty-action"
    />
  );
}

/** The tools in the order in which they are offered; each needs its permission, where it names one. */
const ACTIONS = [
  {
    key: 'receive',
    route: 'ReceiptForm',
    icon: 'truck-delivery-outline',
    tone: 'indigo',
    permission: 'purchases.create',
    testID: 'stock-receive',
  },
  {
    key: 'opening',
    route: 'AdjustmentForm',
    icon: 'package-variant-plus',
    tone: 'green',
    permission: 'inventory.adjust',
    testID: 'stock-opening',
  },
  { key: 'transfers', route: 'Transfers', icon: 'swap-horizontal', tone: 'blue', testID: 'stock-transfers' },
  { key: 'counts', route: 'Counts', icon: 'clipboard-list-outline', tone: 'plum', testID: 'stock-counts' },
  {
    key: 'locations',
    route: 'Locations',
    icon: 'map-marker-radius-outline',
    tone: 'teal',
    testID: 'stock-locations',
  },
  {
    key: 'shelfMove',
    route: 'ShelfMove',
    icon: 'swap-horizontal-bold',
    tone: 'teal',
    permission: 'catalog.manage',
    testID: 'stock-shelf-move',
  },
] as const;

/**
 * The key of the tool that gets the most prominent tile. It has to match a key in ACTIONS; if the
 * user may not receive goods, that tool is filtered out and no other takes its place.
 */
const MAIN = 'receive';

/** What one does with stock most often. */
function QuickActions({ navigation }: Pick<ScreenProps<'Sections'>, 'navigation'>) {
  // Works out the size class itself, as the tiles have three arrangements where the page has two:
  // one column, a grid, or a main tile above a grid.
  const t = useT();
  const { can } = useAuth();
  const { sizeClass } = useResponsive();
  const isPhone = sizeClass === 'compact';
  const isColumn = sizeClass === 'expanded';

  // A tool is left out if its screen isn't there or its permission is missing. Counts, for
  // example, names no permission, so its screen alone decides. The label and description are
  // looked up by key, so a new tool needs both texts under its key. The adjustment form is singled
  // out because it takes a parameter: it opens with opening stock as the reason.
  const tiles = ACTIONS.filter(
    (action) => hasScreen(action.route) && (!('permission' in action) || can(action.permission)),
  ).map(({ key, route, icon, tone, testID }) => (
    <QuickActionTile
      key={key}
      icon={icon}
      tone={tone}
      label={t(`stock.home.actions.${key}.label`)}
      description={t(`stock.home.actions.${key}.description`)}
      variant={key === MAIN && !isColumn ? 'primary' : 'default'}
      layout={isColumn || (key === MAIN && isPhone) ? 'row' : 'auto'}
      onPress={() =>
        route === 'AdjustmentForm'
          ? navigation.navigate(route, { reason: 'OpeningStock' })
          : navigation.navigate(route)
      }
      testID={testID}
    />
  ));

  // Beside the problems the tiles form one column of equal rows, so none of them is drawn as
  // primary there.
  if (isColumn) return <View style={styles.column}>{tiles}</View>;
  // On a medium screen the main tile keeps its place in the grid and stands out by its variant.
  if (!isPhone) return <ResponsiveGrid maxColumns={3}>{tiles}</ResponsiveGrid>;
  // Reads the key of the React element, which the map above took from ACTIONS. This works on the
  // plain array; keys changed by React's Children.toArray would no longer equal MAIN.
  const isMain = ({ key }: (typeof tiles)[number]) => key === MAIN;
  return (
    <View style={styles.column}>
      {tiles.filter(isMain)}
      <ResponsiveGrid minItemWidth={140} maxColumns={2}>
        {tiles.filter((tile) => !isMain(tile))}
      </ResponsiveGrid>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: spacing.md },
  column: { gap: spacing.md },
});
