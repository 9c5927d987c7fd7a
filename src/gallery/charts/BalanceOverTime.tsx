/*
 * Draws a made-up running balance as a filled line in a card. The dates are fixed and only the
 * heights follow the scale, so new sample data changes the amounts and leaves the axis alone.
 */
import { ChartCard } from '@/charts/ChartCard';
import { AreaChart } from '@/charts/LineChart';
import { formatDayLabel } from '@/format/dates';

import { SampleChip } from './SampleChip';

/**
 * The dates lie 8 to 12 days apart. A point without a label of its own gets one made from its
 * date.
 */
const BALANCES: readonly { date: string; balance: number; label?: string }[] = [
  { date: '2026-08-01', balance: 0, label: '1 Aug' },
  { date: '2026-08-09', balance: 2400 },
  { date: '2026-08-20', balance: 5150 },
  { date: '2026-08-28', balance: 3100 },
  { date: '2026-09-06', balance: 6800 },
  { date: '2026-09-18', balance: 4200 },
  { date: '2026-09-29', balance: 7350 },
  { date: '2026-10-10', balance: 6120, label: '10 Oct' },
];

/**
 * Balances are multiplied without rounding: at 1.35, 5150 becomes 6952.5, and the opening 0 stays
 * 0.
 */
export function BalanceOverTime({ scale }: { scale: number }) {
  return (
    <ChartCard title="Balance over time" subtitle="Customer account, running balance" right={<SampleChip />}>
      <AreaChart
        valueType="inr"
        points={BALANCES.map(({ date, balance, label }) => ({
          x: date,
          y: balance * scale,
          label: label ?? formatDayLabel(date),
        }))}
      />
    </ChartCard>
  );
}
