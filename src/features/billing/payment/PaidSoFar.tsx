/*
 * Draws the top of the payment dialog: the amount to pay, a progress bar and the figure that is
 * still missing or too much, along with the note about a changed price. It holds no state about
 * the payment. The caller works out the sums, and the sign of the remaining amount picks the tone,
 * the wording and whether the chip for a full payment appears. The remaining figure goes through a
 * small animated text that dims whenever its value changes.
 */
import type { ComponentProps } from 'react';
import { Animated, StyleSheet, View, type TextStyle } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { MoneyText } from '@/components/display/MoneyText';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { ComesIntoSight } from '@/components/layout/ComesIntoSight';
import { splitPlacement } from '@/components/layout/splitStyle';
import { HIDDEN } from '@/components/motion/hidden';
import { usePulse } from '@/components/motion/useMovingValue';
import { formatInr, type Rupees } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

interface PaidSoFarProps {
  /**
   * May be 0. The progress bar then gets 0 instead of the result of a division by zero.
   */
  payable: Rupees;
  paid: Rupees;
  /** Negative when more is paid than the bill costs. */
  remaining: number;
  /**
   * Tells a bill with at least one payment part from one without. The amount in that part may
   * still be 0.
   */
  isBegun: boolean;
}

/** How much of the bill is paid, and what is missing or too much. */
export function PaidSoFar({ payable, paid, remaining, isBegun }: PaidSoFarProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // With 520 paid on a bill of 500, remaining is -20. The figure then reads 20, without the sign,
  // and the wording and the error colour say that it is too much.
  const isTooMuch = remaining < 0;
  // A bill of 0 has nothing remaining even before there is a payment part. Without isBegun it
  // would be called fully paid at once.
  const isFullyPaid = remaining === 0 && isBegun;
  const tone = isTooMuch ? 'error' : isFullyPaid ? 'success' : 'primary';

  return (
    <View style={styles.paid}>
      <View style={styles.head}>
        <View {...HIDDEN} style={styles.payable}>
          <MoneyText size="headline" symbolScale amount={payable} />
          <Text variant="bodyLarge" style={{ color: colors.onSurfaceVariant }}>
            {t('billing.payment.toPay')}
          </Text>
        </View>
        {isFullyPaid && (
          <StatusChip tone="success" icon="check-circle" label={t('billing.payment.fullyPaid')} />
        )}
      </View>
      <ProgressBar
        value={payable > 0 ? paid / payable : 0}
        tone={tone}
        animate={false}
        label={t('billing.payment.paidOf', { paid: formatInr(paid), total: formatInr(payable) })}
      />
      {remaining !== 0 && (
        <AnimatedNumber
          variant="titleMedium"
          value={Math.abs(remaining)}
          format={(value) =>
            t(isTooMuch ? 'billing.payment.overBill' : 'billing.payment.stillToPay', {
              amount: formatInr(value),
            })
          }
          accessibilityLiveRegion="polite"
          style={isTooMuch && { color: colors.error }}
          testID="pay-remaining"
        />
      )}
    </View>
  );
}

interface PriceChangeProps {
  /** Rupees. */
  was: number;
  now: number;
  /** Undefined where the cashier has to sort out who pays the difference. */
  onTake?: () => void;
}

/** Says that the bill costs something else than the customer was told. */
export function PriceChange({ was, now, onTake }: PriceChangeProps) {
  const t = useT();
  // The same text goes into the note and onto its button. The unformatted price is the key of the
  // wrapper below, so a second change of price mounts the note afresh instead of altering the old
  // one.
  const amount = formatInr(now);
  return (
    <ComesIntoSight key={now} times={1}>
      <InfoNote
        tone="warning"
        accessibilityRole="alert"
        accessibilityLiveRegion="assertive"
        action={onTake && { label: t('billing.payment.takeNewPrice', { amount }), onPress: onTake }}
        testID="pay-price-changed"
      >
        {t('billing.payment.priceChanged', { now: amount, was: formatInr(was) })}
      </InfoNote>
    </ComesIntoSight>
  );
}

/**
 * Takes what Text takes, except for the children, since the content is whatever format makes of
 * the value.
 */
interface AnimatedNumberProps extends Omit<ComponentProps<typeof Text>, 'children' | 'ref'> {
  value: number;
  format?: (value: number) => string;
}

/** A figure that dims for a moment when it changes. */
function AnimatedNumber({
  value,
  format = formatInr,
  variant = 'bodyLarge',
  style,
  ...text
}: AnimatedNumberProps) {
  const opacity = usePulse(value, { from: 0.4, to: 1, duration: 'fast' });
  // The animated view stands between the parent and the text. So the placement has to go to that
  // view, and the rest of the style to the text inside it.
  const [placement, ownStyle] = splitPlacement<TextStyle>(style);
  return (
    <Animated.View style={[placement, { opacity }]}>
      <Text {...text} variant={variant} style={[styles.figure, ownStyle]}>
        {format(value)}
      </Text>
    </Animated.View>
  );
}

/**
 * The tabular figures all have the same width, which keeps a number from shifting sideways when
 * its digits change.
 */
const styles = StyleSheet.create({
  paid: { gap: spacing.sm },
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.sm,
  },
  payable: { flexDirection: 'row', alignItems: 'baseline', gap: spacing.sm },
  figure: { fontVariant: ['tabular-nums'] },
});
