/*
 * Draws one product of the list and reads its own tick from the shared selection, so the parent
 * passes the store and not a flag for each row. The tick state decides between icon and tick, and
 * whether the open product is highlighted.
 */
import { memo } from 'react';

import { StatusChip } from '@/components/display/StatusChip';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { ListRow } from '@/components/lists/ListRow';
import { ListSegment } from '@/components/lists/ListSegment';
import { useStore } from '@/data/useStore';
import { useT } from '@/i18n/useLanguage';

import type { Selection } from './useSelection';
import { BASE_UNIT_ICONS } from '../products/baseUnits';
import type { ProductSummary } from '../products/product';

interface ProductRowProps {
  product: ProductSummary;
  first: boolean;
  last: boolean;
  /** Its page is open beside the list. */
  isOpen: boolean;
  /**
   * Must be the same store that the press handler changes, or ticks would not show.
   */
  picked: Selection['picked'];
  onPress: (product: ProductSummary) => void;
  onLongPress?: (product: ProductSummary) => void;
}

export const ProductRow = memo(function ProductRow({
  product,
  first,
  last,
  isOpen,
  picked,
  onPress,
  onLongPress,
}: ProductRowProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  /** Undefined while nothing is being picked. */
  const checked = useStore(picked, (products) => products?.has(product.id));
  const { id, name, genericName, baseUnit, isActive, requiresPrescription, incomplete } = product;
  // Order matters here, as it is the reading order: shelf, pack, manufacturer. Empty parts are
  // filtered out first, so a product with only a shelf code "B2" shows "B2" without a dot.
  const kept = [product.shelfCode, product.defaultPackName, product.manufacturerName];

  // While picking, `checked` is true or false, which takes away both the icon and the highlight of
  // the open product.
  return (
    <ListSegment first={first} last={last}>
      <ListRow
        title={isActive ? name : t('catalog.list.inactiveName', { name })}
        description={genericName}
        meta={kept.filter(Boolean).join(' · ')}
        leading={
          checked === undefined ? { icon: BASE_UNIT_ICONS[baseUnit] ?? 'pill', tone: 'teal' } : undefined
        }
        checked={checked}
        trailing={
          (requiresPrescription || incomplete) && (
            <>
              {requiresPrescription && <StatusChip size="sm" tone="info" label="Rx" />}
              {incomplete && <StatusChip size="sm" tone="warning" label={t('catalog.list.hsnMissing')} />}
            </>
          )
        }
        chevron={isRoomy}
        selected={isOpen && checked === undefined}
        onPress={() => onPress(product)}
        onLongPress={onLongPress && (() => onLongPress(product))}
        testID={`product-${id}`}
      />
    </ListSegment>
  );
});
