/*
 * Shows the action bar of an import: one button for choosing a file while there is none, then a
 * pair for checking and importing it. It keeps no state, so the caller's `hasFile`, `running` and
 * `isReady` decide which buttons appear, spin or take a press.
 */
import { AppButton } from '@/components/buttons/AppButton';
import { StickyActionBar } from '@/components/layout/StickyActionBar';

import type { CheckThenImport } from './useCheckThenImport';

interface ImportActionsProps {
  hasFile: boolean;
  running: CheckThenImport<unknown>['running'];
  /** The list on screen was checked, and nothing stands against importing it. */
  isReady: boolean;
  labels: { choose: string; check: string; import: string };
  onChoose: () => void;
  onCheck: () => void;
  onImport: () => void;
}

/** First a file is chosen, then checked, then imported. */
export function ImportActions({
  hasFile,
  running,
  isReady,
  labels,
  onChoose,
  onCheck,
  onImport,
}: ImportActionsProps) {
  if (!hasFile) {
    return (
      <StickyActionBar testID="import-actions">
        <AppButton
          large
          icon="file-upload-outline"
          title={labels.choose}
          onPress={onChoose}
          testID="import-choose"
        />
      </StickyActionBar>
    );
  }
  // Either step locks both buttons, and only the one that `running` names shows as loading. With
  // `running` at 'check' and `isReady` true, both are disabled and just the check button spins.
  return (
    <StickyActionBar testID="import-actions">
      <AppButton
        variant="tonal"
        icon="file-check-outline"
        title={labels.check}
        loading={running === 'check'}
        disabled={running !== null}
        onPress={onCheck}
        testID="import-check"
      />
      <AppButton
        icon="database-import-outline"
        title={labels.import}
        loading={running === 'import'}
        disabled={!isReady || running !== null}
        onPress={onImport}
        testID="import-run"
      />
    </StickyActionBar>
  );
}
