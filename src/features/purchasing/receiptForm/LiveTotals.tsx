import { useDeferredValue } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { AmountRow } from '@/components/display/AmountRow';
import { ReconciliationPill } from '@/components/display/ReconciliationPill';
import { Text } from '@/components/display/Text';
import type { FormLines } from '@/components/forms/useFormLines';
import { useStore } from '@/data/useStore';
import { formatInr, type Rupees } from '@/format/money';
import { parseDecimal } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { lineValue, type ReceiptFormLine } from './receiptLine';
import { isRounding } from '../receipts/goodsReceipt';

interface TotalsProps {
  lines: FormLines<ReceiptFormLine>;
  /** The total on the supplier's bill, as typed. */
  printedTotal: string;
  /** Whether the supplier has no GSTIN. */
  isUnregistered: boolean;
}

/** The totals of the bill so far. They follow as soon as the typed digit is on screen. */
function useTotals({ lines, printedTotal, isUnregistered }: TotalsProps) {
  const typed = useDeferredValue(useStore(lines, (state) => state.lines));
  const totals = liveTotals(typed, isUnregistered);
  const printed = parseDecimal(printedTotal);
  return {
    ...totals,
    printed: Number.isNaN(printed) ? null : printed,
    difference: differenceFrom(printedTotal, totals.withGst),
  };
}

/** The totals of a bill in two lines, always in sight above Save. */
export function BriefTotals(props: TotalsProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { items, beforeGst, printed, difference } = useTotals(props);
  return (
    <View style={styles.summary}>
      <View style={styles.figures}>
        <Text variant="titleMedium" style={styles.digits}>
          {t('purchasing.receiptForm.summaryLine', {
            items: t('purchasing.receiptForm.items', { count: items }),
            amount: formatInr(beforeGst),
          })}
        </Text>
        <Text variant="bodyMedium" style={[styles.digits, { color: colors.onSurfaceVariant }]}>
          {printed === null
            ? t('purchasing.receiptForm.noInvoiceTotal')
            : t('purchasing.receiptForm.invoiceLine', { amount: formatInr(printed) })}
        </Text>
      </View>
      <ReconciliationPill compact approximate difference={difference} />
    </View>
  );
}

/** The totals of a bill while it is typed. */
export function LiveTotals(props: TotalsProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { beforeGst, withGst, printed } = useTotals(props);
  return (
    <AppCard
      title={t('purchasing.receiptForm.liveTotals')}
      subtitle={t('purchasing.receiptForm.liveTotalsSubtitle')}
    >
      <AmountRow label={t('purchasing.receiptForm.beforeGstApprox')} amount={beforeGst} />
      {withGst === null ? (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('purchasing.receiptForm.gstFromMaster')}
        </Text>
      ) : (
        <AmountRow label={t('purchasing.receiptForm.withGstApprox')} amount={withGst} />
      )}
      {printed !== null && (
        <AmountRow strong label={t('purchasing.receiptForm.invoiceTotalShort')} amount={printed} />
      )}
    </AppCard>
  );
}

/** The bill so far. */
interface Totals {
  /** Lines that have a product. */
  items: number;
  beforeGst: number;
  /** Null while the tax master decides about a line, or one isn't complete. */
  withGst: Rupees | null;
}

/** Adds up the typed lines of a bill. A supplier who isn't registered charges no GST. */
export function liveTotals(lines: readonly ReceiptFormLine[], isUnregistered = false): Totals {
  const known = lines.filter(({ product }) => product);
  const totals = { items: known.length, beforeGst: 0, withGst: known.length > 0 ? 0 : null };
  return known.reduce<Totals>(({ items, beforeGst, withGst }, line) => {
    const [value, rate] = [lineValue(line), knownRate(line, isUnregistered)];
    return {
      items,
      beforeGst: beforeGst + (value ?? 0),
      withGst:
        withGst === null || value === null || rate === null ? null : withGst + value * (1 + rate / 100),
    };
  }, totals);
}

/**
 * The printed total less the one of the lines, without the bill's rounding; null until both are
 * known.
 */
export function differenceFrom(printedTotal: string, withGst: Rupees | null): Rupees | null {
  const printed = parseDecimal(printedTotal);
  if (printed === null || Number.isNaN(printed) || withGst === null) return null;
  const difference = Math.round((printed - withGst) * 100) / 100;
  return isRounding(difference) ? 0 : difference;
}

/** The GST percent as far as the form knows it; null when the tax master decides. */
function knownRate(
  { gstMode, treatment, ratePercent }: ReceiptFormLine,
  isUnregistered: boolean,
): number | null {
  if (gstMode === 'master') return isUnregistered ? 0 : null;
  if (treatment !== 'Taxable') return 0;
  const rate = parseDecimal(ratePercent);
  return Number.isNaN(rate) ? null : rate;
}

const styles = StyleSheet.create({
  summary: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  figures: { flexGrow: 1, flexShrink: 1 },
  digits: { fontVariant: ['tabular-nums'] },
});
