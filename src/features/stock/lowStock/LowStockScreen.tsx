/*
 * Lists the products of the selected branch that are at or below their minimum, in one column or
 * two depending on the width. The loader fetches the low products and, when there are none, the
 * reorder levels too, so that the empty list can tell good stock from minimums that were never
 * set. The loaded items are sorted by shortfall and then cut into rows, and each list entry is one
 * such row. Pressing a product opens its stock; the header and the footer lead on to reordering
 * where the screen exists and the user has the permission.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { figureLine, figureParts } from '@/components/display/figureLine';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useResponsive } from '@/components/layout/useResponsive';
import { useTwoColumns } from '@/components/layout/useTwoColumns';
import { ListSegment } from '@/components/lists/ListSegment';
import { useListEntrance } from '@/components/lists/useListEntrance';
import { FadeInView } from '@/components/motion/FadeInView';
import { PressableScale } from '@/components/motion/PressableScale';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { byShortfall, fetchLowStock, sellableMeter, type LowStockItem } from './lowStock';
import { fetchReorderLevels } from '../productStock/reorderLevel';

/** The products that have to be ordered again, the largest shortfall first. */
export function LowStockScreen({ navigation }: ScreenProps<'LowStock'>) {
  const t = useT();
  const { api, branch, can } = useAuth();
  const isWide = useTwoColumns();
  // Both requests belong to one load, so the screen never has the list without knowing which empty
  // text goes with it. A failure of the first request fails the load; a failure of the second is
  // caught and becomes null.
  const stock = useScreenData(async () => {
    const branchId = branch?.branchId ?? '';
    const low = await fetchLowStock(api, branchId);
    // Whether there are any minimum quantities only matters for what an empty list says.
    const levels = low.length === 0 ? await fetchReorderLevels(api, branchId).catch(() => null) : null;
    // Only a list of levels that was loaded and is empty makes this false. When the levels were
    // not asked for or could not be loaded, levels is null, its length reads as undefined, and
    // undefined !== 0 gives true. A failed request therefore doesn't lead to the claim that no
    // minimums are set.
    return { low, hasMinimums: levels?.length !== 0 };
  });
  const enter = useListEntrance(stock.data !== undefined);
  // byShortfall sorts a copy, so the loaded data keep their order. Until something is loaded the
  // list is empty, which also hides the headline and the order button.
  const items = byShortfall(stock.data?.low ?? []);
  // The sorting has to come before the cutting: in two columns the order then runs from left to
  // right and on to the next row.
  const rows = inRowsOf(isWide ? 2 : 1, items);
  const openStock = (productId: string) => navigation.navigate('ProductStock', { productId });

  return (
    <DataScreen
      testID="low-stock-screen"
      query={stock}
      refreshable
      maxWidth={isWide ? 'content' : 'list'}
      footer={
        items.length > 0 &&
        can('purchases.create') &&
        hasScreen('OrderForm') && (
          <StickyActionBar>
            <AppButton
              icon="cart-plus"
              title={t('stock.low.createOrder')}
              onPress={() => navigation.navigate('OrderForm', { fromLowStock: true })}
              testID="low-stock-order"
            />
          </StickyActionBar>
        )
      }
      list={{
        data: rows,
        // A row is known by its first product, which is unique as long as each product is listed
        // once. The fallback satisfies the type, since inRowsOf makes no empty rows.
        keyExtractor: ([first]) => first?.productId ?? '',
        // In two columns each cell gets its own card, and a row with a single cell is filled up
        // with an empty half so that the last card doesn't stretch over the full width. In one
        // column a row holds exactly one cell, and the segment is told whether it is the first or
        // last of the list. The index counts rows, not products, so it has to be compared with
        // rows.length.
        renderItem: ({ item: row, index }) => {
          const cells = row.map((item) => (
            <LowStockRow key={item.productId} item={item} onOpen={openStock} />
          ));
          return (
            <FadeInView {...enter(index)}>
              {isWide ? (
                <View style={styles.pair}>
                  {cells.map((cell) => (
                    <AppCard key={cell.key} padding="none" style={styles.half}>
                      {cell}
                    </AppCard>
                  ))}
                  {cells.length === 1 && <View style={styles.half} />}
                </View>
              ) : (
                <ListSegment first={index === 0} last={index === rows.length - 1} inset={spacing.lg}>
                  {cells}
                </ListSegment>
              )}
            </FadeInView>
          );
        },
        ListHeaderComponent:
          items.length > 0 ? (
            <Headline count={items.length} onSuggest={() => navigation.navigate('Reorder')} />
          ) : null,
        ListEmptyComponent: stock.data?.hasMinimums ? (
          <EmptyState
            icon="check-circle-outline"
            tone="success"
            title={t('stock.low.emptyTitle')}
            body={t('stock.low.emptyBody')}
          />
        ) : (
          <EmptyState
            icon="arrow-collapse-down"
            title={t('stock.low.noMinimumsTitle')}
            body={t('stock.low.noMinimumsBody')}
          />
        ),
      }}
    />
  );
}

/**
 * Cuts the items into rows without changing their order; the last row may be shorter. Five items
 * in rows of 2 give 3 rows, with 2, 2 and 1 items. An empty list gives no rows, which lets the
 * list show its empty state.
 */
function inRowsOf(size: number, items: readonly LowStockItem[]): LowStockItem[][] {
  const count = Math.ceil(items.length / size);
  // The slice may reach past the end: for the third row of five items it asks for 4 to 6 and gets
  // just the item at index 4. Size must be above 0, as the count is divided by it.
  return Array.from({ length: count }, (_, row) => items.slice(row * size, (row + 1) * size));
}

/**
 * Shown above the list only when it has items. The tile for suggestions needs two things, a
 * Reorder screen in this app and the forecast permission; without either of them the number and
 * its subtitle stand alone.
 */
function Headline({ count, onSuggest }: { count: number; onSuggest: () => void }) {
  const t = useT();
  const theme = useAppTheme();
  return (
    <View style={styles.header}>
      <View>
        {figureLine(theme, figureParts(t('stock.low.headline', { count }), { n: count }))}
        <Text variant="bodyMedium" style={{ color: theme.colors.onSurfaceVariant }}>
          {t('stock.low.subtitle')}
        </Text>
      </View>
      {hasScreen('Reorder') && (
        <PermissionGuard permission="ai.forecast">
          <QuickActionTile
            layout="row"
            icon="cart-arrow-down"
            tone="plum"
            label={t('stock.low.suggestions')}
            description={t('stock.low.suggestionsDescription')}
            onPress={onSuggest}
            testID="low-stock-reorder"
          />
        </PermissionGuard>
      )}
    </View>
  );
}

/** Shows its content to those who may see it in the selected branch. */
function PermissionGuard({ permission, children }: { permission: string; children: ReactNode }) {
  // Asks on each render, so the content follows a change of the session. It merely hides things on
  // the screen.
  const { can } = useAuth();
  return can(permission) ? children : null;
}

interface LowStockRowProps {
  /**
   * Quantities are in base units, and the minimum is the one of this branch.
   */
  item: LowStockItem;
  /**
   * Receives the product's id, with which the screen opens the product's stock.
   */
  onOpen: (productId: string) => void;
}

/** In large letters the chip beside them goes below. */
const FACTS_WIDTH = 140;

/** A product that runs out: how much is left, and how much to order. */
function LowStockRow({ item, onOpen }: LowStockRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { fontScale } = useResponsive();
  // The two quantities feed both the text and the bar, but a negative sellable is shown only in
  // the text, since the bar starts at 0. With 4 to sell and a minimum of 5 the scale is 10: the
  // bar is filled to 0.4 and the marker stands at 0.5. The order chip is left out for null as well
  // as for 0; Boolean() keeps a bare 0 from being rendered outside a Text, which React Native
  // doesn't allow.
  const { productId, productName, sellable, minimumQuantity, suggestedOrder, baseUnit } = item;
  return (
    <PressableScale
      role="button"
      scaleTo={0.99}
      onPress={() => onOpen(productId)}
      accessibilityHint={t('stock.expiring.opensStock')}
      style={styles.row}
      testID={`low-${productId}`}
    >
      <Text variant="titleMedium">{productName}</Text>
      <View style={[styles.line, styles.facts]}>
        <Text
          variant="bodyMedium"
          style={[styles.filling, { minWidth: FACTS_WIDTH * fontScale, color: colors.onSurfaceVariant }]}
        >
          {t('stock.reorder.meter', {
            sellable: formatQuantity(sellable),
            minimum: formatQuantity(minimumQuantity),
          })}
        </Text>
        {sellable <= 0 && (
          <StatusChip size="sm" variant="solid" tone="error" label={t('stock.low.outOfStock')} />
        )}
      </View>
      <View style={styles.line}>
        <ProgressBar {...sellableMeter(sellable, minimumQuantity)} animate={false} style={styles.filling} />
        {Boolean(suggestedOrder) && (
          <StatusChip
            size="sm"
            tone="info"
            icon="cart-outline"
            label={t('stock.low.order', {
              quantity: formatQuantity(suggestedOrder),
              units: unitWord(baseUnit, suggestedOrder !== 1),
            })}
          />
        )}
      </View>
    </PressableScale>
  );
}

/**
 * Both halves of a pair have flex 1, so they share the width equally whatever their content. The
 * narrow list has no gap between rows, hence the bottom padding belongs to the pair and not to the
 * row.
 */
const styles = StyleSheet.create({
  header: { gap: spacing.lg, paddingBottom: spacing.lg },
  pair: { flexDirection: 'row', gap: spacing.md, paddingBottom: spacing.md },
  half: { flex: 1 },
  row: { minHeight: 72, gap: spacing.xs, paddingHorizontal: spacing.lg, paddingVertical: spacing.md },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  filling: { flex: 1 },
  facts: { flexWrap: 'wrap', rowGap: spacing.xs },
});
