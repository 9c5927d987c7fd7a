/*
 * Draws one product as a tappable row with its shelf, generic name and usual pack, and reports a
 * tap by the product's id. The row keeps no state: the caller's openingId decides whether it shows
 * a spinner, a plus sign or is disabled.
 */
import { StyleSheet, View } from 'react-native';

import { SilentIcon } from '@/components/display/SilentIcon';
import { Spinner } from '@/components/display/Spinner';
import { StatusChip } from '@/components/display/StatusChip';
import { ListRow } from '@/components/lists/ListRow';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { usualPackName, type ListedProduct } from './listedProduct';

/**
 * While openingId names a product, the other rows are disabled; the named row itself isn't, but
 * shows the spinner. Null leaves each row open to taps.
 */
export interface PaneRowProps {
  product: ListedProduct;
  /** The product that is on its way to the bill; until it is there, no other can be tapped. */
  openingId: string | null;
  compact: boolean;
  onPick: (productId: string) => void;
  testID: string;
}

/** One product beside the bill. */
export function PaneRow({ product, openingId, compact, onPick, testID }: PaneRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { id, name, genericName, shelfCode, requiresPrescription } = product;
  // Compact rows hold title and description to one line each; otherwise no limit is passed on.
  const lines = compact ? 1 : undefined;
  return (
    <ListRow
      leading={compact ? undefined : { icon: 'pill', tone: 'teal' }}
      dense={compact}
      title={name}
      titleLines={lines}
      description={[shelfCode, genericName, usualPackName(product)].filter(Boolean).join(' · ')}
      descriptionLines={lines}
      trailing={
        <View style={styles.end}>
          {requiresPrescription && <StatusChip size="sm" tone="info" label="Rx" />}
          {id === openingId ? <Spinner /> : <SilentIcon icon="plus-circle-outline" color={colors.primary} />}
        </View>
      }
      disabled={openingId !== null && openingId !== id}
      accessibilityHint={t('billing.search.addsHint')}
      onPress={() => onPick(id)}
      testID={testID}
    />
  );
}

const styles = StyleSheet.create({
  end: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
});
