import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { MoneyText } from '@/components/display/MoneyText';
import { SilentIcon } from '@/components/display/SilentIcon';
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

import { payObstacle, type BillPlace } from './payObstacle';
import { useCounter } from '../counter/useCounter';
import { useDialogs } from '../counter/useDialogs';
import { isCurrent } from '../quote/createQuoteLoop';
import { DimWhenOutdated } from '../quote/DimWhenOutdated';
import { QuoteMessages } from '../quote/QuoteMessages';
import { useQuote } from '../quote/useQuote';

interface ShowProps {
  /** Brings a place of the bill into sight. */
  onShow: (place: BillPlace) => void;
}

interface PayBarProps extends ShowProps {
  /** There is room for a card below the bill; else it is a bar at the foot of the screen. */
  isOnTablet: boolean;
}

/** Keeps the amount to pay in sight, and the way to the payment. */
export function PayBar({ isOnTablet, onShow }: PayBarProps) {
  const summary = <PayableSummary onShow={onShow} />;
  if (isOnTablet) return <PayCard onShow={onShow}>{summary}</PayCard>;
  return (
    <StickyActionBar hideOnKeyboard summary={summary} testID="billing-bar">
      <PayButton onShow={onShow} />
    </StickyActionBar>
  );
}

function PayCard({ onShow, children }: ShowProps & { children: ReactNode }) {
  const isCramped = useKeyboardCramped();
  const [height = 0, measureHeight] = useMeasured('height');
  useBottomCover(isCramped ? 0 : height + layout.gutterTablet);

  if (isCramped) return null;
  return (
    <View onLayout={measureHeight} style={styles.card}>
      <AppCard>
        <QuoteMessages />
        {children}
        <PayButton hasMessages onShow={onShow} />
      </AppCard>
    </View>
  );
}

function PayableSummary({ onShow }: ShowProps) {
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
        onPress={() => onShow('details')}
        testID="billing-show-details"
      />
    </View>
  );
}

interface PayButtonProps extends ShowProps {
  /** What the server has to say stands beside the button, and needs no way there. */
  hasMessages?: boolean;
}

/** Opens the payment only at a price that holds; else it says what is missing, and leads there. */
function PayButton({ hasMessages = false, onShow }: PayButtonProps) {
  const t = useT();
  const { fonts } = useAppTheme();
  const { fontScale } = useResponsive();
  const canSell = useAuth().can('sales.create');
  const isOffline = useIsOffline();
  const { bills, takePayment } = useCounter();
  const { payment } = useDialogs().openers;
  const price = useQuote((state) => state);
  const obstacle = useStore(bills, ({ shown }) => payObstacle({ canSell, isOffline, bill: shown, price }));
  const place = hasMessages && obstacle?.place === 'messages' ? undefined : obstacle?.place;
  const amount = isCurrent(price) ? formatInr(price.quote?.payable) : null;

  return (
    <View style={styles.pay}>
      <AppButton
        ref={payment}
        large
        icon="cash-register"
        title={amount ? t('billing.counter.takePaymentAmount', { amount }) : t('billing.counter.takePayment')}
        loading={price.isPricing}
        disabled={obstacle !== null}
        onPress={takePayment}
        testID="billing-pay"
      />
      {/* Its room stays, or the button would jump at every new price. */}
      <View style={{ minHeight: fontScale * fonts.bodyMedium.lineHeight }}>
        {obstacle && (
          <Reason text={t(obstacle.reason)} onPress={place === undefined ? undefined : () => onShow(place)} />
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
  card: { marginTop: spacing.md },
  summary: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  texts: { flex: 1 },
  pay: { gap: spacing.xs, marginBottom: -spacing.sm },
  reason: { flexShrink: 1, textAlign: 'center' },
  way: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
});
