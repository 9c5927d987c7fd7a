/*
 * Lets one screen state be picked from chips and draws it below them. The chosen value goes
 * unchanged to StatePreview, which decides what to show.
 */
import { useState } from 'react';

import { AppCard } from '@/components/cards/AppCard';
import { FilterChips } from '@/components/lists/FilterChips';

import { StatePreview, type ScreenState } from './StatePreview';

/**
 * The type rejects a value that ScreenState lacks, but a state left out here still compiles and
 * simply gets no chip.
 */
const STATES: readonly { value: ScreenState; label: string }[] = [
  { value: 'loading', label: 'Loading' },
  { value: 'error', label: 'Error' },
  { value: 'stale', label: "Couldn't refresh" },
  { value: 'switching', label: 'Switching' },
  { value: 'empty', label: 'Empty' },
  { value: 'locked', label: 'Locked' },
];

export function ScreenStatesSample() {
  const [state, setState] = useState<ScreenState>('loading');
  return (
    <AppCard title="Screen states" subtitle="What DataScreen and LockedScreen show">
      <FilterChips options={STATES} value={state} onChange={setState} testID="design-state" />
      <StatePreview state={state} />
    </AppCard>
  );
}
