/*
 * Takes the cash a customer hands over for one part of a payment and shows what to give back. The
 * text in row.tendered is the single source: typing and the quick amounts both write it through
 * onChange, and the change is worked out anew on each render. Two more buttons turn the part into
 * another payment method for the full sum. Nothing is stored here, so the owner has to merge each
 * patch into the row.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ComesIntoSight } from '@/components/layout/ComesIntoSight';
import { useLayoutWidth } from '@/components/layout/useMeasured';
import { FilterChips } from '@/components/lists/FilterChips';
import { FadeInView } from '@/components/motion/FadeInView';
import { paymentIcon, type PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { fitFontSize, KEY_AMOUNT_FLOOR } from '@/format/fitText';
import { formatInr } from '@/format/money';
import { parseDecimal } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { cashOptions } from './cashOptions';
import { amountOf, toPaisa, type PaymentPart } from './paymentParts';

interface CashFieldsProps {
  row: PaymentPart;
  methods: readonly PaymentMethod[];
  /** Of the whole bill. */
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
export function CashFields({ row, methods, remaining, onChange, testID }: CashFieldsProps) {
  const t = useT();
  const amount = amountOf(row);
  // Null while the text is no number, which is kept apart from 0: then there is no change panel
  // and no quick amount is marked.
  const received = parseDecimal(row.tendered);

  // The change shows once the cash covers a part above zero: 500 for 430 gives 70, and exactly 430
  // gives 0, which reads as no change. The difference goes through toPaisa because subtracting
  // decimals can leave a tail, as 0.3 - 0.1 gives 0.19999999999999998. The quick amounts are
  // matched as text, so a typed "500.00" is first made "500" by way of the number.
  return (
    <>
      <AppTextInput
        label={t('billing.payment.cashReceived')}
        value={row.tendered}
        onChangeText={(text) => onChange({ tendered: text })}
        keyboardType="decimal-pad"
        testID={`${testID}-tendered`}
      />
      {amount > 0 && received !== null && received >= amount && (
        <ComesIntoSight times={1}>
          <ChangePanel change={toPaisa(received - amount)} />
        </ComesIntoSight>
      )}
      {amount > 0 && (
        <FilterChips
          animate={false}
          value={received === null ? null : String(received)}
          options={cashOptions(amount, t).map(({ key, value, label }) => ({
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
          // Undefined when the shop has no method of this kind, and the button is then left out.
          const method = methods.find((other) => other.kind === kind);
          // The other method takes over this part and whatever is still unpaid: a part of 300 with
          // 200 remaining becomes 500. Method, amount and tendered change in one patch, so the row
          // is never seen half switched, and tendered is emptied since it belongs to cash.
          return (
            method && (
              <AppButton
                key={kind}
                size="sm"
                variant="tonal"
                icon={paymentIcon(kind)}
                title={t(label)}
                onPress={() =>
                  onChange({
                    methodId: method.id,
                    amount: String(toPaisa(amount + remaining)),
                    tendered: '',
                  })
                }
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
 * Stands in for the panel's width until the first layout has been measured.
 */
const USUAL_WIDTH = 280;
const ICON_SIZE = 28;
/** The icon and the room beside it. */
const BESIDE_TEXT = 40;

/** What the customer gets back, large enough to be read while counting. */
function ChangePanel({ change }: ChangePanelProps) {
  const t = useT();
  const { colors, fonts } = useAppTheme();
  const [width, measure] = useLayoutWidth(USUAL_WIDTH);
  // Zero has words of its own instead of an amount, and so would anything below it.
  const text =
    change > 0 ? t('billing.payment.change', { amount: formatInr(change) }) : t('billing.payment.noChange');

  const { fontSize: base, lineHeight } = fonts.kpiLarge;
  // The room for text is the panel less the icon: 280 - 40 = 240 before measuring. A long amount
  // gets a smaller size, with KEY_AMOUNT_FLOOR given as the floor.
  const fontSize = fitFontSize({ text, availableWidth: width - BESIDE_TEXT, base, floor: KEY_AMOUNT_FLOOR });
  // Line height shrinks in step with the font: if 40 came with 48, a fitted 30 would get 36.
  const large = { fontSize, lineHeight: (lineHeight * fontSize) / base };

  // The fitted size is applied only when there is change; otherwise it would override the smaller
  // titleMedium. The polite live region lets a new amount be read out without cutting off other
  // speech.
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
  panel: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.md,
    borderRadius: radius.control,
  },
  text: { flex: 1 },
});
