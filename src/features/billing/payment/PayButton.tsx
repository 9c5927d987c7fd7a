import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { useStore } from '@/data/useStore';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { useIsOffline } from '@/platform/useIsOffline';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { payReason } from './payReason';
import { useCounter } from '../counter/useCounter';
import { useDialogs } from '../counter/useDialogs';
import { isCurrent } from '../quote/createQuoteLoop';
import { useQuote } from '../quote/useQuote';

/** The way to the payment, open only at a price that holds; else it says what is missing. */
export function TakePayment() {
  const t = useT();
  const { colors, fonts } = useAppTheme();
  const { fontScale } = useResponsive();
  const canSell = useAuth().can('sales.create');
  const isOffline = useIsOffline();
  const { bills, takePayment } = useCounter();
  const { payment } = useDialogs().openers;
  const price = useQuote((state) => state);
  const reason = useStore(bills, ({ shown }) => payReason({ canSell, isOffline, bill: shown, price }));
  const amount = isCurrent(price) ? formatInr(price.quote?.payable) : null;

  return (
    <View style={styles.block}>
      <AppButton
        ref={payment}
        large
        icon="cash-register"
        title={amount ? t('billing.counter.takePaymentAmount', { amount }) : t('billing.counter.takePayment')}
        loading={price.isPricing}
        disabled={reason !== null}
        onPress={takePayment}
        testID="billing-pay"
      />
      {/* Its room stays, or the button would jump at every new price. */}
      <View style={{ minHeight: fontScale * fonts.bodyMedium.lineHeight }}>
        {reason && (
          <Text
            variant="bodyMedium"
            style={[styles.centred, { color: colors.onSurfaceVariant }]}
            testID="billing-pay-reason"
          >
            {t(reason)}
          </Text>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: spacing.xs, marginBottom: -spacing.sm },
  centred: { textAlign: 'center' },
});
