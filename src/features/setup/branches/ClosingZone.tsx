import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { DangerZone } from '@/components/cards/DangerZone';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { useAction } from '@/data/useAction';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { setBranchActive, type Branch } from './branch';

interface ClosingZoneProps {
  branch: Branch;
  onChanged: (message: string) => void;
}

/** Closes a branch, after a question, and opens it again at once. */
export function ClosingZone({ branch: { id, isActive }, onChanged }: ClosingZoneProps) {
  const t = useT();
  const { api } = useAuth();
  const { run, busy, error, setError } = useAction();
  const [isAsking, setIsAsking] = useState(false);

  const toggle = async () => {
    const changed = await run(() => setBranchActive(api, id, !isActive));
    if (!changed) return;
    setIsAsking(false);
    onChanged(t(isActive ? 'setup.branchForm.deactivated' : 'setup.branchForm.activated'));
  };

  const ask = () => {
    setError(null);
    setIsAsking(true);
  };

  return (
    <DangerZone title={isActive ? undefined : t('setup.branchForm.branch')}>
      <Text variant="bodyMedium">
        {t(isActive ? 'setup.branchForm.deactivateBody' : 'setup.branchForm.activateBody')}
      </Text>
      {!isActive && <FormError message={formMessage(error)} />}
      <AppButton
        variant={isActive ? 'destructive' : 'secondary'}
        icon={isActive ? 'store-off-outline' : 'store-check-outline'}
        title={t(isActive ? 'setup.branchForm.deactivate' : 'setup.branchForm.activate')}
        loading={busy && !isAsking}
        onPress={isActive ? ask : () => void toggle()}
        testID="branch-toggle"
      />
      <ConfirmDialog
        destructive
        visible={isAsking}
        busy={busy}
        error={error}
        title={t('setup.branchForm.confirmTitle')}
        message={t('setup.branchForm.confirmBody')}
        confirmLabel={t('setup.branchForm.confirmDeactivate')}
        onConfirm={() => void toggle()}
        onDismiss={() => setIsAsking(false)}
      />
    </DangerZone>
  );
}
