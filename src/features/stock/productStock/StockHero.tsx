/*
 * Draws the card with the quantity on hand in large type and, beneath it, the sellable and the
 * unsellable part. The figures are formatted once and used both for display and for the text that
 * a screen reader speaks. The branch name comes from the session, while stock and the low mark
 * come from the caller.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { maxFontScale, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { ProductStockView } from './productStock';

interface StockHeroProps {
  stock: ProductStockView;
  /**
   * Decided by the caller; here it adds the chip and the spoken remark, and changes no figure.
   */
  isLow: boolean;
}

/** How much there is, and how much of it can be sold. */
export function StockHero({ stock, isLow }: StockHeroProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { branch } = useAuth();
  const { onHand, baseUnit } = stock;
  // Falls back to wording without a name when no branch is selected or its name is empty.
  const where = branch?.name ? t('stock.product.onHandAt', { name: branch.name }) : t('stock.product.onHand');
  // A quantity of exactly 1 asks for the singular; 0 and 2.5 count as plural.
  const units = unitWord(baseUnit, onHand !== 1);
  const quantity = formatQuantity(onHand);
  const sellable = formatQuantity(stock.sellable);
  // With 50 on hand and 45 sellable this is 5. The floor of 0 prevents a negative figure if more
  // is reported sellable than on hand.
  const notSellable = formatQuantity(Math.max(0, onHand - stock.sellable));
  // Put together because the accessible view is read as a single element. The `false` left by
  // `isLow &&` is dropped before the parts are joined with spaces.
  const spoken = [
    t('stock.product.spokenOnHand', { where, quantity, units }),
    t('stock.product.spokenSellable', { sellable, notSellable }),
    isLow && t('stock.product.spokenLow'),
  ];

  return (
    <View accessible aria-label={spoken.filter(Boolean).join(' ')} testID="stock-hero">
      <AppCard
        variant="hero"
        motif
        heroTop={
          <>
            <Text variant="labelLarge" style={{ color: colors.onHeroVariant }}>
              {where}
            </Text>
            <Text variant="kpiHero" maxFontSizeMultiplier={maxFontScale.kpi} style={{ color: colors.onHero }}>
              {quantity}{' '}
              <Text variant="titleMedium" style={{ color: colors.onHeroVariant }}>
                {units}
              </Text>
            </Text>
          </>
        }
      >
        {isLow && (
          <StatusChip
            size="sm"
            variant="solid"
            tone="error"
            icon="arrow-down-bold"
            label={t('stock.product.lowStock')}
          />
        )}
        <View style={styles.stats}>
          <Stat label={t('stock.product.sellable')} figure={sellable} />
          <Stat label={t('stock.product.notSellable')} figure={notSellable} />
        </View>
      </AppCard>
    </View>
  );
}

/**
 * Expects a formatted figure and hero colours behind it; the cap on font scaling applies to the
 * number, not to its label.
 */
function Stat({ label, figure }: { label: string; figure: string }) {
  const { colors } = useAppTheme();
  return (
    <View style={styles.stat}>
      <Text variant="labelLarge" style={{ color: colors.onHeroVariant }}>
        {label}
      </Text>
      <Text variant="kpiMedium" maxFontSizeMultiplier={maxFontScale.kpi} style={{ color: colors.onHero }}>
        {figure}
      </Text>
    </View>
  );
}

/**
 * The row may wrap, so enlarged text moves the second figure below the first instead of squeezing
 * both.
 */
const styles = StyleSheet.create({
  stats: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xl },
  stat: { minWidth: 96 },
});
