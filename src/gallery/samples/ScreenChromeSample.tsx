/*
 * Gathers switches and sync indicators for the parts around a screen's content. The switches hold
 * no state: each shows the parent's value and reports a change, so the parent has to pass the new
 * value back for it to move. Both sync indicators, the dot and the row, call the same onSync.
 */
import type { ComponentProps } from 'react';

import { AppCard } from '@/components/cards/AppCard';
import { SyncStatusIndicator } from '@/components/feedback/SyncStatusIndicator';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { BranchChip } from '@/components/session/BranchChip';

import { SyncRow } from './SyncRow';
import { WrappedRow } from '../WrappedRow';

/**
 * The type of syncRef is taken from SyncRow, so the two can't drift apart. The ref goes to the row
 * and not to the dot.
 */
interface ScreenChromeSampleProps extends Pick<ComponentProps<typeof SyncRow>, 'syncRef'> {
  hasBar: boolean;
  onBar: (isShown: boolean) => void;
  hasFab: boolean;
  onFab: (isShown: boolean) => void;
  onSync: () => void;
}

/** Samples of what stands around a screen's content: headers, banners and bars. */
export function ScreenChromeSample({
  hasBar,
  onBar,
  hasFab,
  onFab,
  onSync,
  syncRef,
}: ScreenChromeSampleProps) {
  return (
    <AppCard title="Screen chrome">
      <SwitchRow
        label="Sticky action bar"
        description="Pinned under the content, above the keyboard"
        value={hasBar}
        onValueChange={onBar}
      />
      <SwitchRow
        label="Floating action button"
        description="Folds to its icon on phones after scrolling"
        value={hasFab}
        onValueChange={onFab}
      />
      <WrappedRow>
        <BranchChip />
        <SyncStatusIndicator onPress={onSync} testID="design-sync-dot" />
      </WrappedRow>
      <SyncRow syncRef={syncRef} onPress={onSync} />
    </AppCard>
  );
}
