/*
 * Draws the month's taxable sales by kind of buyer, with the credit notes as a fourth part, from
 * figures that the caller has already summed. One list of segments feeds the legend, the spoken
 * summary and the chart, so these agree with each other. The width of the card decides between a
 * donut, with the net total in its middle, and a stacked bar.
 */
import { ChartCard } from '@/charts/ChartCard';
import { ChartLegend } from '@/charts/ChartLegend';
import { DonutChart } from '@/charts/DonutChart';
import { assignSeries } from '@/charts/shares/series';
import { spokenShare } from '@/charts/shares/shareText';
import { StackedBar } from '@/charts/StackedBar';
import { formatInr, sumOfRupees } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import type { GstFigures } from './gstReturns';

interface CompositionCardProps {
  figures: GstFigures;
  monthLabel: string;
}

/** To whom the month's taxable sales went, and how much of them came back. */
export function CompositionCard({ figures, monthLabel }: CompositionCardProps) {
  const t = useT();
  const { chart } = useAppTheme().app;
  const { b2b, b2cs, b2cl } = figures;
  // A part of a chart needs a positive size, so the sign goes here and comes back as -returned in
  // the total of the donut.
  const returned = Math.abs(figures.creditNotes);
  const segments = assignSeries([
    { key: 'b2b', label: t('reports.gst.mix.b2b'), value: b2b, series: 'chart1' },
    { key: 'b2cs', label: t('reports.gst.mix.b2cSmall'), value: b2cs, series: 'chart2' },
    { key: 'b2cl', label: t('reports.gst.mix.b2cLarge'), value: b2cl, series: 'chart3' },
    { key: 'cdn', label: t('reports.gst.mix.creditNotes'), value: returned, series: 'chart4' },
  ]);
  // Credit notes add to this sum: sales of 1,00,000 with 10,000 returned make 1,10,000, so the
  // returns' share is about 9%, while the middle of the donut says 90,000.
  const all = segments.reduce((sum, { value }) => sum + value, 0);
  const parts = segments.map(({ label, value }) =>
    t('reports.gst.mix.spokenPart', { label, amount: formatInr(value), share: spokenShare(value / all) }),
  );
  return (
    <ChartCard
      title={t('reports.gst.mix.title')}
      subtitle={t('reports.gst.mix.subtitle', { month: monthLabel })}
      status={segments.length > 0 ? 'ready' : 'empty'}
      empty={{
        icon: 'chart-donut',
        title: t('reports.gst.mix.emptyTitle'),
        body: t('reports.gst.mix.emptyBody'),
      }}
      accessibilitySummary={t('reports.gst.mix.spoken', { month: monthLabel, parts: parts.join('; ') })}
      legend={<ChartLegend items={segments} format="inr" />}
      testID="gst-mix"
    >
      {({ cardWidth }) =>
        cardWidth >= chart.donutMinWidth ? (
          <DonutChart
            segments={segments}
            valueType="inr"
            centerLabel={t('reports.gst.mix.center')}
            centerValue={formatInr(sumOfRupees([b2b, b2cs, b2cl, -returned]))}
          />
        ) : (
          <StackedBar segments={segments} valueType="inr" />
        )
      }
    </ChartCard>
  );
}
