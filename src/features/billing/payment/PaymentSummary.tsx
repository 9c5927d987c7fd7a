/*
 * Shows the cashier how far the typed payments cover the bill: the amount to pay, a progress bar,
 * a chip once it is covered, and the difference that is left. It holds no state and works all of
 * it out from its props on each render. Too much paid wins over fully paid when the tone is
 * chosen.
 */
import { StyleSheet, View } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { MoneyText } from '@/components/display/MoneyText';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { HIDDEN } from '@/components/motion/hidden';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

interface PaymentSummaryProps {
  payable: number;
  paid: number;
  /** Negative when more is paid than the bill costs. */
  remaining: number;
  /**
   * Taken as given and not compared with remaining, so the caller has to keep the two in step.
   */
  isFullyPaid: boolean;
}

/** How much of the bill is paid. */
export function PaymentSummary({ payable, paid, remaining, isFullyPaid }: PaymentSummaryProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const isTooMuch = remaining < 0;
  // With 250 to pay and 300 paid, remaining is -50: the tone is error, and the text below names 50
  // without its sign. At exactly 0 that text is left out.
  const tone = isTooMuch ? 'error' : isFullyPaid ? 'success' : 'primary';

  return (
    <View style={styles.summary}>
      <View {...HIDDEN} style={styles.payable}>
        <MoneyText size="headline" symbolScale amount={payable} />
        <Text variant="bodyLarge" style={{ color: colors.onSurfaceVariant }}>
          {t('billing.payment.toPay')}
        </Text>
      </View>
      <ProgressBar
        value={payable > 0 ? paid / payable : 0}
        tone={tone}
        animate={false}
        label={t('billing.payment.paidOf', { paid: formatInr(paid), total: formatInr(payable) })}
      />
      {isFullyPaid && (
        <StatusChip tone="success" icon="check-circle" label={t('billing.payment.fullyPaid')} />
      )}
      {remaining !== 0 && (
        <Text
          variant="titleMedium"
          accessibilityLiveRegion="polite"
          style={isTooMuch && { color: colors.error }}
          testID="pay-remaining"
        >
          {t(isTooMuch ? 'billing.payment.overBill' : 'billing.payment.stillToPay', {
            amount: formatInr(Math.abs(remaining)),
          })}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  summary: { gap: spacing.sm },
  payable: { flexDirection: 'row', alignItems: 'baseline', gap: spacing.sm },
});
