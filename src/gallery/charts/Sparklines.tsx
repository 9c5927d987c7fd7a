/*
 * Draws two small trends from the tail of the shared daily series: net sales over 7 days and the
 * number of bills over 14. Both end on today, whose figures are partial, so a dip at the end need
 * not be a poor day.
 */
import { Sparkline } from '@/charts/Sparkline';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { SampleChip } from './SampleChip';
import type { SampleDay } from './sampleSales';

/**
 * The days have to come oldest first, because slice with a negative start takes the last ones. A
 * shorter series is drawn whole, and the captions would then no longer fit.
 */
export function Sparklines({ days }: { days: readonly SampleDay[] }) {
  const { colors } = useAppTheme();
  return (
    <ResponsiveGrid minItemWidth={240} maxColumns={2} gap={spacing.lg}>
      <AppCard variant="hero" title="Net sales today" right={<SampleChip />}>
        <Sparkline values={days.slice(-7).map(({ netSales }) => netSales)} />
        <Text variant="bodySmall" style={{ color: colors.onHeroVariant }}>
          Last 7 days · today so far
        </Text>
      </AppCard>
      <AppCard title="Bills" right={<SampleChip />}>
        <Sparkline
          values={days.slice(-14).map(({ invoices }) => invoices)}
          color="chart2"
          entrance="wipe"
          fillOpacity={0.12}
        />
        <Text variant="bodySmall" style={{ color: colors.onSurfaceVariant }}>
          Last 14 days
        </Text>
      </AppCard>
    </ResponsiveGrid>
  );
}
