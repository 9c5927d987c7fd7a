/*
 * Turns the day's payments into coloured segments and shows them as a donut, or as a stacked bar
 * when the card is too narrow for one. The same segments feed the chart, the legend and the spoken
 * summary, so the three agree. Money collected for older bills stays out of the chart and its
 * total and appears in the footer, if there was any.
 */
import { ChartCard } from '@/charts/ChartCard';
import { ChartLegend } from '@/charts/ChartLegend';
import { DonutChart } from '@/charts/DonutChart';
import { assignSeries } from '@/charts/shares/series';
import { spokenShare } from '@/charts/shares/shareText';
import { StackedBar } from '@/charts/StackedBar';
import { AmountRow } from '@/components/display/AmountRow';
import { PAYMENT_KIND_META } from '@/components/display/icons';
import { formatInr } from '@/format/money';
import { localizeWord } from '@/i18n/serverWords';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import type { TodaysSales } from './dashboardSummary';

/** How customers paid today, and what they paid of older bills. */
export function PaymentMixCard({ sales, enterIndex }: { sales: TodaysSales; enterIndex: number }) {
  const t = useT();
  const { chart } = useAppTheme().app;
  const { payments, collections } = sales;
  const segments = paymentSegments(payments);
  // Summed from the segments rather than taken from the sales, so the figure in the donut's centre
  // matches the parts drawn around it. Collections aren't included.
  const total = segments.reduce((sum, { value }) => sum + value, 0);

  return (
    <ChartCard
      title={t('home.payments.title')}
      subtitle={t('home.payments.subtitle')}
      status={segments.length > 0 ? 'ready' : 'empty'}
      empty={{ icon: 'cash-check', title: t('home.payments.empty') }}
      accessibilitySummary={paymentsSummary(t, segments, total)}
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
            centerValue={formatInr(total)}
          />
        ) : (
          <StackedBar segments={segments} valueType="inr" />
        )
      }
    </ChartCard>
  );
}

/** The day's payments by method: the main ones in colours, the rest as one. */
export function paymentSegments(payments: TodaysSales['payments'] = []) {
  // Missing payments default to an empty list, which ends in the card's empty state. The key joins
  // method and kind, so one method recorded under two kinds yields two distinct keys.
  const ways = payments.map(({ method, kind, amount }) => ({
    key: `${method}-${kind}`,
    label: localizeWord('method', method),
    value: amount,
    kind,
  }));
  // A segment may come back without a kind, or with one that has no icon of its own. Both cases
  // fall back to the icon for Other.
  return assignSeries(ways).map((segment) => ({
    ...segment,
    icon: PAYMENT_KIND_META[segment.kind ?? ''] ?? PAYMENT_KIND_META.Other,
  }));
}

function paymentsSummary(t: Translate, segments: ReturnType<typeof paymentSegments>, total: number): string {
  // Leaving here on a zero total also keeps the share below from dividing by zero.
  if (total <= 0) return t('home.payments.none');
  // The share is a fraction of the total: 750 out of 1000 is passed on as 0.75.
  const list = segments.map(({ label, value }) =>
    t('home.payments.item', { method: label, amount: formatInr(value), share: spokenShare(value / total) }),
  );
  return t('home.payments.summary', { list: list.join('; ') });
}
