/*
 * Offers shortcuts to the stock tools as tiles, leaving out those whose screen doesn't exist or
 * that the user may not use. The tiles are built once from the table of actions and then placed in
 * one of three ways by size class: a plain column when expanded, a grid in between, and on a phone
 * the main action above a grid of the others.
 */
import { StyleSheet, View } from 'react-native';

import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { useResponsive } from '@/components/layout/useResponsive';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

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
 * Must be one of the keys in ACTIONS: it picks the tile that is emphasised, and on a phone the one
 * that stands on top.
 */
const MAIN = 'receive';

/** What one does with stock most often. */
export function QuickActions({ navigation }: Pick<ScreenProps<'Sections'>, 'navigation'>) {
  const t = useT();
  const { can } = useAuth();
  const { sizeClass } = useResponsive();
  const isPhone = sizeClass === 'compact';
  // In the column the tiles are rows of equal weight, so the main one isn't emphasised there.
  const isColumn = sizeClass === 'expanded';

  // Only some actions name a permission, hence the check with 'in' before it is read; transfers,
  // for example, needs nothing but its screen. The adjustment form serves more than one purpose,
  // so it is opened with the reason OpeningStock.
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

  if (isColumn) return <View style={styles.column}>{tiles}</View>;
  if (!isPhone) return <ResponsiveGrid maxColumns={3}>{tiles}</ResponsiveGrid>;
  // Works on the finished elements, whose React key is the action's key. If the tiles were given
  // other keys, none would be found here and the main action would slip into the grid. Without the
  // permission to receive goods, the place on top stays empty and the grid follows directly.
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

const styles = StyleSheet.create({ column: { gap: spacing.md } });
