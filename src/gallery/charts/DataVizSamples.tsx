/*
 * Lays out the chart samples under one set of controls and holds the state that they share. The
 * chosen state and the period go to the sales trend alone, while the scale reaches the daily
 * series and those cards that take it as a prop. The series is made once per render and handed to
 * both the trend and the sparklines, so the two show the same days.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { FilterChips } from '@/components/lists/FilterChips';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { spacing } from '@/theme/tokens';

import { BalanceOverTime } from './BalanceOverTime';
import { DiscountLimits } from './DiscountLimits';
import { ExpiryMonths } from './ExpiryMonths';
import { Forecast } from './Forecast';
import { Meters } from './Meters';
import { PaymentShares } from './PaymentShares';
import { SalesTrend, type ChartState } from './SalesTrend';
import type { Period } from './sampleBarsTexts';
import { SampleChip } from './SampleChip';
import { sampleSales } from './sampleSales';
import { Sparklines } from './Sparklines';
import { StockHealth } from './StockHealth';
import { TopProducts } from './TopProducts';
import { WrappedRow } from '../WrappedRow';

/**
 * The values have to be members of ChartState, and "as const" keeps them literal so that they fit
 * setState. The label may differ from the value, as with "Hidden" for unavailable.
 */
const STATES = [
  { value: 'ready', label: 'Ready' },
  { value: 'loading', label: 'Loading' },
  { value: 'empty', label: 'Empty' },
  { value: 'error', label: 'Error' },
  { value: 'unavailable', label: 'Hidden' },
] as const;

/**
 * The second of the two scales that the button switches between; the first day's sales go from
 * 4300 to 5805 with it.
 */
const MORE_SALES = 1.35;

/** Every chart, on figures that are made up. */
export function DataVizSamples() {
  // Retrying in the sales trend sets this back to ready, so the error sample can be left from
  // within the chart too.
  const [state, setState] = useState<ChartState>('ready');
  // Held above the keyed View, so a replay remounts the charts but keeps the chosen period, state
  // and scale.
  const [period, setPeriod] = useState<Period>('7');
  const [scale, setScale] = useState(1);
  // Only counts up, so each replay gives a key that was not used before, and React mounts the
  // charts anew.
  const [replays, setReplays] = useState(0);
  // Worked out again on every render without harm: the series has no random part, so an equal
  // scale gives equal figures.
  const days = sampleSales(scale);

  return (
    // A new key draws every chart as if for the first time.
    <View key={replays} style={styles.samples}>
      <SectionHeader
        title="Data viz"
        subtitle="Every chart, drawn from invented sample data"
        right={<SampleChip />}
      />
      <FilterChips options={STATES} value={state} onChange={setState} testID="design-chart-state" />
      <WrappedRow>
        <AppButton
          variant="tonal"
          size="sm"
          icon="replay"
          title="Replay chart entrances"
          onPress={() => setReplays(replays + 1)}
        />
        <AppButton
          variant="secondary"
          size="sm"
          icon="swap-horizontal"
          title="New sample data"
          onPress={() => setScale(scale === 1 ? MORE_SALES : 1)}
        />
      </WrappedRow>
      <SalesTrend
        days={days}
        period={period}
        onPeriod={setPeriod}
        state={state}
        onRetry={() => setState('ready')}
      />
      <ResponsiveGrid minItemWidth={320} maxColumns={2} gap={spacing.lg}>
        <PaymentShares scale={scale} />
        <TopProducts scale={scale} />
        <StockHealth scale={scale} />
        <DiscountLimits />
        <ExpiryMonths />
        <BalanceOverTime scale={scale} />
        <Forecast scale={scale} />
        <Meters scale={scale} />
      </ResponsiveGrid>
      <Sparklines days={days} />
    </View>
  );
}

const styles = StyleSheet.create({
  samples: { gap: spacing.lg },
});
