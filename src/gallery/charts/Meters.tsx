/*
 * Shows progress bars and rings side by side in one card, with plain, marked and segmented
 * variants. Their values are fractions of 1, and the texts beside them are written by hand, so a
 * changed value needs its text changed too.
 */
import { ProgressBar } from '@/charts/ProgressBar';
import { ProgressRing } from '@/charts/ProgressRing';
import { AppCard } from '@/components/cards/AppCard';
import { spacing } from '@/theme/tokens';

import { SampleChip } from './SampleChip';
import { WrappedRow } from '../WrappedRow';

/**
 * Ninths that add up to a full ring; the first equals the ring's own value of 5/9.
 */
const SETUP_STEPS = [
  { key: 'done', value: 5 / 9, tone: 'success' },
  { key: 'todo', value: 3 / 9, tone: 'warning' },
  { key: 'blocking', value: 1 / 9, tone: 'error' },
];

/**
 * The scale moves only the credit bar: at 1.35 it goes from 0.62 to 0.837, past the marker at 0.8.
 * The cap keeps larger scales from overfilling it.
 */
export function Meters({ scale }: { scale: number }) {
  return (
    <AppCard title="Meters and rings" right={<SampleChip />}>
      <ProgressBar
        value={0.32}
        tone="error"
        label="32% overdue"
        accessibilityLabel="Owed by customers, 32% overdue"
      />
      <ProgressBar
        value={Math.min(1, 0.62 * scale)}
        marker={0.8}
        label="Credit used, limit marked"
        accessibilityLabel="Credit used, 80% limit marked"
      />
      <WrappedRow gap={spacing.xl}>
        <ProgressRing value={0.6} centerText="60%" accessibilityLabel="Received 60%" />
        <ProgressRing
          value={5 / 9}
          segments={SETUP_STEPS}
          centerText="5/9"
          accessibilityLabel="Setup done 5 of 9, 1 blocking billing"
        />
      </WrappedRow>
    </AppCard>
  );
}
