/*
 * Draws the top card of an order's page from the order it is given. OrderHead picks the title, the
 * place of the status chip and either the stepper or a note for an ended order; Figures adds
 * progress, value and delivery date. Figures works these out from the order on each render and
 * draws nothing when it has none of them.
 */
import { StyleSheet, View } from 'react-native';

import { ProgressRing } from '@/charts/ProgressRing';
import { AppCard } from '@/components/cards/AppCard';
import { StatusStepper } from '@/components/cards/StatusStepper';
import { StatusChip } from '@/components/display/StatusChip';
import { statusOf } from '@/components/display/statusTexts';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useResponsive } from '@/components/layout/useResponsive';
import { FadeInView } from '@/components/motion/FadeInView';
import { formatBusinessDate, todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { dueInfo } from './orderTexts';
import {
  hasEnded,
  isAwaited,
  ORDER_STATUS,
  orderProgress,
  orderValue,
  wholePercent,
  type PurchaseOrder,
} from './purchaseOrder';

/**
 * The order of the steps is the order on screen. Closed and Cancelled are missing on purpose of
 * display: an ended order gets a note in place of the stepper.
 */
const STEPS = ['Draft', 'Sent', 'PartlyReceived', 'Received'] as const;

interface OrderHeadProps {
  order: PurchaseOrder;
  /** Whether the page stands beside its list: then no title says the supplier's name. */
  embedded: boolean;
  /** Raised each time the order has moved on here. */
  changes: number;
}

/** The supplier, progress and value of an order. */
export function OrderHead({ order, embedded, changes }: OrderHeadProps) {
  const t = useT();
  const { number, status, supplierName, sentOn, notes } = order;
  // Needed only while the order has no number. A cancelled order then gets its own title, and any
  // other is called a draft.
  const untitled =
    status === 'Cancelled' ? 'purchasing.orders.cancelledOrder' : 'purchasing.orders.draftOrder';
  const sent = sentOn
    ? t('purchasing.orders.sentOn', { date: formatBusinessDate(sentOn) })
    : t('purchasing.orders.notSent');
  // Picks between the two notes for an ended order: one for Closed, the other for the rest.
  const isClosed = status === 'Closed';
  const isPhone = useResponsive().sizeClass === 'compact';

  // Built once and placed either beside the title or, on a compact screen, inside the card. The
  // key remounts the wrapper whenever changes rises, which plays the entrance again; at 0, when
  // the page has just opened, the animation is off.
  const chip = (
    <FadeInView key={changes} enabled={changes > 0} from={{ translateY: 0, scale: 0.9 }}>
      <TableChip size="md" table={ORDER_STATUS} value={status} />
    </FadeInView>
  );

  return (
    <AppCard
      title={number ?? t(untitled)}
      subtitle={embedded ? `${supplierName} · ${sent}` : sent}
      // On a phone the number needs the whole line.
      right={isPhone ? undefined : chip}
    >
      {isPhone && chip}
      {hasEnded(order) ? (
        <InfoNote compact tone="neutral" icon={statusOf(ORDER_STATUS, status).icon}>
          {t(isClosed ? 'purchasing.orders.closedNote' : 'purchasing.orders.cancelledNote')}
        </InfoNote>
      ) : (
        <StatusStepper
          steps={STEPS.map((key) => ({ key, label: ORDER_STATUS[key].label }))}
          current={STEPS.find((step) => step === status)}
        />
      )}
      <Figures order={order} />
      {notes && <Text variant="bodyLarge">{notes}</Text>}
    </AppCard>
  );
}

function Figures({ order }: { order: PurchaseOrder }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { sizeClass } = useResponsive();
  const today = todayIst(useNow());
  const { lines, expectedOn } = order;
  // Null means that there is no progress to speak of and differs from 0, which still shows a ring
  // with 0%. That is why percent is compared with null below and not tested for truth.
  const progress = orderProgress(order);
  const percent = progress === null ? null : wholePercent(progress);
  // One line with a rate is enough to show a value. With no rate at all it stays null, so the card
  // doesn't claim that the order is worth 0.
  const value = lines.some(({ ratePerPack }) => ratePerPack != null) ? orderValue(lines) : null;
  // Only an awaited order gets the due chip. In other cases, or when dueInfo gives nothing, the
  // plain expected date is shown if there is one.
  const due = isAwaited(order) ? dueInfo(expectedOn, today) : null;
  // Without this an empty row would still take up its gap in the card.
  if (percent === null && value === null && !expectedOn) return null;

  return (
    <View style={styles.figures}>
      {percent !== null && (
        <ProgressRing
          value={progress ?? 0}
          size={sizeClass === 'compact' ? 72 : 88}
          tone={percent === 100 ? 'success' : 'primary'}
          centerText={`${percent}%`}
          accessibilityLabel={t('purchasing.orders.percent', { percent })}
        />
      )}
      <View style={styles.facts}>
        {percent !== null && <Text variant="titleMedium">{t('purchasing.orders.percent', { percent })}</Text>}
        {value !== null && (
          <Text variant="bodyLarge" style={styles.digits}>
            {t('purchasing.orders.value', { value: formatInr(value) })}
          </Text>
        )}
        {due ? (
          <StatusChip {...due} />
        ) : (
          expectedOn && (
            <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
              {t('purchasing.orders.expected', { date: formatBusinessDate(expectedOn) })}
            </Text>
          )
        )}
      </View>
    </View>
  );
}

/**
 * Facts take the width that the ring leaves, and figures of equal width keep the amount from
 * shifting as its digits change.
 */
const styles = StyleSheet.create({
  figures: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  facts: { flex: 1, gap: spacing.xs },
  digits: { fontVariant: ['tabular-nums'] },
});
