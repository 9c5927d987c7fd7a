/*
 * Sets the tax on the month's sales beside the tax credit from purchases, as two meters and as a
 * table of four amounts. SummaryCard takes the two tax totals from the figures and the other two
 * amounts straight from the GSTR-3B report. It gives both meters one common scale, and TaxMeter
 * draws one amount against it.
 */
import { StyleSheet, View } from 'react-native';

import { ChartCard } from '@/charts/ChartCard';
import { ProgressBar } from '@/charts/ProgressBar';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { formatInr, type Rupees } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { Gstr3bReport, GstFigures } from './gstReturns';

interface SummaryCardProps {
  gstr3b: Gstr3bReport;
  figures: GstFigures;
  monthLabel: string;
}

/** The tax on the month's sales beside what was paid on purchases. */
export function SummaryCard({ gstr3b, figures, monthLabel }: SummaryCardProps) {
  const t = useT();
  // Both are sums over igst, cgst, sgst and cess: 2,250 of cgst and 2,250 of sgst make an output
  // tax of 4,500.
  const { outputTax, inputCredit } = figures;
  // The larger amount fills its bar and the other is drawn in proportion: with 4,500 and 1,500 the
  // bars stand at 1 and one third.
  const largest = Math.max(outputTax, inputCredit);
  // The order here is the order of the table. The labels serve as the row keys there, so they have
  // to differ from each other in every language.
  const rows = [
    { label: t('reports.gst.summary.outwardTaxable'), amount: gstr3b.outwardTaxable.taxable },
    { label: t('reports.gst.summary.outputTaxFull'), amount: outputTax },
    { label: t('reports.gst.summary.nilExempt'), amount: gstr3b.outwardNilExempt },
    { label: t('reports.gst.summary.inputCredit'), amount: inputCredit },
  ];
  return (
    <ChartCard
      title={t('reports.gst.summary.title')}
      subtitle={monthLabel}
      accessibilitySummary={t('reports.gst.summary.spoken', {
        output: formatInr(outputTax),
        input: formatInr(inputCredit),
      })}
      table={rows.map(({ label, amount }) => ({ key: label, label, value: formatInr(amount) }))}
      testID="gst-summary"
    >
      <View style={styles.meters}>
        <TaxMeter
          label={t('reports.gst.summary.outputTax')}
          caption={t('reports.gst.summary.outputCaption')}
          amount={outputTax}
          largest={largest}
          tone="chart1"
        />
        <TaxMeter
          label={t('reports.gst.summary.inputCredit')}
          caption={t('reports.gst.summary.inputCaption')}
          amount={inputCredit}
          largest={largest}
          tone="chart2"
        />
      </View>
    </ChartCard>
  );
}

interface TaxMeterProps {
  label: string;
  caption: string;
  /**
   * Shown in full as text and also spoken, so the exact amount doesn't depend on reading the bar.
   */
  amount: Rupees;
  /** The amount that fills a whole bar. */
  largest: number;
  tone: 'chart1' | 'chart2';
}

/**
 * Two meters can be compared only when they get the same largest amount. If that is 0, the bar is
 * set to 0, because 0 / 0 would give NaN.
 */
function TaxMeter({ label, caption, amount, largest, tone }: TaxMeterProps) {
  const { colors } = useAppTheme();
  return (
    <View style={styles.meter}>
      <View style={styles.figure}>
        <View style={styles.texts}>
          <Text variant="titleMedium">{label}</Text>
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {caption}
          </Text>
        </View>
        <MoneyText variant="titleLarge" amount={amount} />
      </View>
      <ProgressBar
        height={12}
        value={largest > 0 ? amount / largest : 0}
        tone={tone}
        accessibilityLabel={`${label}, ${formatInr(amount)}`}
      />
    </View>
  );
}

/**
 * The texts take the width that the amount leaves, so a long caption wraps instead of pushing the
 * amount out.
 */
const styles = StyleSheet.create({
  meters: { gap: spacing.lg },
  meter: { gap: spacing.sm },
  figure: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  texts: { flex: 1 },
});
