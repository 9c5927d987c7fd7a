/*
 * Turns a fixed list of products into ranked rows, each with a bar measured against the best
 * seller.
 */
import { ChartCard } from '@/charts/ChartCard';
import { HorizontalBarList } from '@/charts/HorizontalBarList';
import { formatInr } from '@/format/money';

import { SampleChip } from './SampleChip';

/**
 * The divisor for every bar, so it has to stay the highest value; a larger one would give a
 * fraction above 1.
 */
const MOST_SOLD = 12_400;

/**
 * Kept from highest to lowest, as the rank is just the position.
 */
const PRODUCTS = [
  { name: 'Paracetamol 650 tablet', value: MOST_SOLD, bills: 41 },
  { name: 'Pantoprazole 40 tablet', value: 8100, bills: 17 },
  { name: 'Cetirizine 10 tablet', value: 6350, bills: 22 },
  { name: 'Azithromycin 500 tablet', value: 4200, bills: 9 },
  { name: 'Diclofenac gel', value: 2900, bills: 12 },
];

export function TopProducts({ scale }: { scale: number }) {
  // The fraction leaves the scale out, since it would cancel: 8100 / 12,400 is about 0.65 at any
  // scale. Only the amounts in the text change.
  const rows = PRODUCTS.map(({ name, value, bills }, index) => ({
    key: name,
    rank: index + 1,
    title: name,
    valueText: formatInr(value * scale),
    caption: `${bills} bills`,
    fraction: value / MOST_SOLD,
  }));
  return (
    <ChartCard title="Top products" subtitle="Last 30 days · by value" right={<SampleChip />}>
      <HorizontalBarList rows={rows} onPressRow={() => {}} />
    </ChartCard>
  );
}
