/*
 * Draws one batch of the expiry list: the product, the batch with its date, the places where it
 * lies, the total on hand and, where relativeExpiry gives one, a chip that sets the expiry against
 * today. A press on the row hands the product's id to onOpen, while the menu button hands the
 * whole batch to onMore. The row keeps no state of its own, so what it shows follows from its
 * props.
 */
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { ListRow } from '@/components/lists/ListRow';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { formatExpiry } from '@/format/expiry';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';

import type { ExpiringBatch } from './expiringStock';
import { expiryIcon, relativeExpiry } from '../batches/batchTexts';
import { quantityText } from '../stockTexts';

interface ExpiringRowProps {
  batch: ExpiringBatch;
  /**
   * The chip and the icon are both worked out against this day, so they must get the same one.
   */
  today: string;
  onOpen: (productId: string) => void;
  /** Only where something can be done with the batch. */
  onMore?: (batch: ExpiringBatch) => void;
}

/** A batch that has expired or soon will. */
export function ExpiringRow({ batch, today, onOpen, onMore }: ExpiringRowProps) {
  const t = useT();
  const { productId, productName, batchNumber, expiryDate, onHand, baseUnit, locations } = batch;
  const relative = relativeExpiry(expiryDate, today);
  // A single place stands by its name alone, because the total at the end of the row is already
  // its quantity. With two places that hold 5 and 3, each name is followed by its own share, next
  // to a total of 8.
  const places = locations.map(({ locationName, onHand: here }) =>
    locations.length > 1 ? `${locationName} ${formatQuantity(here)}` : locationName,
  );

  // Without onMore the menu is undefined, and the row offers only the press that opens the
  // product.
  return (
    <RowWithButtons
      menu={
        onMore && {
          label: t('stock.product.moreForBatch', { batch: batchNumber }),
          onPress: () => onMore(batch),
        }
      }
    >
      <ListRow
        title={productName}
        description={t('stock.expiring.rowDescription', {
          batch: batchNumber,
          date: formatExpiry(expiryDate),
        })}
        meta={places.join(' · ')}
        leading={expiryIcon(batch, today)}
        wordy
        trailing={<Text variant="titleMedium">{quantityText(onHand, baseUnit)}</Text>}
        below={
          relative && (
            <StatusChip
              size="sm"
              label={relative.text}
              tone={relative.tone}
              variant={relative.tone === 'error' ? 'solid' : 'soft'}
            />
          )
        }
        onPress={() => onOpen(productId)}
        accessibilityHint={t('stock.expiring.opensStock')}
        testID={`expiring-${batchNumber}`}
      />
    </RowWithButtons>
  );
}
