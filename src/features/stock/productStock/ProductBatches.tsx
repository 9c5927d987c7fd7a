/*
 * Presents the batches of one product in two ways, as a list whose rows unfold to the places of
 * each batch, and as a chart of how the quantity is shared among them. Both read the same stock
 * view and keep the order of its batches, so list and legend match. The date and the optional
 * handler pass through the list to its rows, and each row holds its own open state.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ChartLegend } from '@/charts/ChartLegend';
import { StackedBar } from '@/charts/StackedBar';
import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import { statusOf } from '@/components/display/statusTexts';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { useCrowded } from '@/components/layout/useCrowded';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { ROW_INSET } from '@/components/lists/RowDivider';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { Collapsible } from '@/components/motion/Collapsible';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { formatExpiry } from '@/format/expiry';
import { formatInr } from '@/format/money';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import type { BatchStock, ProductStockView } from './productStock';
import { EXPIRY_STATUS } from '../batches/batch';
import { expiryIcon, relativeExpiry } from '../batches/batchTexts';
import { quantityText } from '../stockTexts';

interface ProductBatchesProps {
  /**
   * The batches are shown in the order in which they arrive; nothing here sorts them, so the order
   * of sale has to be in the data already.
   */
  stock: ProductStockView;
  /**
   * One day for all rows, so that their relative expiry texts agree with each other.
   */
  today: string;
  /** Only where something can be done with them. */
  onMore?: (batch: BatchStock) => void;
}

/** The branch's batches of a product, in the order in which they are sold. */
export function ProductBatches({ stock, today, onMore }: ProductBatchesProps) {
  const t = useT();
  return (
    <ListGroup
      title={t('stock.product.batches')}
      subtitle={t('stock.product.batchesSubtitle')}
      inset={ROW_INSET}
    >
      {stock.batches.map((batch) => (
        <BatchRow key={batch.batchId} batch={batch} baseUnit={stock.baseUnit} today={today} onMore={onMore} />
      ))}
    </ListGroup>
  );
}

/**
 * The base unit comes from the product, as a batch is handed over without one; all amounts in the
 * row are worded with it.
 */
interface BatchRowProps {
  batch: BatchStock;
  baseUnit: string;
  today: string;
  /** Only where something can be done with it. */
  onMore?: (batch: BatchStock) => void;
}

/** One batch; it unfolds to the places where it is kept. */
function BatchRow({ batch, baseUnit, today, onMore }: BatchRowProps) {
  const t = useT();
  const isCrowded = useCrowded();
  // Kept in the row and tied to its batchId key, so a batch stays open when the list is loaded
  // again or its order changes, as long as the row stays mounted.
  const [isOpen, setIsOpen] = useState(false);
  const { batchNumber, expiryDate, status, onHand, locations } = batch;
  const date = formatExpiry(expiryDate);
  // Where there is no relative text, the description falls back to the plain expiry date.
  const relative = relativeExpiry(expiryDate, today)?.text;
  // Each place keeps its fields and gains a text of name and amount. That text is shown on the
  // chip and, joined with commas, read aloud for the whole group.
  const places = locations.map((place) => ({
    ...place,
    text: `${place.locationName} · ${quantityText(place.onHand, baseUnit)}`,
  }));
  // Decides on the press handler, the expanded state and the hint together. With no places all
  // three are undefined, so the row neither reacts nor claims to be expandable.
  const canOpen = places.length > 0;

  return (
    <View>
      <RowWithButtons
        menu={
          onMore && {
            label: t('stock.product.moreForBatch', { batch: batchNumber }),
            // Wrapped so that the handler gets the batch and not the press event.
            onPress: () => onMore(batch),
          }
        }
      >
        <ListRow
          title={t('stock.product.batch', { batch: batchNumber })}
          description={
            relative
              ? t('stock.product.expWithRelative', { date, relative })
              : t('stock.product.exp', { date })
          }
          meta={t('stock.product.mrp', {
            mrp: formatInr(batch.mrp),
            pack: localizeWord('packName', batch.mrpPackName),
          })}
          leading={expiryIcon(batch, today)}
          wordy
          trailing={
            <>
              <Text variant="titleMedium">{quantityText(onHand, baseUnit)}</Text>
              {status !== 'Ok' && <TableChip table={EXPIRY_STATUS} value={status} />}
            </>
          }
          expanded={canOpen ? isOpen : undefined}
          onPress={canOpen ? () => setIsOpen(!isOpen) : undefined}
          accessibilityHint={canOpen ? t(`stock.product.${isOpen ? 'hideWhere' : 'showWhere'}`) : undefined}
          testID={`stock-batch-${batchNumber}`}
        />
      </RowWithButtons>
      <Collapsible expanded={isOpen}>
        <View
          accessible
          aria-label={t('stock.product.keptAt', { where: places.map(({ text }) => text).join(', ') })}
          style={[styles.places, !isCrowded && styles.besideIcon]}
        >
          {places.map(({ locationId, text }) => (
            <StatusChip key={locationId} size="sm" icon="map-marker-outline" label={text} />
          ))}
        </View>
      </Collapsible>
    </View>
  );
}

/**
 * The colour follows the status and not the batch, so two batches that are both near expiry have
 * the same colour and are told apart by their labels.
 */
const BATCH_COLORS = { Expired: 'error', NearExpiry: 'warning', Ok: 'success' } as const;

/** A chart of how the stock splits over its batches. */
export function BatchMix({ stock }: { stock: ProductStockView }) {
  const t = useT();
  // Picks the word for a quantity: the singular for exactly 1, the plural for everything else, 0
  // and fractions included. Bar and legend share it, so both word an amount alike.
  const unit = (quantity: number) => unitWord(stock.baseUnit, quantity !== 1);
  // One segment for each batch, with the quantity on hand as its value. The same array feeds the
  // bar and the legend, which keeps colours, labels and order in step. A status without a colour
  // of its own is drawn like Ok.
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

/**
 * The chips wrap onto further lines when a batch lies in many places. Outside a crowded layout
 * besideIcon replaces the leading part of paddingHorizontal with the row's inset, while the
 * trailing side keeps its own.
 */
const styles = StyleSheet.create({
  places: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: spacing.sm,
    paddingHorizontal: spacing.lg,
    paddingTop: spacing.xs,
    paddingBottom: spacing.md,
  },
  besideIcon: { paddingStart: ROW_INSET },
});
