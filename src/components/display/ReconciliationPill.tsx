/*
 * Compares a difference with half a paisa and draws one of two verdicts from it. A match shows the
 * invoice total in the success colours, anything else the difference itself in the warning
 * colours. The difference is first turned into a number, and without a finite one nothing is
 * drawn.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { STATUS_ICONS } from './icons';
import { MoneyText } from './MoneyText';
import { SilentIcon } from './SilentIcon';
import { Text } from './Text';

interface ReconciliationPillProps {
  /** Rupees by which the two totals differ; nothing is shown until it is known. */
  difference?: number | string | null;
  /** The total that is shown while the two agree. */
  invoiceTotal?: number | null;
  /**
   * Set on the amount only while it shows a difference; on a match the amount has no test ID.
   */
  differenceTestID?: string;
  /** Makes the pill small enough for a summary bar. */
  compact?: boolean;
  /** Marks the amount with "≈". */
  approximate?: boolean;
  style?: StyleProp<ViewStyle>;
}

/**
 * Anything smaller rounds to zero paise, so it is treated as noise of the arithmetic and not as a
 * difference.
 */
const HALF_A_PAISA = 0.005;

/** Whether a supplier's bill adds up to the total printed on it. */
export function ReconciliationPill({
  difference,
  invoiceTotal,
  differenceTestID,
  compact = false,
  approximate = false,
  style,
}: ReconciliationPillProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // `Number('')` and `Number(null)` are both 0, which would read as a match before anything is
  // known. Both are therefore sent to NaN, as undefined is; a text such as "-0.4" becomes -0.4.
  const amount = difference === '' ? NaN : Number(difference ?? NaN);
  if (!Number.isFinite(amount)) return null;

  // The sign plays no part in the verdict, but a negative difference keeps its minus when shown.
  const matches = Math.abs(amount) < HALF_A_PAISA;
  const textColor = { color: matches ? colors.onSuccessContainer : colors.onWarningContainer };
  const fontScaleCap = compact ? maxFontScale.chip : undefined;
  // Only the wording of a difference has a shorter form; a match reads the same in both sizes.
  const differs = compact ? 'common.reconcile.differsBy' : 'common.reconcile.differsFromInvoice';
  // On a match the invoice total may be missing, and then the verdict stands without an amount. A
  // total of 0 is still shown, as the check below is for null and undefined only.
  const shownAmount = matches ? invoiceTotal : amount;

  return (
    <View
      style={[
        styles.pill,
        compact ? styles.compact : styles.full,
        { backgroundColor: matches ? colors.successContainer : colors.warningContainer },
        style,
      ]}
    >
      <SilentIcon
        icon={matches ? STATUS_ICONS.matches : STATUS_ICONS.warning}
        size={compact ? 16 : 20}
        color={matches ? colors.success : colors.warning}
      />
      <Text
        variant={compact ? 'labelLarge' : 'bodyMedium'}
        maxFontSizeMultiplier={fontScaleCap}
        style={[styles.verdict, textColor]}
      >
        {t(matches ? 'common.reconcile.matches' : differs)}
      </Text>
      {approximate && (
        <Text variant="labelLarge" maxFontSizeMultiplier={fontScaleCap} style={textColor}>
          ≈
        </Text>
      )}
      {shownAmount != null && (
        <MoneyText
          amount={shownAmount}
          variant="labelLarge"
          style={[styles.amount, textColor, approximate && styles.afterApproximate]}
          testID={matches ? undefined : differenceTestID}
        />
      )}
    </View>
  );
}

/**
 * The row wraps, so in a narrow place the amount moves to the next line whole, while the verdict
 * may shrink. The negative margin of `afterApproximate` takes back part of the column gap: `sm`
 * plus `xs - sm` leaves just `xs` between "≈" and the amount.
 */
const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    alignSelf: 'flex-start',
    maxWidth: '100%',
    columnGap: spacing.sm,
    paddingHorizontal: spacing.md,
  },
  full: { minHeight: 40, paddingVertical: spacing.sm, borderRadius: radius.control },
  compact: { minHeight: 32, borderRadius: radius.pill },
  verdict: { flexShrink: 1 },
  amount: { flexShrink: 0 },
  afterApproximate: { marginLeft: spacing.xs - spacing.sm },
});
