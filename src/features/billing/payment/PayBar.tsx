import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useBottomCover } from '@/components/layout/useBottomCover';
import { useKeyboardCramped } from '@/components/layout/useKeyboard';
import { useMeasured } from '@/components/layout/useMeasured';
import { useResponsive } from '@/components/layout/useResponsive';
import { useStore } from '@/data/useStore';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { useIsOffline } from '@/platform/useIsOffline';
import { useAuth } from '@/session/useAuth';
import { layout, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { payReason } from './payReason';
import { useCounter } from '../counter/useCounter';
import { useDialogs } from '../counter/useDialogs';
import { isCurrent } from '../quote/createQuoteLoop';
import { DimWhenOutdated } from '../quote/DimWhenOutdated';
import { QuoteMessages } from '../quote/QuoteMessages';
import { useQuote } from '../quote/useQuote';

interface PayBarProps {
  /** There is room for a card below the bill; else it is a bar at the foot of the screen. */
  isOnTablet: boolean;
  onShowDetails: () => void;
}

/** Keeps the amount to pay in sight, and the way to the payment. */
export function PayBar({ isOnTablet, onShowDetails }: PayBarProps) {
  const summary = <PayableSummary onShowDetails={onShowDetails} />;
  if (isOnTablet) return <PayCard>{summary}</PayCard>;
  return (
    <StickyActionBar hideOnKeyboard summary={summary} testID="billing-bar">
      <PayButton />
    </StickyActionBar>
  );
}

function PayCard({ children }: { children: ReactNode }) {
  const isCramped = useKeyboardCramped();
  const [height = 0, measureHeight] = useMeasured('height');
  useBottomCover(isCramped ? 0 : height + layout.gutterTablet);

  if (isCramped) return null;
  return (
    <View onLayout={measureHeight} style={styles.card}>
      <AppCard>
        <QuoteMessages />
        {children}
        <PayButton />
      </AppCard>
    </View>
  );
}

function PayableSummary({ onShowDetails }: Pick<PayBarProps, 'onShowDetails'>) {
  const t = useT();
  const { colors } = useAppTheme();
  const { bills } = useCounter();
  const count = useStore(bills, ({ shown }) => shown.lines.length);
  const payable = useQuote((state) => state.quote?.payable);

  return (
    <View style={styles.summary}>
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
        <DimWhenOutdated>
          <MoneyText size="headline" amount={payable} testID="billing-payable" />
        </DimWhenOutdated>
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

/** Opens the payment only at a price that holds; else it says what is missing. */
function PayButton() {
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
    <View style={styles.pay}>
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
            style={[styles.reason, { color: colors.onSurfaceVariant }]}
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
  card: { marginTop: spacing.md },
  summary: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  texts: { flex: 1 },
  pay: { gap: spacing.xs, marginBottom: -spacing.sm },
  reason: { textAlign: 'center' },
});
