/*
 * Edits a person's roles in a dialog. The held roles are turned into editable rows, the editor
 * replaces those rows as a whole on each change, and only confirming turns them back into grants
 * for the caller to save. Dismissing sends nothing.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { useAction } from '@/data/useAction';
import type { BranchSummary } from '@/features/setup/branches/branch';
import { useT } from '@/i18n/useLanguage';

import type { Role } from './roles/role';
import { fromAssignments, toRequest } from './roles/roleAssignments';
import { RoleAssignmentsEditor } from './roles/RoleAssignmentsEditor';
import type { RoleGrant, User } from './user';

interface ChangeRolesDialogProps {
  visible: boolean;
  user: User;
  roles: readonly Role[];
  branches: readonly BranchSummary[];
  onDismiss: () => void;
  /** What it throws is shown in the dialog. */
  onConfirm: (grants: RoleGrant[]) => Promise<void>;
}

/** Gives somebody roles and takes them away. Every opening begins with those that the person has. */
export function ChangeRolesDialog(dialog: ChangeRolesDialogProps) {
  // A changed key makes React mount OneOpening anew, which drops unsaved rows and the error of an
  // earlier attempt.
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} />;
}

function OneOpening({ visible, user, roles, branches, onDismiss, onConfirm }: ChangeRolesDialogProps) {
  const t = useT();
  // Catches what onConfirm throws, so that the message appears under the editor while the rows
  // stay as they were edited.
  const { run, busy, error } = useAction();
  // Read on mount only: a user reloaded meanwhile doesn't overwrite the rows being edited.
  const [rows, setRows] = useState(() => fromAssignments(user.roles));
  return (
    <AppDialog
      scroll
      visible={visible}
      title={t('users.detail.changeRoles')}
      confirmLabel={t('users.detail.save')}
      confirmTestID="edit-roles-save"
      loading={busy}
      onConfirm={() => void run(() => onConfirm(toRequest(rows)))}
      onDismiss={onDismiss}
    >
      <RoleAssignmentsEditor
        rows={rows}
        onChange={setRows}
        roles={roles}
        branches={branches}
        testID="edit-roles"
      />
      <FormError message={formMessage(error)} />
    </AppDialog>
  );
}
