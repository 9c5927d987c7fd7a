/*
 * Splits the value of the stock into good, expiring and expired parts, drawn as one bar with a
 * legend from the same segments. The colours are named by meaning here rather than handed out in
 * order.
 */
import { ChartCard } from '@/charts/ChartCard';
import { ChartLegend } from '@/charts/ChartLegend';
import { StackedBar } from '@/charts/StackedBar';
import { STATUS_ICONS } from '@/components/display/icons';

import { SampleChip } from './SampleChip';

/** A sample of parts whose colours have a meaning. */
export function StockHealth({ scale }: { scale: number }) {
  // Only the good stock follows the scale. At 1.35 it grows from 64,250 to 86,737.5, and the other
  // two shrink from about 15% to 11% of the whole.
  const segments = [
    {
      key: 'good',
      label: 'Good stock',
      value: 64_250 * scale,
      color: 'success',
      icon: STATUS_ICONS.success,
    },
    {
      key: 'soon',
      label: 'Expiring soon (at MRP)',
      value: 9800,
      color: 'warning',
      icon: STATUS_ICONS.expiring,
    },
    { key: 'gone', label: 'Expired (at MRP)', value: 1240, color: 'error', icon: STATUS_ICONS.expired },
  ];
  return (
    <ChartCard
      title="Stock health"
      subtitle="Value at MRP, this branch"
      right={<SampleChip />}
      legend={<ChartLegend items={segments} format="inr" />}
    >
      <StackedBar segments={segments} valueType="inr" />
    </ChartCard>
  );
}
