import { BarChart } from '@/charts/BarChart';
import { ChartCard } from '@/charts/ChartCard';

import { SampleChip } from './SampleChip';

const MONTHS = [
  { key: 'expired', label: 'Expired', value: 3, caption: '3 batches', color: 'error' },
  { key: 'oct', label: 'Oct', value: 5, caption: '5 batches' },
  { key: 'nov', label: 'Nov', value: 2, caption: '2 batches' },
  { key: 'dec', label: 'Dec', value: 4, caption: '4 batches' },
];

/** A sample of upright bars of which one has a colour with a meaning. */
export function ExpiryMonths() {
  return (
    <ChartCard
      title="Expiry"
      subtitle="Batches by month; the Expired bar in the error colour"
      right={<SampleChip />}
    >
      <BarChart data={MONTHS} valueType="count" />
    </ChartCard>
  );
}
