/*
 * Shows one product's stock at the selected branch and leads on to the forms that move, write off,
 * adjust or receive it. The stock is fetched first; once it is there, the reorder level is asked
 * for, and the two together decide whether the hero says that stock runs low. Opening the menu of
 * a batch puts that batch into `menu`, from which the one action sheet takes its title and its
 * actions. Which actions appear depends on the user's permissions and on the target screens. Stock
 * is only read here: every change to it begins with a navigation to a form.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { SplitColumns } from '@/components/layout/Columns';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useTwoColumns } from '@/components/layout/useTwoColumns';
import { ActionSheet } from '@/components/overlays/ActionSheet';
import { useDialogAbout } from '@/components/overlays/useDialogAbout';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { todayIst } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';
import { maxFontScale, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { BatchMix, ProductBatches } from './ProductBatches';
import { fetchProductStock, type BatchStock, type ProductStockView } from './productStock';
import { ReorderLevelCard, useReorderLevel } from './ReorderLevelCard';
import { writeOffReason } from '../adjustments/adjustmentFields';
import { fullestPlace } from '../batches/batch';
import { isLow } from '../lowStock/lowStock';

/** The stock of one product in the branch: how much, in which batches, and where they lie. */
export function ProductStockScreen({ navigation, route }: ScreenProps<'ProductStock'>) {
  const { productId } = route.params;
  const t = useT();
  const { api, branch, can } = useAuth();
  const isWide = useTwoColumns();
  // `useNow` supplies the time, and the day made from it goes down to the batches as a prop, so
  // that the whole list is judged by one and the same day.
  const today = todayIst(useNow());
  // Holds the batch whose menu was opened. Without one, `menu.item` is empty and the sheet below
  // gets an empty list of actions, so `actionsFor` runs only with a real batch.
  const menu = useDialogAbout<BatchStock>();
  // With no branch selected the id goes out as an empty string; without the fallback the template
  // in `fetchProductStock` would write the word "undefined" into the URL.
  const stock = useScreenData(() => fetchProductStock(api, productId, branch?.branchId ?? ''), [productId]);
  // The second argument turns true when the stock has arrived. Until a level is known, and also
  // when the product has none, `reorder.level` is undefined or null, and the hero is then told
  // that stock is not low.
  const reorder = useReorderLevel(productId, stock.data !== undefined);
  useHeaderTitle(navigation, stock.data?.productName);

  // Both halves are needed: the permission says what the user may do, and `hasScreen` keeps a
  // button from leading to a route that is not there. The same two flags govern the footer, the
  // sheet's entries and whether batches get a menu at all, so these agree with each other.
  const canMove = can('inventory.transfer') && hasScreen('TransferForm');
  const canAdjust = can('inventory.adjust') && hasScreen('AdjustmentForm');

  // Builds the sheet's entries for one batch. Unlike the footer buttons, which pass only the
  // product, these also pass the batch and a place, so that the form can start from them.
  function actionsFor(batch: BatchStock) {
    const { batchId } = batch;
    // Undefined when `fullestPlace` finds no place for the batch; the form is then opened without
    // a location.
    const place = fullestPlace(batch.locations)?.locationId;
    // Serves twice: it picks the description below and goes along to the adjustment form, so what
    // the user reads and what the form receives come from one decision. A reason other than
    // 'Damage' gets the text about expiry.
    const reason = writeOffReason(batch);
    const move = {
      key: 'move',
      label: t('stock.product.move'),
      description: t('stock.product.moveDescription'),
      icon: 'swap-horizontal',
      tone: 'blue' as const,
      onPress: () => navigation.navigate('TransferForm', { productId, batchId, fromLocationId: place }),
    };
    const writeOff = {
      key: 'write-off',
      label: t('stock.product.writeOff'),
      description: t(reason === 'Damage' ? 'stock.product.writeOffDamaged' : 'stock.product.writeOffExpired'),
      icon: 'package-variant-remove',
      tone: 'rose' as const,
      onPress: () =>
        navigation.navigate('AdjustmentForm', {
          productId,
          batchId,
          locationId: place,
          reason,
        }),
    };
    // Spreading an empty array leaves an entry out altogether, where a bare `canMove && move`
    // would put `false` into the list. With only `canAdjust` the result is the write-off alone;
    // with both, moving comes first.
    return [...(canMove ? [move] : []), ...(canAdjust ? [writeOff] : [])];
  }

  return (
    <DataScreen
      testID="product-stock-screen"
      query={stock}
      skeleton="detail"
      refreshable
      maxWidth={isWide ? 'content' : 'list'}
      footer={
        stock.data &&
        (canMove || canAdjust) && (
          <StickyActionBar>
            {canMove && (
              <AppButton
                variant="secondary"
                icon="swap-horizontal"
                title={t('stock.product.moveStock')}
                onPress={() => navigation.navigate('TransferForm', { productId })}
                testID="product-stock-move"
              />
            )}
            {canAdjust && (
              <AppButton
                icon="scale-balance"
                title={t('stock.product.adjustStock')}
                onPress={() => navigation.navigate('AdjustmentForm', { productId })}
                testID="product-stock-adjust"
              />
            )}
          </StickyActionBar>
        )
      }
    >
      {(loaded) => (
        <>
          <SplitColumns
            shares={[2, 3]}
            left={
              <>
                <StockHero
                  stock={loaded}
                  isLow={Boolean(reorder.level && isLow({ ...loaded, ...reorder.level }))}
                />
                <ReorderLevelCard
                  productId={productId}
                  baseUnit={loaded.baseUnit}
                  sellable={loaded.sellable}
                  reorder={reorder}
                />
                {loaded.batches.length > 1 && <BatchMix stock={loaded} />}
              </>
            }
            right={
              loaded.batches.length > 0 ? (
                <ProductBatches
                  stock={loaded}
                  today={today}
                  onMore={canMove || canAdjust ? menu.open : undefined}
                />
              ) : (
                <NoStock onReceive={() => navigation.navigate('ReceiptForm')} />
              )
            }
          />
          <ActionSheet
            {...menu.dialog}
            title={t('stock.product.batch', { batch: menu.item?.batchNumber })}
            actions={menu.item ? actionsFor(menu.item) : []}
          />
        </>
      )}
    </DataScreen>
  );
}

/**
 * Takes the place of the batch list when the product has no batches here. It checks the permission
 * itself, so the caller may hand over `onReceive` unconditionally.
 */
function NoStock({ onReceive }: { onReceive: () => void }) {
  const t = useT();
  const { can } = useAuth();
  // Receiving goes by a purchasing permission, not by the inventory ones used above, so a user who
  // can neither move nor adjust stock may still get this button. Label and handler depend on the
  // same flag and vanish together.
  const canReceive = can('purchases.create') && hasScreen('ReceiptForm');
  return (
    <AppCard>
      <EmptyState
        compact
        icon="package-variant"
        title={t('stock.product.emptyTitle')}
        body={t('stock.product.emptyBody')}
        actionLabel={canReceive ? t('stock.product.receiveGoods') : undefined}
        actionIcon="truck-delivery-outline"
        onAction={canReceive ? onReceive : undefined}
        actionTestID="product-stock-empty-action"
      />
    </AppCard>
  );
}

/**
 * The hero knows nothing of reorder levels; the screen works out `isLow` and passes it in.
 */
interface StockHeroProps {
  stock: ProductStockView;
  isLow: boolean;
}

/** How much there is, and how much of it can be sold. */
function StockHero({ stock, isLow }: StockHeroProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { branch } = useAuth();
  const { onHand, baseUnit } = stock;
  // An empty branch name counts as none and gives the wording without a name.
  const where = branch?.name ? t('stock.product.onHandAt', { name: branch.name }) : t('stock.product.onHand');
  // Only exactly 1 passes false, for the singular; 0, 0.5 and 12 pass true.
  const units = unitWord(baseUnit, onHand !== 1);
  const quantity = formatQuantity(onHand);
  const sellable = formatQuantity(stock.sellable);
  // What is on hand but not sellable: 120 on hand with 90 sellable gives 30. Should the sellable
  // figure be the larger one, as with 10 and 12, the difference of -2 is shown as 0.
  const notSellable = formatQuantity(Math.max(0, onHand - stock.sellable));
  // The outer view is one accessible element, so a screen reader gets this text in place of the
  // separate figures. When stock is not low the last entry is `false`, which must be filtered out
  // before joining, or the word "false" would be read aloud.
  const spoken = [
    t('stock.product.spokenOnHand', { where, quantity, units }),
    t('stock.product.spokenSellable', { sellable, notSellable }),
    isLow && t('stock.product.spokenLow'),
  ];

  return (
    <View accessible aria-label={spoken.filter(Boolean).join(' ')} testID="stock-hero">
      <AppCard
        variant="hero"
        motif
        heroTop={
          <>
            <Text variant="labelLarge" style={{ color: colors.onHeroVariant }}>
              {where}
            </Text>
            <Text variant="kpiHero" maxFontSizeMultiplier={maxFontScale.kpi} style={{ color: colors.onHero }}>
              {quantity}{' '}
              <Text variant="titleMedium" style={{ color: colors.onHeroVariant }}>
                {units}
              </Text>
            </Text>
          </>
        }
      >
        {isLow && (
          <StatusChip
            size="sm"
            variant="solid"
            tone="error"
            icon="arrow-down-bold"
            label={t('stock.product.lowStock')}
          />
        )}
        <View style={styles.stats}>
          <Stat label={t('stock.product.sellable')} figure={sellable} />
          <Stat label={t('stock.product.notSellable')} figure={notSellable} />
        </View>
      </AppCard>
    </View>
  );
}

/**
 * Takes the figure already formatted, so the number shown is the same string that goes into the
 * spoken text. Its colours are those meant for text on the hero card.
 */
function Stat({ label, figure }: { label: string; figure: string }) {
  const { colors } = useAppTheme();
  return (
    <View style={styles.stat}>
      <Text variant="labelLarge" style={{ color: colors.onHeroVariant }}>
        {label}
      </Text>
      <Text variant="kpiMedium" maxFontSizeMultiplier={maxFontScale.kpi} style={{ color: colors.onHero }}>
        {figure}
      </Text>
    </View>
  );
}

/**
 * Wrapping lets the second figure drop to a new row when large type or a long label leaves no room
 * beside the first; the minimum width keeps short figures from crowding together.
 */
const styles = StyleSheet.create({
  stats: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xl },
  stat: { minWidth: 96 },
});
