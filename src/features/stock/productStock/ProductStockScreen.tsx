import { ChartLegend } from '@/charts/ChartLegend';
import { StackedBar } from '@/charts/StackedBar';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { statusOf } from '@/components/display/statusTexts';
import { SplitColumns } from '@/components/layout/Columns';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useTwoColumns } from '@/components/layout/useTwoColumns';
import { ListGroup } from '@/components/lists/ListGroup';
import { ROW_INSET } from '@/components/lists/RowDivider';
import { ActionSheet } from '@/components/overlays/ActionSheet';
import { useDialogAbout } from '@/components/overlays/useDialogAbout';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { BatchRow } from './BatchRow';
import { fetchProductStock, type BatchStock, type ProductStockView } from './productStock';
import { ReorderLevelCard, useReorderLevel } from './ReorderLevelCard';
import { StockHero } from './StockHero';
import { writeOffReason } from '../adjustments/adjustment';
import { EXPIRY_STATUS, fullestPlace } from '../batches/batch';
import { isLow } from '../lowStock/lowStock';

/** What the branch has of one product: how much, in which batches, and where they lie. */
export function ProductStockScreen({ navigation, route }: ScreenProps<'ProductStock'>) {
  const { productId } = route.params;
  const t = useT();
  const { api, branch, can } = useAuth();
  const isWide = useTwoColumns();
  const today = todayIst(useNow());
  const menu = useDialogAbout<BatchStock>();
  const stock = useScreenData(() => fetchProductStock(api, productId, branch?.branchId ?? ''), [productId]);
  const reorder = useReorderLevel(productId, stock.data !== undefined);
  useHeaderTitle(navigation, stock.data?.productName);

  const canMove = can('inventory.transfer') && hasScreen('TransferForm');
  const canAdjust = can('inventory.adjust') && hasScreen('AdjustmentForm');

  function actionsFor(batch: BatchStock) {
    const { batchId } = batch;
    const place = fullestPlace(batch.locations)?.locationId;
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
                <ListGroup
                  title={t('stock.product.batches')}
                  subtitle={t('stock.product.batchesSubtitle')}
                  inset={ROW_INSET}
                >
                  {loaded.batches.map((batch) => (
                    <BatchRow
                      key={batch.batchId}
                      batch={batch}
                      baseUnit={loaded.baseUnit}
                      today={today}
                      onMore={canMove || canAdjust ? menu.open : undefined}
                    />
                  ))}
                </ListGroup>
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

function NoStock({ onReceive }: { onReceive: () => void }) {
  const t = useT();
  const { can } = useAuth();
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

const BATCH_COLORS = { Expired: 'error', NearExpiry: 'warning', Ok: 'success' } as const;

/** How the stock splits over its batches. */
function BatchMix({ stock }: { stock: ProductStockView }) {
  const t = useT();
  const unit = (quantity: number) => unitWord(stock.baseUnit, quantity !== 1);
  const segments = stock.batches.map(({ batchId, batchNumber, onHand, status }) => ({
    key: batchId,
    label: t('stock.product.batch', { batch: batchNumber }),
    value: onHand,
    color: BATCH_COLORS[status] ?? BATCH_COLORS.Ok,
    icon: statusOf(EXPIRY_STATUS, status).icon,
  }));
  return (
    <AppCard title={t('stock.product.byBatch')} subtitle={t('stock.product.byBatchLegend')}>
      <StackedBar segments={segments} valueType="quantity" unit={unit} />
      <ChartLegend items={segments} format="quantity" unit={unit} />
    </AppCard>
  );
}
