import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { AppDialog } from '../overlays/AppDialog';

/** Tells users who have lost the right to their branch that they now work in another one. */
export function LostBranchDialog() {
  const t = useT();
  const { lostBranch, branch, selectBranch } = useAuth();
  const name = branch?.name ?? '';
  const accept = () => void selectBranch(branch?.branchId ?? '').catch(() => undefined);
  return (
    <AppDialog
      visible={lostBranch !== null && branch !== null}
      icon="storefront-outline"
      title={t('common.branch.workingIn', { name })}
      message={
        lostBranch?.name
          ? t('common.branch.lost', { lost: lostBranch.name, name })
          : t('common.branch.lostUnnamed', { name })
      }
      cancelLabel={t('common.branch.goOn', { name })}
      onDismiss={accept}
      testID="lost-branch"
    />
  );
}
