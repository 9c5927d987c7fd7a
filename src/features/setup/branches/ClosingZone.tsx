/*
 * Lets the user close or reopen the given branch: it hands ActivationZone the branch, the
 * translated texts for both directions and the request to make. Once the zone reports the change
 * done, the new isActive picks the text that goes to onChanged.
 */
import { ActivationZone } from '@/components/cards/ActivationZone';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { setBranchActive, type Branch } from './branch';

interface ClosingZoneProps {
  branch: Branch;
  /**
   * Gets the finished, translated text and not the changed branch, so whoever holds `branch` has
   * to bring in its new state itself.
   */
  onChanged: (message: string) => void;
}

/** Closes a branch, after a question, and opens it again at once. */
export function ClosingZone({ branch, onChanged }: ClosingZoneProps) {
  const t = useT();
  const { api } = useAuth();
  return (
    <ActivationZone
      record={branch}
      stop={{
        hint: t('setup.branchForm.deactivateBody'),
        button: t('setup.branchForm.deactivate'),
        title: t('setup.branchForm.confirmTitle'),
        message: t('setup.branchForm.confirmBody'),
        confirm: t('setup.branchForm.confirmDeactivate'),
      }}
      resume={{
        heading: t('setup.branchForm.branch'),
        hint: t('setup.branchForm.activateBody'),
        button: t('setup.branchForm.activate'),
        icon: 'store-check-outline',
      }}
      send={({ id }, isActive) => setBranchActive(api, id, isActive)}
      onDone={({ isActive }) =>
        onChanged(t(isActive ? 'setup.branchForm.activated' : 'setup.branchForm.deactivated'))
      }
      testID="branch-toggle"
    />
  );
}
