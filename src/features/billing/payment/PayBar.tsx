/*
 * Lays out the amount to pay and the payment button for the room there is: as a card on a tablet,
 * otherwise as a bar at the foot of the screen. One summary element is built first and then placed
 * in the card, above the button or beside it. The amount comes from a sale that was sent without
 * an answer, or else from the current quote. The card also measures itself and reports the height
 * it covers, and disappears while the keyboard leaves too little room.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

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
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import { layout, maxFontScale, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { PayButton, type ShowProps } from './PayButton';
import { useCounter } from '../counter/useCounter';
import { useOpener } from '../counter/useDialogs';
import { useSellingRights } from '../counter/useSellingRights';
import { DimWhenOutdated } from '../quote/DimWhenOutdated';
import { QuoteMessages } from '../quote/QuoteMessages';
import { useQuote } from '../quote/useQuote';

interface PayBarProps extends ShowProps {
  /** There is room for a card below the bill; else it is a bar at the foot of the screen. */
  isOnTablet: boolean;
}

/** The amount to pay with the button that opens the payment, always in sight. */
export function PayBar({ isOnTablet, onShow }: PayBarProps) {
  const { sizeClass, height, isLow } = useResponsive();
  // A compact screen 680 high that isn't low counts as short, while one of 720 doesn't. A low
  // screen is left out because it has a layout of its own, with the search button in the bar.
  const isShort = sizeClass === 'compact' && !isLow && height < SHORT_HEIGHT;
  // Built once for three possible places: inside the card, as the summary of the bar, or next to
  // the button when the screen is short. In the bar, isShort picks exactly one of the last two, so
  // the amount doesn't appear twice.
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

/** Opens the search for the next product. On its side a phone has no room for the search above the bill. */
function NextProduct() {
  const t = useT();
  const { canAdd } = useSellingRights();
  const { onPress } = useOpener('search');
  // Comes after the hooks, because React needs the same hooks in the same order at each render,
  // also when the rights change.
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
  // The limit grows with the text size. At a scale of 1 the two halves stand side by side from a
  // width of 580, at 1.3 only from 754.
  const isWide = contentWidth >= BESIDE_WIDTH * fontScale;
  const isCramped = useKeyboardCramped();
  // The height counts as 0 until the first layout has been measured.
  const [height = 0, measureHeight] = useMeasured('height');
  // Has to run before the return below. A card that isn't drawn then reports 0, where it would
  // otherwise keep the room of its last height reserved.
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
  /** Whether the summary has only half a row. */
  isShort: boolean;
}

function PayableSummary({ isShort, onShow }: PayableSummaryProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { bills } = useCounter();
  // Counts the lines of the bill, whatever the quantity on each of them.
  const count = useStore(bills, ({ shown }) => shown.lines.length);
  // Undefined unless the bill on screen has a sale that was sent and not answered.
  const sentAt = useStore(bills, ({ shown }) => shown.unanswered?.expectedPayable);
  const pricedAt = useQuote((state) => state.quote?.payable);
  // The amount that was sent wins over a newer price, because that sale may be saved as it went
  // out. Sent at 450 and now priced at 470, the bill still shows 450. A sent amount of 0 counts
  // too, since only null and undefined fall through. With neither amount known a dash is drawn.
  const payable = sentAt ?? pricedAt;

  // These two texts stand above each other to the left of the amount, or are joined into a single
  // line below it when the summary has only half a row.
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

const styles = StyleSheet.create({
  card: { marginTop: spacing.md },
  summary: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  texts: { flex: 1 },
  beside: { flexDirection: 'row', gap: spacing.lg },
  below: { gap: spacing.md },
  half: { flex: 1 },
});
