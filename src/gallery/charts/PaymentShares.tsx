/*
 * Turns a list of payments into segments and draws them as a ring or a bar, depending on the width
 * that the card reports. The amounts are scaled first, then given their series and icons, and the
 * total is taken last. The legend and both charts read the same segments, so they cannot disagree.
 */
import { ChartCard } from '@/charts/ChartCard';
import { ChartLegend } from '@/charts/ChartLegend';
import { DonutChart } from '@/charts/DonutChart';
import { assignSeries } from '@/charts/shares/series';
import { StackedBar } from '@/charts/StackedBar';
import { PAYMENT_KIND_META } from '@/components/display/icons';
import { formatInr } from '@/format/money';
import { useAppTheme } from '@/theme/useAppTheme';

import { SampleChip } from './SampleChip';

/**
 * Two entries share the kind Upi, so the key has to tell them apart; the kind only picks the icon.
 */
const PAYMENTS = [
  { key: 'cash', label: 'Cash', kind: 'Cash', value: 3100 },
  { key: 'upi-1', label: 'Paisa UPI', kind: 'Upi', value: 2000 },
  { key: 'upi-2', label: 'Quick UPI', kind: 'Upi', value: 600 },
  { key: 'card', label: 'Card', kind: 'Card', value: 250 },
  { key: 'cheque', label: 'Cheque', kind: 'Cheque', value: 150 },
  { key: 'neft', label: 'NEFT', kind: 'BankTransfer', value: 120 },
];

/** A sample of parts of a whole: a ring where there is room for it, else one bar. */
export function PaymentShares({ scale }: { scale: number }) {
  const { chart } = useAppTheme().app;
  // Rounded one by one before the total is taken, so the total is the sum of whole amounts: at
  // 1.35 that is 8398, where rounding 6220 * 1.35 at the end would give 8397.
  const scaled = PAYMENTS.map((payment) => ({ ...payment, value: Math.round(payment.value * scale) }));
  // A segment without a kind, or with one that the table lacks, gets the icon of Other.
  const segments = assignSeries(scaled).map((segment) => ({
    ...segment,
    icon: PAYMENT_KIND_META[segment.kind ?? ''] ?? PAYMENT_KIND_META.Other,
  }));
  const total = formatInr(segments.reduce((sum, { value }) => sum + value, 0));

  // The summary counts the entries of PAYMENTS, not the segments. The ring needs a card at least
  // donutMinWidth wide.
  return (
    <ChartCard
      title="How customers paid"
      subtitle="Today"
      right={<SampleChip />}
      summary={`${total} paid in ${PAYMENTS.length} ways`}
      legend={<ChartLegend items={segments} format="inr" />}
    >
      {({ cardWidth }) =>
        cardWidth >= chart.donutMinWidth ? (
          <DonutChart segments={segments} valueType="inr" centerLabel="Paid" centerValue={total} />
        ) : (
          <StackedBar segments={segments} valueType="inr" />
        )
      }
    </ChartCard>
  );
}
