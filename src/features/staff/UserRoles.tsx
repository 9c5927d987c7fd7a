/*
 * Shows the roles that a person holds and offers a dialog for changing them. The dialog keeps two
 * views of the same edit: the rows on screen and a draft of grants keyed by place, which is what
 * gets saved. Both start from the user's roles, and every edit has to update both.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { useDraft } from '@/data/useDraft';
import type { BranchSummary } from '@/features/setup/branches/branch';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';

import { roleIcon, type Role } from './roles/role';
import { fromAssignments, grantsByPlace, toRequest, type RoleGrant } from './roles/roleAssignments';
import { RoleAssignmentsEditor } from './roles/RoleAssignmentsEditor';
import { roleSummary } from './roles/roleTexts';
import type { StaffUser } from './staffUser';

/** The roles of a person, and where each holds. */
export function HeldRoles({ user, roles }: { user: StaffUser; roles: readonly Role[] }) {
  const t = useT();
  // A person without roles gets a warning row, so that the group does not simply look empty.
  if (user.roles.length === 0) {
    return (
      <ListGroup title={t('users.detail.roles')}>
        <ListRow
          title={t('users.detail.noRoles')}
          leading={{ icon: 'shield-off-outline', status: 'warning' }}
        />
      </ListGroup>
    );
  }
  return (
    <ListGroup title={t('users.detail.roles')} subtitle={t('users.detail.rolesSubtitle')}>
      {user.roles.map(({ roleId, roleName, branchId, branchCode }) => {
        // The role may not be among those passed in. The line then still shows the name that the
        // assignment carries, with a general icon and no description.
        const role = roles.find(({ id }) => id === roleId);
        // The key joins role and branch because one role can be held at several branches. An
        // assignment without a branch code is labelled as holding at all branches.
        return (
          <ListRow
            key={`${roleId} ${branchId}`}
            title={t('users.detail.roleLine', {
              role: localizeWord('roleName', roleName),
              branch: branchCode ?? t('users.detail.allBranches'),
            })}
            description={role && roleSummary(role)}
            leading={{ icon: role ? roleIcon(role) : 'shield-account-outline', tone: 'slate' }}
            testID="user-role"
          />
        );
      })}
    </ListGroup>
  );
}

interface ChangeRolesDialogProps {
  visible: boolean;
  user: StaffUser;
  roles: readonly Role[];
  branches: readonly BranchSummary[];
  /** Gives the account as it is by now. */
  reload: () => Promise<StaffUser | undefined>;
  onDismiss: () => void;
  /** What this throws is shown in the dialog. */
  onConfirm: (grants: RoleGrant[]) => Promise<void>;
}

/** Changes the roles of a person. Every opening begins with those that the person has. */
export function ChangeRolesDialog(dialog: ChangeRolesDialogProps) {
  // A new key mounts OneOpening afresh, so edits from a dismissed opening are gone and its initial
  // state is read from the user again.
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} />;
}

function OneOpening({
  visible,
  user,
  roles,
  branches,
  reload,
  onDismiss,
  onConfirm,
}: ChangeRolesDialogProps) {
  const t = useT();
  // Read once per opening: if the user prop changes while the dialog is open, the rows being
  // edited stay as they are.
  const [rows, setRows] = useState(() => fromAssignments(user.roles));
  // The baseline is built with grantsByPlace, just like each change below, so both have the same
  // shape. Saving turns the keyed grants back into a list for onConfirm.
  const { change, save } = useDraft(user, (account) => ({ grants: grantsByPlace(account.roles) }), {
    reload,
    latest: reload,
  });
  return (
    <AppDialog
      scroll
      visible={visible}
      title={t('users.detail.changeRoles')}
      confirmLabel={t('users.detail.save')}
      confirmTestID="edit-roles-save"
      loading={save.busy}
      onConfirm={() => void save.run((_key, { grants }) => onConfirm(Object.values(grants)))}
      onDismiss={onDismiss}
    >
      <RoleAssignmentsEditor
        rows={rows}
        onChange={(next) => {
          // The rows drive what the editor shows and the draft what is saved. Without the second
          // call the dialog would show the edit but save the earlier grants.
          setRows(next);
          change({ grants: grantsByPlace(toRequest(next)) });
        }}
        roles={roles}
        branches={branches}
        testID="edit-roles"
      />
      <FormError message={formMessage(save.error)} />
    </AppDialog>
  );
}
