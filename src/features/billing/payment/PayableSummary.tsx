/*
 * Shows how many lines the bill has and what it costs, with a button that leads to the details.
 * The count comes from the bill on screen and the amount from the quote, so the two can change at
 * different moments. The amount is wrapped in a component from the quote's folder, while the dash
 * that stands in for a missing price is not.
 */
import { StyleSheet, View } from 'react-native';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { useStore } from '@/data/useStore';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useCounter } from '../counter/useCounter';
import { Priced } from '../quote/DimWhenOutdated';
import { useQuote } from '../quote/useQuote';

export interface PayableSummaryProps {
  /**
   * What showing the details means is up to the caller. The button just passes the press on.
   */
  onShowDetails: () => void;
}

/** What the customer has to pay. */
export function PayableSummary({ onShowDetails }: PayableSummaryProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { bills } = useCounter();
  const count = useStore(bills, ({ shown }) => shown.lines.length);
  // Undefined as long as there is no quote, which draws the dash. A price of 0 is a price and is
  // drawn as an amount.
  const payable = useQuote((state) => state.quote?.payable);

  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <Text variant="titleMedium">{t('billing.details.toPay')}</Text>
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('billing.counter.itemsCount', { count })}
        </Text>
      </View>
      {payable === undefined ? (
        <Text variant="headlineSmall" testID="billing-payable">
          —
        </Text>
      ) : (
        <Priced>
          <MoneyText size="headline" amount={payable} testID="billing-payable" />
        </Priced>
      )}
      <AppIconButton
        icon="chevron-down"
        accessibilityLabel={t('billing.details.show')}
        onPress={onShowDetails}
        testID="billing-show-details"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  texts: { flex: 1 },
});
