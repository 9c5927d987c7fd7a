import { memo } from 'react';

import { StatusChip } from '@/components/display/StatusChip';
import { ListRow } from '@/components/lists/ListRow';
import { ListSegment } from '@/components/lists/ListSegment';
import { useRoomyRows } from '@/components/lists/useRoomyRows';
import { useT } from '@/i18n/useLanguage';

import { BASE_UNIT_ICONS } from '../products/baseUnits';
import type { ProductSummary } from '../products/product';

interface ProductRowProps {
  product: ProductSummary;
  first: boolean;
  last: boolean;
  /** Its page is open beside the list. */
  isOpen: boolean;
  onOpen: (id: string) => void;
}

export const ProductRow = memo(function ProductRow({
  product,
  first,
  last,
  isOpen,
  onOpen,
}: ProductRowProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  const { id, name, genericName, baseUnit, isActive, requiresPrescription, incomplete } = product;
  const kept = [product.shelfCode, product.defaultPackName, product.manufacturerName];

  return (
    <ListSegment first={first} last={last}>
      <ListRow
        title={isActive ? name : t('catalog.list.inactiveName', { name })}
        description={genericName}
        meta={kept.filter(Boolean).join(' · ')}
        leading={{ icon: BASE_UNIT_ICONS[baseUnit] ?? 'pill', tone: 'teal' }}
        trailing={
          (requiresPrescription || incomplete) && (
            <>
              {requiresPrescription && <StatusChip size="sm" tone="info" label="Rx" />}
              {incomplete && <StatusChip size="sm" tone="warning" label={t('catalog.list.hsnMissing')} />}
            </>
          )
        }
        chevron={isRoomy}
        selected={isOpen}
        onPress={() => onOpen(id)}
        testID={`product-${id}`}
      />
    </ListSegment>
  );
});
