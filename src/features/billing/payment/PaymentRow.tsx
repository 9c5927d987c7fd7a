/*
 * Draws one part of a payment: the choice of method, the amount, and the fields that the chosen
 * method asks for. The row keeps no copy of what is typed. Each input sends a patch to the caller
 * and shows the new value when the part comes back changed. For cash there is also what the
 * customer hands over, with quick amounts, the change to give back and buttons that switch the
 * part to UPI or card. The change appears only when the cash covers this part, in letters that are
 * fitted to the width of its panel.
 */
import type { Ref } from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { SilentIcon } from '@/components/display/SilentIcon';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { ComesIntoSight } from '@/components/layout/ComesIntoSight';
import { useLayoutWidth } from '@/components/layout/useMeasured';
import { FilterChips } from '@/components/lists/FilterChips';
import { FadeInView } from '@/components/motion/FadeInView';
import { creditLeft, type Customer } from '@/features/customers/customer';
import { paymentIcon, type PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { fitFontSize, KEY_AMOUNT_FLOOR } from '@/format/fitText';
import { formatInr, sumOfRupees } from '@/format/money';
import { parseDecimal } from '@/format/typed';
import type { Message } from '@/i18n/message';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { REPLACED_BY_TYPING } from '@/platform/controls';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { amountOf, tenderOptions, paidInstead, type PaymentPart } from './payment';
import type { LoyaltyStanding } from '../quote/saleQuote';

interface PaymentRowProps {
  /**
   * Belongs to the caller. The row never alters it and asks for changes through onChange.
   */
  row: PaymentPart;
  /** The row's place, from 0. The first one can't be removed. */
  index: number;
  methods: readonly PaymentMethod[];
  customer: Customer | null;
  /**
   * Null when nothing is known about the customer's points, and then no chip tells their value.
   */
  points: LoyaltyStanding | null;
  /** What is still to be paid of the whole bill. */
  remaining: number;
  /**
   * Takes just the fields that change. The caller merges them, so a new method leaves the amount,
   * the reference and the cash received in the part.
   */
  onChange: (patch: Partial<PaymentPart>) => void;
  onRemove: () => void;
  referenceError: Message;
  /**
   * Lets the caller move the focus here when the reference is missing. The field exists only for
   * methods that require one.
   */
  referenceRef: Ref<TextInput>;
  /** Called when the return key is pressed in the reference, which is typed last. */
  onDone: () => void;
}

/** One part of the money for a bill. */
export function PaymentRow({
  row,
  index,
  methods,
  customer,
  points,
  remaining,
  onChange,
  onRemove,
  referenceError,
  referenceRef,
  onDone,
}: PaymentRowProps) {
  const t = useT();
  // Counted by place and not by the row's key, so after a removal the following rows move up to
  // the earlier ids.
  const testID = `pay-${index}`;
  // Undefined when the part's method isn't among those offered. The amount can then still be
  // typed, but no field that depends on the method is drawn.
  const method = methods.find(({ id }) => id === row.methodId);

  return (
    <View style={styles.row}>
      <View style={styles.method}>
        <View style={styles.choice}>
          <ChoiceChips
            label={t('billing.payment.paidBy')}
            value={row.methodId}
            options={methods.map(({ id, name, kind }) => ({
              value: id,
              label: localizeWord('method', name),
              icon: paymentIcon(kind),
            }))}
            onChange={(methodId) => onChange({ methodId })}
            testID={`${testID}-method`}
          />
        </View>
        {index > 0 && (
          <AppIconButton
            icon="close"
            accessibilityLabel={t('billing.payment.removePayment', { n: index + 1 })}
            onPress={onRemove}
            style={styles.besideChips}
            testID={`${testID}-remove`}
          />
        )}
      </View>
      <AppTextInput
        label={t('billing.payment.amount')}
        {...REPLACED_BY_TYPING}
        // Whoever splits a payment types next how much of it is paid so.
        autoFocus={index > 0}
        value={row.amount}
        onChangeText={(text) => onChange({ amount: text })}
        keyboardType="decimal-pad"
        testID={`${testID}-amount`}
      />
      {method?.kind === 'Cash' && (
        <CashFields row={row} methods={methods} remaining={remaining} onChange={onChange} testID={testID} />
      )}
      {method?.requiresReference && (
        <AppTextInput
          ref={referenceRef}
          label={t('billing.payment.reference')}
          value={row.reference}
          onChangeText={(text) => onChange({ reference: text })}
          onSubmitEditing={onDone}
          autoCapitalize="characters"
          error={referenceError}
          testID={`${testID}-reference`}
        />
      )}
      {method?.kind === 'Points' && points && (
        <StatusChip
          tone="info"
          label={t('billing.payment.points', {
            points: points.loyaltyPoints,
            amount: formatInr(points.loyaltyValue),
          })}
          testID={`${testID}-points`}
        />
      )}
      {method?.kind === 'Credit' && customer && (
        <StatusChip
          tone="warning"
          numberOfLines={2}
          label={t('billing.payment.onAccount', {
            name: customer.name,
            amount: formatInr(creditLeft(customer)),
          })}
        />
      )}
    </View>
  );
}

interface CashFieldsProps {
  row: PaymentPart;
  /**
   * Needed to find the UPI and card methods that can take the place of cash.
   */
  methods: readonly PaymentMethod[];
  /** What is still to be paid of the whole bill. */
  remaining: number;
  onChange: (patch: Partial<PaymentPart>) => void;
  testID: string;
}

/** What customers say when cash was wrong after all. */
const INSTEAD = [
  { kind: 'Upi', label: 'billing.payment.upiExact' },
  { kind: 'Card', label: 'billing.payment.cardExact' },
] as const;

/** What the customer hands over, and what they get back. */
function CashFields({ row, methods, remaining, onChange, testID }: CashFieldsProps) {
  const t = useT();
  // The amount of this part, not of the bill. With cash as one of several parts, the change is
  // counted against the cash part alone.
  const amount = amountOf(row);
  // Null while the text is no number. The quick amounts compare with the parsed value and not with
  // the text, so typing 500.00 also marks a chip whose value is 500.
  const received = parseDecimal(row.tendered);
  // For a part of 480, receiving 500 shows 20 of change, and receiving 480 shows that there is
  // none. With 400 the panel stays away, so the change is never negative. An amount of 0 doesn't
  // count as covered. This also decides when the field and the panel are brought into sight
  // together.
  const isEnough = amount > 0 && received !== null && received >= amount;

  return (
    <>
      <ComesIntoSight times={isEnough ? 1 : 0}>
        <View style={styles.together}>
          <AppTextInput
            label={t('billing.payment.cashReceived')}
            {...REPLACED_BY_TYPING}
            value={row.tendered}
            onChangeText={(text) => onChange({ tendered: text })}
            keyboardType="decimal-pad"
            testID={`${testID}-tendered`}
          />
          {isEnough && <ChangePanel change={sumOfRupees([received, -amount])} />}
        </View>
      </ComesIntoSight>
      {amount > 0 && (
        <FilterChips
          scroll
          animate={false}
          value={received === null ? null : String(received)}
          options={tenderOptions(amount, t).map(({ key, value, label }) => ({
            value,
            label,
            testID: `${testID}-tender-${key}`,
          }))}
          onChange={(value) => onChange({ tendered: value })}
          accessibilityLabel={t('billing.payment.quickCash')}
        />
      )}
      <ButtonsRow>
        {INSTEAD.map(({ kind, label }) => {
          // A shop without a method of this kind gets no button for it. Pressing one patches this
          // same part, so no second part is added.
          const method = methods.find((other) => other.kind === kind);
          return (
            method && (
              <AppButton
                key={kind}
                size="sm"
                variant="tonal"
                icon={paymentIcon(kind)}
                title={t(label)}
                onPress={() => onChange(paidInstead(row, method, remaining))}
                testID={`${testID}-${kind.toLowerCase()}-exact`}
              />
            )
          );
        })}
      </ButtonsRow>
    </>
  );
}

interface ChangePanelProps {
  /** Rupees. */
  change: number;
}

/**
 * Stands in for the width of the panel until its first layout, so the letters have a sensible size
 * from the start.
 */
const USUAL_WIDTH = 280;
const ICON_SIZE = 28;
/** The icon and the room beside it. */
const BESIDE_TEXT = 40;

/** What the customer gets back, large enough to be read while counting. */
function ChangePanel({ change }: ChangePanelProps) {
  const t = useT();
  const { colors, fonts } = useAppTheme();
  // The width of the whole panel. The icon's share is taken off before the text is fitted.
  const [width, measure] = useLayoutWidth(USUAL_WIDTH);
  // No change gets a sentence of its own instead of an amount of 0, and it is drawn in the smaller
  // variant without the fitted size.
  const text =
    change > 0 ? t('billing.payment.change', { amount: formatInr(change) }) : t('billing.payment.noChange');

  const { fontSize: base, lineHeight } = fonts.kpiLarge;
  // Starts from the theme's size for large figures and goes down as the text gets longer, with the
  // floor as its limit.
  const fontSize = fitFontSize({ text, availableWidth: width - BESIDE_TEXT, base, floor: KEY_AMOUNT_FLOOR });
  // The line height shrinks in the same proportion as the letters. With a base of 32 and a line
  // height of 40, letters of 24 would get 30. Keeping the full height would spread the two lines
  // that are allowed too far apart.
  const large = { fontSize, lineHeight: (lineHeight * fontSize) / base };

  return (
    <FadeInView duration="fast" from={{ opacity: 0.4, translateY: 0, scale: 0.94 }}>
      <View onLayout={measure} style={[styles.panel, { backgroundColor: colors.successContainer }]}>
        <SilentIcon icon="cash" size={ICON_SIZE} color={colors.success} />
        <Text
          variant={change > 0 ? 'kpiLarge' : 'titleMedium'}
          numberOfLines={2}
          accessibilityLiveRegion="polite"
          style={[styles.text, { color: colors.success }, change > 0 && large]}
        >
          {text}
        </Text>
      </View>
    </FadeInView>
  );
}

const styles = StyleSheet.create({
  row: { gap: spacing.md },
  /** Above a keyboard there is hardly room for both. */
  together: { gap: spacing.sm },
  method: { flexDirection: 'row', alignItems: 'flex-start' },
  choice: { flex: 1 },
  besideChips: { marginTop: spacing.xl },
  panel: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.md,
    borderRadius: radius.control,
  },
  text: { flex: 1 },
});
