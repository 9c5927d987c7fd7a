/*
 * Wraps the session's selectBranch so that callers get a plain true or false, while the user is
 * told the outcome in a snackbar.
 */
import { useAction } from '@/data/useAction';
import { useT } from '@/i18n/useLanguage';
import type { BranchAccess } from '@/session/access';
import { useAuth } from '@/session/useAuth';

import { useSnackbar } from '../feedback/useSnackbar';

/** Makes another branch the selected one and says so; true once it is, or when it was already. */
export function useBranchSwitch(): (branch: Pick<BranchAccess, 'branchId' | 'name'>) => Promise<boolean> {
  const t = useT();
  const { show } = useSnackbar();
  const { branch: selected, selectBranch } = useAuth();
  const { run } = useAction();

  return async ({ branchId, name }) => {
    // Choosing the current branch succeeds without a request or a message.
    if (branchId === selected?.branchId) return true;
    const isDone = await run(() =>
      selectBranch(branchId).then(
        () => {
          show(t('common.branch.workingIn', { name }), { tone: 'success' });
          return true;
        },
        (error: Error) => {
          // An error with an empty message falls back to the general text.
          show(error.message || t('common.branch.switchFailed'), { tone: 'error' });
          return false;
        },
      ),
    );
    // When run yields no result, the switch counts as not done.
    return isDone ?? false;
  };
}
