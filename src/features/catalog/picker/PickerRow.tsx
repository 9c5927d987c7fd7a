/*
 * Draws one product as a row with its generic name and usual pack, leaving out whichever is
 * missing along with its separator. A tap hands the product's id to the caller.
 */
import { StatusChip } from '@/components/display/StatusChip';
import { ListRow } from '@/components/lists/ListRow';

import { usualPackName, type ListedProduct } from './listedProduct';

interface PickerRowProps {
  product: ListedProduct;
  onPick: (productId: string) => void;
  testID: string;
}

/** One product of the picker. */
export function PickerRow({ product, onPick, testID }: PickerRowProps) {
  const { id, name, genericName, requiresPrescription } = product;
  return (
    <ListRow
      title={name}
      description={[genericName, usualPackName(product)].filter(Boolean).join(' · ')}
      trailing={requiresPrescription && <StatusChip size="sm" tone="info" label="Rx" />}
      onPress={() => onPick(id)}
      testID={testID}
    />
  );
}
