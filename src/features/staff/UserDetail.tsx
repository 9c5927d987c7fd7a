/*
 * Shows one staff account and carries out the changes an administrator may make to it. The account
 * and the choices for its roles are loaded together, and one editor state decides which of the
 * three dialogs is open. Roles, name and password follow the same path: the dialog confirms, the
 * change is sent, the page is refreshed and a snackbar tells of it. Switching an account on or off
 * has its own control, but ends in the same refresh. The page works as a screen of its own or
 * embedded beside the list.
 */
import { StyleSheet, View } from 'react-native';

import { ActivationZone } from '@/components/cards/ActivationZone';
import { AppCard } from '@/components/cards/AppCard';
import { Avatar } from '@/components/display/Avatar';
import { RecordName } from '@/components/display/Heading';
import { StatusChip } from '@/components/display/StatusChip';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { FieldsDialog } from '@/components/overlays/FieldsDialog';
import { useDialogAbout } from '@/components/overlays/useDialogAbout';
import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { formatDateTime, formatRelative } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  ACCOUNT_STATUS,
  fetchUser,
  loadChoices,
  mayChangeAccess,
  renameUser,
  resetPassword,
  saveUserRoles,
  setUserActive,
  statusRing,
  userStatus,
  type StaffUser,
} from './staffUser';
import { ChangeRolesDialog, HeldRoles } from './UserRoles';

interface UserDetailProps {
  id: string;
  navigation: RecordNavigation;
  /** Whether the page stands beside its list, under the list's title. */
  embedded?: boolean;
  /** Called after a change, for the list beside the page. */
  onChange?: () => void;
}

/**
 * One value at a time, so two dialogs can't be open together.
 */
type OpenDialog = 'roles' | 'rename' | 'password';

export function UserDetailScreen({ navigation, route }: ScreenProps<'UserDetail'>) {
  // As a screen of its own it isn't embedded and has no list to tell about changes.
  return <UserDetail id={route.params.id} navigation={navigation} />;
}

/** One person's account: how it stands, what the person may do where, and what can be done about it. */
export function UserDetail({ id, navigation, embedded = false, onChange }: UserDetailProps) {
  const t = useT();
  const { api, can, user: me, refreshMe } = useAuth();
  const { show } = useSnackbar();
  // Loaded as one, so the page never has a user without the roles and branches that its dialogs
  // need. If either request fails, the whole load fails. Another id loads anew, which matters
  // beside the list, where the selection can change while the page stays.
  const page = useScreenData(async () => {
    const user = await fetchUser(api, id);
    return { user, ...(await loadChoices(api)) };
  }, [id]);
  const editor = useDialogAbout<OpenDialog>(page.reload);
  // The three dialogs share one editor, and its visible flag says only that something is open.
  // Without the comparison with the item, all three would appear at once.
  const dialogFor = (what: OpenDialog) => ({
    ...editor.dialog,
    visible: editor.dialog.visible && editor.item === what,
  });
  // Embedded, the page stands under the list's title, so the person's name mustn't take its place.
  // Until the page has loaded there is no name to give.
  useHeaderTitle(navigation, page.data?.user.displayName, !embedded);
  // Without this right the page only informs: the actions, the dialogs and the button to unlock
  // are all left out. Switching the account on or off also depends on mayChangeAccess, which is
  // given both the account and one's own id.
  const canManage = can('users.manage');
  const isSelf = me?.id === id;

  // The common end of every change on this page, called only after the server has accepted it.
  const showChanged = async () => {
    // Waits for the fresh data before the dialog closes, so that the old values don't show again
    // behind it.
    await page.reload();
    editor.close();
    onChange?.();
    // Whoever changes their own account may have changed their name or rights, which the session
    // holds too. It isn't waited for, and a failure is ignored because the change itself has been
    // saved.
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
                      // Unlocking has no request of its own: a locked account is opened by giving
                      // it a new temporary password, so this leads to the same dialog as the
                      // password action.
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
                  send={(asked, isActive, key) => setUserActive(api, asked, isActive, key)}
                  onDone={(changed) => {
                    // Read from the account as the server returned it, so an active one has just
                    // been activated.
                    show(t(changed.isActive ? 'users.detail.activated' : 'users.detail.deactivatedToast'), {
                      tone: changed.isActive ? 'success' : 'neutral',
                    });
                    // Puts the returned account on the page at once instead of waiting for the
                    // reload that follows. Roles and branches are kept, and if nothing is loaded
                    // it stays that way.
                    page.setData((shown) => shown && { ...shown, user: changed });
                    void showChanged();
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
                reload={async () => (await page.reload())?.user}
                onConfirm={async (grants) => {
                  // If saving throws, the two steps below are skipped: the dialog isn't closed
                  // from here and no success is reported. The same holds for the name and the
                  // password.
                  await saveUserRoles(api, user, grants);
                  await showChanged();
                  show(t('users.detail.rolesSaved'), { tone: 'success' });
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
                  // Spaces around the name are cut off before it is sent, so "  Store 2 " is saved
                  // as "Store 2".
                  await renameUser(api, user, displayName.trim());
                  await showChanged();
                  show(t('users.detail.nameSaved'), { tone: 'success' });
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
                  // Sent just as it was typed, unlike the name, because a space can be part of a
                  // password.
                  await resetPassword(api, user, temporaryPassword);
                  await showChanged();
                  // The person's status may have changed as well, and the refresh before this has
                  // already brought it up to date.
                  show(t('users.detail.resetDone'));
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

/**
 * Only reports which dialog is wanted; UserDetail owns the state and draws the dialogs. Each value
 * passed must match the one given to dialogFor, or the row would open nothing.
 */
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

/** Who it is, and whether they can sign in. */
function UserProfile({ user, isSelf }: { user: StaffUser; isSelf: boolean }) {
  const t = useT();
  // The relative time of the last sign-in is measured against this moment.
  const now = useNow();
  const { colors } = useAppTheme();
  // Without a last sign-in the card says so and leaves out the exact time. Where that time ends in
  // AM or PM, the space before it becomes a non-breaking one, so that "9:05 PM" can't be torn
  // apart at the end of a line.
  const { displayName, username, lastLoginAt } = user;
  // Empty when there is nothing special to report, and then the chip says that the person can sign
  // in. Otherwise the chip takes its look from the table of statuses.
  const status = userStatus(user);
  const muted = { color: colors.onSurfaceVariant };

  return (
    <AppCard testID="user-profile">
      <View style={styles.head}>
        <Avatar name={displayName} size={72} statusRing={statusRing(user)} />
        <View style={styles.texts}>
          <RecordName>{displayName}</RecordName>
          <Text variant="bodyMedium" style={muted}>{`@${username}`}</Text>
          <Text variant="bodyMedium" style={muted}>
            {lastLoginAt
              ? t('users.detail.lastSignedIn', { when: formatRelative(lastLoginAt, { now }) })
              : t('users.detail.notSignedIn')}
          </Text>
          {lastLoginAt && (
            <Text variant="bodyMedium" style={muted}>
              {formatDateTime(lastLoginAt).replace(/ (?=[AP]M$)/, '\u00a0')}
            </Text>
          )}
        </View>
      </View>
      <View style={styles.chips}>
        {status ? (
          <TableChip table={ACCOUNT_STATUS} value={status} size="md" />
        ) : (
          <StatusChip tone="success" icon="check-circle-outline" label={t('users.detail.canSignIn')} />
        )}
        {isSelf && <StatusChip tone="info" label={t('users.detail.thisIsYou')} />}
      </View>
    </AppCard>
  );
}

/**
 * The texts take the width that the avatar leaves, and the chips wrap onto another line when they
 * don't fit.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
