/*
 * Draws today's payments as shares of a whole, as a ring on a wide card and as a single bar on a
 * narrow one. Chart, legend and spoken summary all use the same segments, so they agree on names
 * and amounts. Collections on older bills stay out of the shares and get a row of their own in the
 * footer.
 */
import { ChartCard } from '@/charts/ChartCard';
import { ChartLegend } from '@/charts/ChartLegend';
import { DonutChart } from '@/charts/DonutChart';
import { StackedBar } from '@/charts/StackedBar';
import { AmountRow } from '@/components/display/AmountRow';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import { paymentSegments, paymentsSummary } from './salesTexts';
import type { TodaysSales } from '../dashboard/dashboardSummary';

/** How customers paid today, and what they paid of older bills. */
export function PaymentMixCard({ sales, enterIndex }: { sales: TodaysSales; enterIndex: number }) {
  const t = useT();
  const { chart } = useAppTheme().app;
  const { payments, collections } = sales;
  const segments = paymentSegments(payments);
  // Added up from the segments, not taken from the net sales, so the middle of the ring matches
  // its parts: 10,000 in cash and 8400 by UPI give ₹18,400.00.
  const total = formatInr(segments.reduce((sum, { value }) => sum + value, 0));

  // The choice between ring and bar is made in the child function, because the card's width is
  // known only there.
  return (
    <ChartCard
      title={t('home.payments.title')}
      subtitle={t('home.payments.subtitle')}
      status={segments.length > 0 ? 'ready' : 'empty'}
      empty={{ icon: 'cash-check', title: t('home.payments.empty') }}
      accessibilitySummary={paymentsSummary(segments)}
      legend={<ChartLegend items={segments} format="inr" />}
      enterIndex={enterIndex}
      footer={
        collections > 0 ? <AmountRow label={t('home.payments.collected')} amount={collections} /> : undefined
      }
      testID="home-payments"
    >
      {({ cardWidth }) =>
        cardWidth >= chart.donutMinWidth ? (
          <DonutChart
            segments={segments}
            valueType="inr"
            centerLabel={t('home.payments.paid')}
            centerValue={total}
          />
        ) : (
          <StackedBar segments={segments} valueType="inr" />
        )
      }
    </ChartCard>
  );
}
