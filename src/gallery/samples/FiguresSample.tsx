/*
 * Shows figure tiles in a grid, a large tile with pills, and chips for changes over time. The
 * tiles cover a plain number, a count, a loading tile without a value and a value given as a
 * ready-made element. A button at the end raises a counter that is passed to the sales tile as its
 * flash key.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { KpiCard } from '@/components/cards/KpiCard';
import { DeltaChip } from '@/components/display/DeltaChip';
import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';

import { WrappedRow } from '../WrappedRow';

/**
 * A rise, a fall and no change. Each number is also the React key of its chip, so adding a value
 * twice would give two chips the same key.
 */
const CHANGES = [0.12, -0.054, 0];

export function FiguresSample() {
  // Counts presses rather than holding a flag: 0, 1, 2 and so on gives the tile a new key on each
  // press, while the sales figure itself stays 53,570.
  const [flashes, setFlashes] = useState(0);
  return (
    <AppCard title="Figures">
      <ResponsiveGrid columns={[4, 2, 1]}>
        <KpiCard
          label="Net sales"
          value={53_570}
          icon="cash"
          tone="green"
          caption="so far today"
          flashKey={flashes}
        />
        <KpiCard
          label="Bills"
          value={42}
          format="count"
          icon="receipt-text-outline"
          tone="blue"
          caption={<DeltaChip value={0.12} label="vs the 7 days before" />}
        />
        <KpiCard label="Stock value" loading icon="package-variant-closed" />
        <KpiCard
          label="Expiring soon"
          value={<Text variant="kpiMedium">3 batches</Text>}
          format="node"
          tone="warning"
          icon="calendar-alert"
          onPress={() => {}}
        />
      </ResponsiveGrid>
      <KpiCard
        size="lg"
        label="Owed to suppliers"
        value={1_234_567.5}
        tone="indigo"
        icon="truck-outline"
        caption="All branches"
        pills={[
          { tone: 'error', icon: 'alert-circle-outline', text: '2 overdue' },
          { tone: 'warning', icon: 'alert-outline', text: '3 due this week' },
        ]}
      />
      <WrappedRow>
        {CHANGES.map((change) => (
          <DeltaChip key={change} value={change} label="vs last week" />
        ))}
      </WrappedRow>
      <WrappedRow>
        <AppButton variant="tonal" title="Flash the sales tile" onPress={() => setFlashes(flashes + 1)} />
      </WrappedRow>
    </AppCard>
  );
}
