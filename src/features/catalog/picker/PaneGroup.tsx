import { View } from 'react-native';

import { ListGroup } from '@/components/lists/ListGroup';
import { ROW_INSET } from '@/components/lists/rowInset';
import { KEEP_FOCUS } from '@/platform/keepFocus';

import type { ListedProduct } from './listedProduct';
import { PaneRow, type PaneRowProps } from './PaneRow';

interface PaneGroupProps extends Omit<PaneRowProps, 'product'> {
  products: readonly ListedProduct[];
}

/** Products beside the bill. A tap leaves the focus in the search field, ready for the next scan. */
export function PaneGroup({ products, testID, ...row }: PaneGroupProps) {
  return (
    <View {...KEEP_FOCUS}>
      <ListGroup inset={row.compact ? 0 : ROW_INSET}>
        {products.map((product) => (
          <PaneRow key={product.id} product={product} {...row} testID={`${testID}-${product.id}`} />
        ))}
      </ListGroup>
    </View>
  );
}
