/*
 * Draws one low-stock product as a pressable row with its name, the sellable and minimum
 * quantities, and a bar that compares the two. The row keeps no state: it takes everything from
 * the item and hands the product's id back through its callback. Two chips depend on the figures,
 * one for a product that is out of stock and one for a suggested order.
 */
import { StyleSheet, View } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { PressableScale } from '@/components/motion/PressableScale';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { sellableMeter, type LowStockItem } from './lowStock';

interface LowStockRowProps {
  item: LowStockItem;
  /**
   * Gets the product's id rather than the whole item; the caller decides what opens.
   */
  onOpen: (productId: string) => void;
}

/** In large letters the chip beside them goes below. */
const FACTS_WIDTH = 140;

/** A product that runs out: how much is left, and how much to order. */
export function LowStockRow({ item, onOpen }: LowStockRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { fontScale } = useResponsive();
  // Sellable can be negative. The text then shows it as it is and the out-of-stock chip appears,
  // while sellableMeter counts it as 0 for the bar. With 3 to sell and a minimum of 10 the bar's
  // scale is 20, so it is filled to 0.15 with the marker at 0.5. A suggested order of null or 0
  // gives no order chip, and exactly 1 takes the singular unit.
  const { productId, productName, sellable, minimumQuantity, suggestedOrder, baseUnit } = item;
  return (
    <PressableScale
      role="button"
      scaleTo={0.99}
      onPress={() => onOpen(productId)}
      accessibilityHint={t('stock.expiring.opensStock')}
      style={styles.row}
      testID={`low-${productId}`}
    >
      <Text variant="titleMedium">{productName}</Text>
      <View style={[styles.line, styles.facts]}>
        <Text
          variant="bodyMedium"
          style={[styles.filling, { minWidth: FACTS_WIDTH * fontScale, color: colors.onSurfaceVariant }]}
        >
          {t('stock.reorder.meter', {
            sellable: formatQuantity(sellable),
            minimum: formatQuantity(minimumQuantity),
          })}
        </Text>
        {sellable <= 0 && (
          <StatusChip size="sm" variant="solid" tone="error" label={t('stock.low.outOfStock')} />
        )}
      </View>
      <View style={styles.line}>
        <ProgressBar {...sellableMeter(sellable, minimumQuantity)} animate={false} style={styles.filling} />
        {Boolean(suggestedOrder) && (
          <StatusChip
            size="sm"
            tone="info"
            icon="cart-outline"
            label={t('stock.low.order', {
              quantity: formatQuantity(suggestedOrder),
              units: unitWord(baseUnit, suggestedOrder !== 1),
            })}
          />
        )}
      </View>
    </PressableScale>
  );
}

/**
 * The facts wrap because their text has a minimum width that grows with the font scale: 140 at
 * scale 1, 210 at 1.5. Once text and chip no longer fit side by side, the chip moves to the next
 * line.
 */
const styles = StyleSheet.create({
  row: { minHeight: 72, gap: spacing.xs, paddingHorizontal: spacing.lg, paddingVertical: spacing.md },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  filling: { flex: 1 },
  facts: { flexWrap: 'wrap', rowGap: spacing.xs },
});
