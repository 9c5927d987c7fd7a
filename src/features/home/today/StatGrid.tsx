/*
 * Lays out four tiles with the figures that lie behind the net sales. They are first listed as
 * data and then drawn by one loop, so their order in the list is their order on screen.
 */
import { KpiCard } from '@/components/cards/KpiCard';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { FadeInView } from '@/components/motion/FadeInView';
import { staggerDelay } from '@/components/motion/Stagger';
import { useT } from '@/i18n/useLanguage';

import { averageBill, type TodaysSales } from '../dashboard/dashboardSummary';

interface StatGridProps {
  sales: TodaysSales;
  maxColumns: number;
  enterIndex: number;
}

/**
 * The least width of a tile, handed to the grid together with the `maxColumns` of the caller.
 */
const NARROWEST_TILE = 132;

/** The figures behind today's net sales. */
export function StatGrid({ sales, maxColumns, enterIndex }: StatGridProps) {
  const t = useT();
  const { creditSales, refunds, returns } = sales;
  // A `key` also names the tile's label text and its test ID, so changing one means changing the
  // `home.stats` text with it. `as const` keeps the keys literal, which lets the label's text key
  // be type-checked.
  const figures = [
    { key: 'gross', icon: 'cash-multiple', value: sales.sales, caption: t('home.stats.grossCaption') },
    {
      key: 'averageBill',
      icon: 'receipt-text-outline',
      value: averageBill(sales),
      caption: t('home.stats.averageCaption'),
    },
    { key: 'credit', icon: 'notebook-outline', value: creditSales, caption: t('home.stats.creditCaption') },
    {
      key: 'refunds',
      icon: 'cash-refund',
      value: refunds,
      caption: t('home.stats.returns', { count: returns }),
    },
  ] as const;

  // `key` is taken out before the rest is spread, since React keeps it for itself and wants it
  // given directly.
  return (
    <FadeInView delay={staggerDelay(enterIndex)}>
      <ResponsiveGrid minItemWidth={NARROWEST_TILE} maxColumns={maxColumns}>
        {figures.map(({ key, ...figure }) => (
          <KpiCard
            key={key}
            {...figure}
            label={t(`home.stats.${key}`)}
            labelLines={2}
            flashKey={figure.value}
            testID={`home-${key}`}
          />
        ))}
      </ResponsiveGrid>
    </FadeInView>
  );
}
