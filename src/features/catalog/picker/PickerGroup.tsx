import { useDeferredValue } from 'react';
import { StyleSheet, View } from 'react-native';

import { SectionHeader } from '@/components/lists/SectionHeader';
import { spacing } from '@/theme/tokens';

import type { ListedProduct } from './listedProduct';
import { PickerRow } from './PickerRow';

interface PickerGroupProps {
  title?: string;
  products: readonly ListedProduct[];
  /** A newer search is on its way. */
  outdated?: boolean;
  onPick: (productId: string) => void;
  /** Of its rows, up to the product's id. */
  testID: string;
}

const NONE: readonly ListedProduct[] = [];
const FIRST_SCREENFUL = 8;

/** Products to pick from. The first ones stand there at once, the others as soon as a slow phone has time for them. */
export function PickerGroup({ title, products, outdated = false, onPick, testID }: PickerGroupProps) {
  const hasTime = useDeferredValue(products, NONE) === products;
  const listed = hasTime ? products : products.slice(0, FIRST_SCREENFUL);
  return (
    <View style={[styles.group, outdated && styles.outdated]}>
      {title && <SectionHeader title={title} style={styles.header} />}
      {listed.map((product) => (
        <PickerRow key={product.id} product={product} onPick={onPick} testID={`${testID}-${product.id}`} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  /** The rows have sides of their own. */
  group: { marginHorizontal: -spacing.lg },
  header: { paddingHorizontal: spacing.lg },
  outdated: { opacity: 0.5 },
});
