import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useResponsive } from '@/components/layout/useResponsive';
import { useAction } from '@/data/useAction';
import { useStore } from '@/data/useStore';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { useMainButton } from '@/platform/mainButton';
import { useIsOffline } from '@/platform/useIsOffline';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { whyPayIsDisabled, type BillPlace } from './whyPayIsDisabled';
import type { PaidSale } from '../bill/saleRequest';
import { useCounter } from '../counter/useCounter';
import { useDialogs } from '../counter/useDialogs';
import { isCurrent } from '../quote/createQuoteLoop';
import { isAboveLimit, namedRefusal } from '../quote/refusalTexts';
import { useQuote } from '../quote/useQuote';

export interface ShowProps {
  /** Brings a place of the bill into sight. */
  onShow: (place: BillPlace) => void;
}

interface PayButtonProps extends ShowProps {
  /** The server's messages stand beside the button, so it needs no way to them. */
  hasMessages?: boolean;
  /** Shares the row with the button, and says the amount in its place. */
  beside?: ReactNode;
}

/** In larger letters the amount and the button need a row each. */
const ONE_ROW_TEXTS = 1.15;

/**
 * Opens the payment once the price is known. Until then it says what is missing, and leads there. A sale
 * without an answer is sent again instead.
 */
export function PayButton({ hasMessages = false, beside, onShow }: PayButtonProps) {
  const t = useT();
  const { fonts } = useAppTheme();
  const { fontScale, isLow } = useResponsive();
  const canSell = useAuth().can('sales.create');
  const isOffline = useIsOffline();
  const { bills, quote, paying, takePayment, sell } = useCounter();
  const { payment } = useDialogs().openers;
  useMainButton(payment);
  const { show } = useSnackbar();
  const { run, busy } = useAction();
  const isPaying = useStore(paying, (state) => state);
  const unanswered = useStore(bills, ({ shown }) => (isPaying ? null : shown.unanswered));
  const price = useQuote((state) => state);
  const obstacle = useStore(bills, ({ shown }) =>
    whyPayIsDisabled({ canSell, isOffline, bill: shown, price }),
  );
  const refusedName = useStore(
    bills,
    ({ shown }) => shown.lines.find(({ key }) => key === price.refusedLine)?.product.name,
  );
  const isRefused = obstacle?.reason === 'billing.payReason.refused';
  const place = hasMessages && obstacle?.place === 'messages' && !isRefused ? undefined : obstacle?.place;
  const amount = isCurrent(price) ? formatInr(price.quote?.payable) : null;

  const sendAgain = (sale: PaidSale) =>
    run(async () => {
      const outcome = await sell(sale);
      if (outcome.end !== 'saved') show(outcome.message, { tone: 'error' });
    });

  const showObstacle = (where: BillPlace) => {
    onShow(where);
    // Somebody may have allowed it meanwhile, or mended the product.
    if (isRefused || isAboveLimit(price.error)) void quote.askAgain();
  };

  const isOneRow = Boolean(beside) && fontScale <= ONE_ROW_TEXTS;
  const shortTitle = t(unanswered ? 'billing.payment.save' : 'billing.counter.takePayment');
  const title = amount && !unanswered ? t('billing.counter.takePaymentAmount', { amount }) : shortTitle;
  return (
    <View style={isLow ? styles.lowPay : styles.pay}>
      <View style={isOneRow ? styles.shared : styles.below}>
        {beside && <View style={isOneRow && styles.half}>{beside}</View>}
        <AppButton
          ref={payment}
          large
          icon="cash-register"
          title={beside ? shortTitle : title}
          accessibilityLabel={title}
          loading={price.isPricing || busy}
          disabled={obstacle !== null}
          onPress={unanswered ? () => void sendAgain(unanswered) : takePayment}
          testID="billing-pay"
        />
      </View>
      {/* The room for the reason stays, or the button would jump at every new price. */}
      <View style={isLow ? styles.half : { minHeight: fontScale * fonts.bodyMedium.lineHeight }}>
        {unanswered && !obstacle && <Reason text={t('billing.payReason.unanswered')} />}
        {obstacle && (
          <Reason
            text={isRefused && refusedName ? namedRefusal(price.error, refusedName) : t(obstacle.reason)}
            onPress={place === undefined ? undefined : () => showObstacle(place)}
          />
        )}
      </View>
    </View>
  );
}

function Reason({ text, onPress }: { text: string; onPress?: () => void }) {
  const { colors } = useAppTheme();
  const reason = (
    <Text
      variant={onPress ? 'labelLarge' : 'bodyMedium'}
      style={[styles.reason, { color: onPress ? colors.primary : colors.onSurfaceVariant }]}
      numberOfLines={2}
      testID="billing-pay-reason"
    >
      {text}
    </Text>
  );
  if (!onPress) return reason;
  return (
    <Pressable role="link" hitSlop={REASON_HIT_SLOP} onPress={onPress} style={styles.way}>
      {reason}
      <SilentIcon icon="chevron-right" size={16} color={colors.primary} />
    </Pressable>
  );
}

/** The payment button above it is out of use meanwhile. */
const REASON_HIT_SLOP = { top: 16, bottom: 12 };

const styles = StyleSheet.create({
  pay: { gap: spacing.xs, marginBottom: -spacing.sm },
  shared: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  /** The button keeps its place whatever stands beside it. */
  lowPay: { flexDirection: 'row-reverse', alignItems: 'center', gap: spacing.md },
  below: { gap: spacing.md },
  half: { flex: 1 },
  reason: { flexShrink: 1, textAlign: 'center' },
  way: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
});
