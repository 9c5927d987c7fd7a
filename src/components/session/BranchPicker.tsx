/*
 * Lists the user's branches as radio options in a dialog and switches on a press. The session from
 * useAuth supplies both the list and the selected one, so the mark moves when the switch takes
 * effect, not when a row is pressed.
 */
import { View } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import type { BranchAccess } from '@/session/access';
import { useAuth } from '@/session/useAuth';

import { useBranchSwitch } from './useBranchSwitch';
import { OptionRow } from '../fields/OptionRow';
import { AppDialog } from '../overlays/AppDialog';
import type { DialogControl } from '../overlays/OpenModal';

/** Lets the user change to another of their branches. */
export function BranchPicker({ visible, onDismiss, returnFocusRef }: DialogControl) {
  const t = useT();
  const { branch: selected, branches } = useAuth();
  const switchTo = useBranchSwitch();

  // A failed switch gives false and leaves the dialog open for another try. Pressing the current
  // branch gives true at once and just closes it.
  const workIn = async (branch: BranchAccess) => {
    if (await switchTo(branch)) onDismiss();
  };

  return (
    <AppDialog
      picker
      visible={visible}
      title={t('common.branch.pickTitle')}
      cancelLabel={t('common.actions.close')}
      onDismiss={onDismiss}
      returnFocusRef={returnFocusRef}
      testID="branch-picker"
    >
      <View role="radiogroup">
        {branches.map((branch) => (
          <OptionRow
            key={branch.branchId}
            option={{ value: branch.branchId, label: `${branch.name} (${branch.code})` }}
            selected={branch.branchId === selected?.branchId}
            onPress={() => void workIn(branch)}
            testID={`branch-picker-option-${branch.branchId}`}
          />
        ))}
      </View>
    </AppDialog>
  );
}
