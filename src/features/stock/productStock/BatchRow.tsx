/*
 * Shows one batch of a product as a row with its expiry, price and quantity, which unfolds to the
 * places that hold it. Whether it is open is the row's own state, so batches open and close
 * independently. The texts of the places are made once per render and serve both the chips and the
 * label that is read aloud. A separate menu button appears only when the caller passes a handler.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { StatusChip } from '@/components/display/StatusChip';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { useCrowded } from '@/components/layout/useCrowded';
import { ListRow } from '@/components/lists/ListRow';
import { ROW_INSET } from '@/components/lists/RowDivider';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { Collapsible } from '@/components/motion/Collapsible';
import { formatExpiry } from '@/format/dates';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import type { BatchStock } from './productStock';
import { EXPIRY_STATUS } from '../batches/batch';
import { expiryIcon, relativeExpiry } from '../batches/expiryTexts';
import { amountOf } from '../stockTexts';

interface BatchRowProps {
  batch: BatchStock;
  baseUnit: string;
  /**
   * Passed in rather than read from the clock here, so that the relative text and the icon are
   * worked out from the same day.
   */
  today: string;
  /** Only where something can be done with it. */
  onMore?: (batch: BatchStock) => void;
}

/** One batch; it unfolds to the places where it is kept. */
export function BatchRow({ batch, baseUnit, today, onMore }: BatchRowProps) {
  const t = useT();
  const isCrowded = useCrowded();
  const [isOpen, setIsOpen] = useState(false);
  const { batchNumber, expiryDate, status, onHand, locations } = batch;
  const date = formatExpiry(expiryDate);
  // May be undefined; the description then gives the date alone.
  const relative = relativeExpiry(expiryDate, today)?.text;
  // The amount is put into the text here, so that the chips and the spoken label can't differ.
  const places = locations.map((place) => ({
    ...place,
    text: `${place.locationName} · ${amountOf(place.onHand, baseUnit)}`,
  }));
  // A batch without places has nothing to unfold. The row then gets no press handler, no expanded
  // state and no hint, and so isn't announced as something that opens.
  const canOpen = places.length > 0;

  return (
    <View>
      <RowWithButtons
        menu={
          onMore && {
            label: t('stock.product.moreForBatch', { batch: batchNumber }),
            // Passes the whole batch on, so that one handler can serve all rows.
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
          meta={t('stock.product.mrp', { mrp: formatInr(batch.mrp), pack: batch.mrpPackName })}
          leading={expiryIcon(batch, today)}
          wordy
          trailing={
            <>
              <Text variant="titleMedium">{amountOf(onHand, baseUnit)}</Text>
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
 * The list of places is one accessible element: a screen reader reads its label as a single
 * sentence instead of stopping at each chip. In React Native paddingStart wins over
 * paddingHorizontal, so besideIcon moves just the leading edge, to line the chips up with the
 * row's text. In a crowded layout that inset is dropped and the chips get the width.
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
