import { ActivationZone } from '@/components/cards/ActivationZone';
import { InfoNote } from '@/components/feedback/InfoNote';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { FieldsDialog } from '@/components/overlays/FieldsDialog';
import { useDialogAbout } from '@/components/overlays/useDialogAbout';
import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { ChangeRolesDialog } from './ChangeRolesDialog';
import { roleIcon, type Role } from './roles/role';
import { roleSummary } from './roles/roleTexts';
import {
  fetchUser,
  loadChoices,
  mayChangeAccess,
  renameUser,
  resetPassword,
  saveUserRoles,
  setUserActive,
  userStatus,
  type User,
} from './user';
import { UserProfile } from './UserProfile';

interface UserDetailProps {
  id: string;
  navigation: RecordNavigation;
  /** It stands beside the list, under the list's title. */
  embedded?: boolean;
  /** Tells the list beside it. */
  onChange?: () => void;
}

type OpenDialog = 'roles' | 'rename' | 'password';

export function UserDetailScreen({ navigation, route }: ScreenProps<'UserDetail'>) {
  return <UserDetail id={route.params.id} navigation={navigation} />;
}

/** One person's account: how it stands, what the person may do where, and what can be done about it. */
export function UserDetail({ id, navigation, embedded = false, onChange }: UserDetailProps) {
  const t = useT();
  const { api, can, user: me, refreshMe } = useAuth();
  const { show } = useSnackbar();
  const page = useScreenData(async () => {
    const user = await fetchUser(api, id);
    return { user, ...(await loadChoices(api)) };
  }, [id]);
  const editor = useDialogAbout<OpenDialog>(page.reload);
  const dialogFor = (what: OpenDialog) => ({
    ...editor.dialog,
    visible: editor.dialog.visible && editor.item === what,
  });
  useHeaderTitle(navigation, page.data?.user.displayName, !embedded);
  const canManage = can('users.manage');
  const isSelf = me?.id === id;

  const putInPlace = (user: User) => {
    editor.close();
    page.setData((shown) => shown && { ...shown, user });
    onChange?.();
    if (isSelf) void refreshMe().catch(() => undefined);
  };

  return (
    <DataScreen testID="user-detail" query={page} skeleton="detail" refreshable maxWidth="list">
      {({ user, roles, branches }) => (
        <>
          <UserProfile user={user} isSelf={isSelf} />
          {userStatus(user) === 'lockedOut' && (
            <InlineBanner
              tone="warning"
              icon="account-lock-outline"
              message={t('users.detail.resetToUnlock')}
              action={
                canManage
                  ? {
                      label: t('users.detail.unlock'),
                      onPress: () => editor.open('password'),
                      testID: 'user-unlock',
                    }
                  : undefined
              }
            />
          )}
          {userStatus(user) === 'mustSetPassword' && (
            <InfoNote compact icon="lock-reset">
              {t('users.detail.choosesNext')}
            </InfoNote>
          )}
          <HeldRoles user={user} roles={roles} />
          {canManage && (
            <>
              <AccountActions onChoose={editor.open} />
              {mayChangeAccess(user, me?.id) && (
                <ActivationZone
                  record={user}
                  stop={{
                    hint: t('users.detail.deactivateWarning'),
                    button: t('users.detail.deactivate'),
                    icon: 'account-off-outline',
                    title: t('users.detail.deactivateTitle', { name: user.displayName }),
                    message: t('users.detail.deactivateMessage'),
                    confirm: t('users.detail.deactivate'),
                  }}
                  resume={{
                    heading: t('users.detail.deactivatedTitle'),
                    hint: t('users.detail.deactivatedSubtitle'),
                    button: t('users.detail.activate'),
                    icon: 'account-check-outline',
                  }}
                  send={(asked, isActive) => setUserActive(api, asked, isActive)}
                  onDone={(changed) => {
                    show(t(changed.isActive ? 'users.detail.activated' : 'users.detail.deactivatedToast'), {
                      tone: changed.isActive ? 'success' : 'neutral',
                    });
                    putInPlace(changed);
                  }}
                  onRefused={() => void page.reload()}
                  testID={user.isActive ? 'user-deactivate' : 'user-activate'}
                />
              )}
              <ChangeRolesDialog
                {...dialogFor('roles')}
                user={user}
                roles={roles}
                branches={branches}
                onConfirm={async (grants) => {
                  const changed = await saveUserRoles(api, user, grants);
                  show(t('users.detail.rolesSaved'), { tone: 'success' });
                  putInPlace(changed);
                }}
              />
              <FieldsDialog
                {...dialogFor('rename')}
                reload={page.reload}
                title={t('users.detail.rename')}
                fields={[{ key: 'displayName', label: t('users.detail.name'), testID: 'user-rename-input' }]}
                initial={{ displayName: user.displayName }}
                confirmLabel={t('users.detail.save')}
                onConfirm={async ({ displayName = '' }) => {
                  const changed = await renameUser(api, user, displayName.trim());
                  show(t('users.detail.nameSaved'), { tone: 'success' });
                  putInPlace(changed);
                }}
                testID="user-rename-dialog"
              />
              <FieldsDialog
                {...dialogFor('password')}
                title={t('users.detail.resetPassword')}
                fields={[
                  {
                    key: 'temporaryPassword',
                    label: t('users.detail.temporaryPassword'),
                    helper: t('users.form.passwordHelp'),
                    secure: true,
                    autoCapitalize: 'none',
                    testID: 'user-reset-input',
                  },
                ]}
                confirmLabel={t('users.detail.reset')}
                onConfirm={async ({ temporaryPassword = '' }) => {
                  const changed = await resetPassword(api, user, temporaryPassword);
                  show(t('users.detail.resetDone'));
                  putInPlace(changed);
                }}
                testID="user-reset-dialog"
              >
                <InfoNote>{t('users.detail.resetNotice', { name: user.displayName })}</InfoNote>
              </FieldsDialog>
            </>
          )}
        </>
      )}
    </DataScreen>
  );
}

/** What the person may do, and where. */
function HeldRoles({ user, roles }: { user: User; roles: readonly Role[] }) {
  const t = useT();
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
        const role = roles.find(({ id }) => id === roleId);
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

function AccountActions({ onChoose }: { onChoose: (dialog: OpenDialog) => void }) {
  const t = useT();
  return (
    <ListGroup title={t('users.detail.actions')}>
      <ListRow
        title={t('users.detail.changeRoles')}
        description={t('users.detail.changeRolesDescription')}
        leading={{ icon: 'shield-edit-outline', tone: 'slate' }}
        onPress={() => onChoose('roles')}
        testID="user-edit-roles"
      />
      <ListRow
        title={t('users.detail.rename')}
        description={t('users.detail.renameDescription')}
        leading={{ icon: 'rename-box-outline', tone: 'slate' }}
        onPress={() => onChoose('rename')}
        testID="user-rename"
      />
      <ListRow
        title={t('users.detail.resetPassword')}
        description={t('users.detail.resetDescription')}
        leading={{ icon: 'lock-reset', tone: 'slate' }}
        onPress={() => onChoose('password')}
        testID="user-reset-password"
      />
    </ListGroup>
  );
}
