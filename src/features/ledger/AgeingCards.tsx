/*
 * Shows sums owed as a large figure card, joined by a chart card with a stacked bar and its legend
 * while something is owed. The figures in the first card come from `ageing`, but the caller hands
 * in the words and the segments, so it must keep these in step with the sums.
 */
import type { ComponentProps } from 'react';

import { ChartCard } from '@/charts/ChartCard';
import { ChartLegend } from '@/charts/ChartLegend';
import type { ChartSegment } from '@/charts/shares/series';
import { StackedBar } from '@/charts/StackedBar';
import { KpiCard } from '@/components/cards/KpiCard';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';

import type { Ageing } from './ageing';

interface AgeingCardsProps {
  ageing: Ageing;
  /** How the whole sum is shown. */
  total: Omit<ComponentProps<typeof KpiCard>, 'value' | 'size' | 'pills'>;
  /** What is pressing, under the sum. */
  pills: Record<'overdue' | 'week', { text: string; icon?: string }>;
  chart: Omit<ComponentProps<typeof ChartCard>, 'children'>;
  segments: readonly ChartSegment[];
}

/** What is owed on many accounts together, and when it falls due. */
export function AgeingCards({ ageing, total, pills, chart, segments }: AgeingCardsProps) {
  // `amount` decides whether a pill is shown: with 500 overdue and 0 for the week, just the error
  // pill stays.
  const pressing = [
    { ...pills.overdue, tone: 'error', amount: ageing.overdue },
    { ...pills.week, tone: 'warning', amount: ageing.week },
  ] as const;
  return (
    <ResponsiveGrid minItemWidth={340} maxColumns={2}>
      <KpiCard {...total} size="lg" value={ageing.owed} pills={pressing.filter(({ amount }) => amount > 0)} />
      {ageing.owed > 0 && (
        <ChartCard {...chart}>
          <StackedBar height={12} valueType="inr" segments={segments} />
          <ChartLegend format="inr" items={segments} />
        </ChartCard>
      )}
    </ResponsiveGrid>
  );
}
