import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { MoneyText } from '@/components/display/MoneyText';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useBottomCover } from '@/components/layout/useBottomCover';
import { useKeyboardCramped } from '@/components/layout/useKeyboard';
import { useMeasured } from '@/components/layout/useMeasured';
import { useResponsive } from '@/components/layout/useResponsive';
import { useAction } from '@/data/useAction';
import { useStore } from '@/data/useStore';
import { formatInr } from '@/format/money';
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import { useMainButton } from '@/platform/mainButton';
import { useIsOffline } from '@/platform/useIsOffline';
import { useAuth } from '@/session/useAuth';
import { layout, maxFontScale, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { whyPayIsDisabled, type BillPlace } from './whyPayIsDisabled';
import type { PaidSale } from '../bill/saleRequest';
import { useCounter } from '../counter/useCounter';
import { useDialogs, useOpener } from '../counter/useDialogs';
import { useSellingRights } from '../counter/useSellingRights';
import { isCurrent } from '../quote/createQuoteLoop';
import { DimWhenOutdated } from '../quote/DimWhenOutdated';
import { QuoteMessages } from '../quote/QuoteMessages';
import { namedRefusal } from '../quote/refusalTexts';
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
  const { sizeClass, height, isLow } = useResponsive();
  const isShort = sizeClass === 'compact' && !isLow && height < SHORT_HEIGHT;
  const summary = <PayableSummary isShort={isShort} onShow={onShow} />;
  if (isOnTablet) return <PayCard onShow={onShow}>{summary}</PayCard>;
  return (
    <StickyActionBar hideOnKeyboard summary={!isShort && summary} testID="billing-bar">
      {isLow && <NextProduct />}
      <PayButton beside={isShort && summary} onShow={onShow} />
    </StickyActionBar>
  );
}

/** On a phone with less than this the amount and the button share a row, and the bill has the other one. */
const SHORT_HEIGHT = 700;
/** In larger letters they need a row each. */
const ONE_ROW_TEXTS = 1.15;

/** On its side a phone has no room for the search above the bill. */
function NextProduct() {
  const t = useT();
  const { canAdd } = useSellingRights();
  const { onPress } = useOpener('search');
  if (!canAdd) return null;
  return (
    <AppIconButton
      variant="tonal"
      size="lg"
      icon="magnify"
      accessibilityLabel={t('billing.counter.searchShort')}
      accessibilityHint={t('billing.counter.searchHint')}
      onPress={onPress}
      testID="billing-bar-add"
    />
  );
}

/** At the normal text size, for the largest amounts that a shop takes. */
const BESIDE_WIDTH = 580;

function PayCard({ onShow, children }: ShowProps & { children: ReactNode }) {
  const { contentWidth, fontScale } = useResponsive();
  const isWide = contentWidth >= BESIDE_WIDTH * fontScale;
  const isCramped = useKeyboardCramped();
  const [height = 0, measureHeight] = useMeasured('height');
  useBottomCover(isCramped ? 0 : height + layout.gutterTablet);

  if (isCramped) return null;
  return (
    <View onLayout={measureHeight} style={styles.card}>
      <AppCard>
        <QuoteMessages />
        <View style={isWide ? styles.beside : styles.below}>
          <View style={isWide && styles.half}>{children}</View>
          <View style={isWide && styles.half}>
            <PayButton hasMessages onShow={onShow} />
          </View>
        </View>
      </AppCard>
    </View>
  );
}

interface PayableSummaryProps extends ShowProps {
  /** It has half a row. */
  isShort: boolean;
}

function PayableSummary({ isShort, onShow }: PayableSummaryProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { bills } = useCounter();
  const count = useStore(bills, ({ shown }) => shown.lines.length);
  const sentAt = useStore(bills, ({ shown }) => shown.unanswered?.expectedPayable);
  const pricedAt = useQuote((state) => state.quote?.payable);
  const payable = sentAt ?? pricedAt;

  const toPay = t('billing.details.toPay');
  const items = t('billing.counter.itemsCount', { count });
  const detail = { color: colors.onSurfaceVariant };

  return (
    <View>
      <View style={styles.summary}>
        {!isShort && (
          <View style={styles.texts}>
            <Text variant="titleMedium">{toPay}</Text>
            <Text variant="bodyMedium" style={detail}>
              {items}
            </Text>
          </View>
        )}
        {payable === undefined ? (
          <Text
            variant="kpiLarge"
            maxFontSizeMultiplier={maxFontScale.kpi}
            style={isShort && styles.texts}
            testID="billing-payable"
          >
            —
          </Text>
        ) : (
          <DimWhenOutdated style={isShort && styles.texts}>
            <MoneyText fit={isShort} size="headline" amount={payable} testID="billing-payable" />
          </DimWhenOutdated>
        )}
        <AppIconButton
          icon="chevron-down"
          size={isShort ? 'sm' : 'md'}
          accessibilityLabel={t('billing.details.show')}
          onPress={() => onShow('details')}
          testID="billing-show-details"
        />
      </View>
      {isShort && (
        <Text variant="bodyMedium" numberOfLines={1} style={detail}>
          {metaLine(toPay, items)}
        </Text>
      )}
    </View>
  );
}

interface PayButtonProps extends ShowProps {
  /** What the server has to say stands beside the button, and needs no way there. */
  hasMessages?: boolean;
  /** Shares the row with the button, and says the amount in its place. */
  beside?: ReactNode;
}

/**
 * Opens the payment only at a price that holds; else it says what is missing, and leads there. A sale that nobody has
 * answered is sent again instead.
 */
function PayButton({ hasMessages = false, beside, onShow }: PayButtonProps) {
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
    if (isRefused) void quote.askAgain();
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
      {/* Its room stays, or the button would jump at every new price. */}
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
  card: { marginTop: spacing.md },
  summary: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  texts: { flex: 1 },
  pay: { gap: spacing.xs, marginBottom: -spacing.sm },
  shared: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  /** The button keeps its place whatever stands beside it. */
  lowPay: { flexDirection: 'row-reverse', alignItems: 'center', gap: spacing.md },
  beside: { flexDirection: 'row', gap: spacing.lg },
  below: { gap: spacing.md },
  half: { flex: 1 },
  reason: { flexShrink: 1, textAlign: 'center' },
  way: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
});
