/*
 * Draws a fixed list of percentages as horizontal bars in a card. It takes no scale, since 100
 * times 1.35 would pass the whole.
 */
import { BarChart } from '@/charts/BarChart';
import { ChartCard } from '@/charts/ChartCard';

import { SampleChip } from './SampleChip';

/**
 * Drawn from the highest to the lowest as listed here; the 0 is a real figure, not a gap.
 */
const LIMITS = [
  { key: 'owner', label: 'Owner', value: 100 },
  { key: 'manager', label: 'Store manager', value: 15 },
  { key: 'pharmacist', label: 'Pharmacist', value: 10 },
  { key: 'operator', label: 'Billing Operator', value: 0 },
];

/** A sample of lying bars, for figures that have names. */
export function DiscountLimits() {
  return (
    <ChartCard title="Discount limits" subtitle="Highest discount each role may give" right={<SampleChip />}>
      <BarChart orientation="horizontal" data={LIMITS} valueType="percent" />
    </ChartCard>
  );
}
