/*
 * Collects the details of a new staff account, sends them once they are complete, and then moves
 * on to that account's detail screen. The typed texts live in one fields object and the roles in a
 * list of rows. Each render works out from these two what is missing, what would be sent and
 * whether there is anything to lose by leaving, so none of that is stored separately. The save
 * button stays disabled while something is missing. After a successful save the leave guard has to
 * be lifted before the screen navigates.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { useFieldFaults } from '@/components/fields/useFieldFaults';
import { useLeaveGuard } from '@/components/fields/useLeaveGuard';
import { SplitColumns } from '@/components/layout/Columns';
import { FormGrid } from '@/components/layout/FormGrid';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { DataScreen } from '@/components/states/DataScreen';
import { useSavedOnce } from '@/data/useSavedOnce';
import { useScreenData } from '@/data/useScreenData';
import { messageText } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { holdsUsername, isLongEnough } from '@/session/password/newPassword';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { newRow, toRequest, usualPlace } from './roles/roleAssignments';
import { RoleAssignmentsEditor } from './roles/RoleAssignmentsEditor';
import { addUser, BLANK_USER, loadChoices, missingIn, usernameOf, type UserFields } from './staffUser';

/**
 * The fields that useFieldFaults is told about. The const assertion keeps the three literal names,
 * where a plain array would widen them to string.
 */
const TEXT_FIELDS = ['username', 'displayName', 'temporaryPassword'] as const;

/** Adds an account for somebody who works here. */
export function UserFormScreen({ navigation, route }: ScreenProps<'UserForm'>) {
  const t = useT();
  const auth = useAuth();
  const { api } = auth;
  const { show } = useSnackbar();
  const choices = useScreenData(() => loadChoices(api));
  const [fields, setFields] = useState(BLANK_USER);
  // The form opens with one row that has no role yet, set to the usual place for the signed-in
  // user. The initializer function runs on the first render only, so a later change of auth does
  // not replace rows that are being edited.
  const [rows, setRows] = useState(() => [newRow(null, usualPlace(auth))]);
  const { temporaryPassword } = fields;
  // The same value goes into the request, the description of the save, the "signs in as" helper
  // and the password check, so the name on screen is the one that is sent.
  const username = usernameOf(fields.username);
  const save = useSavedOnce(t('users.form.maybeSaved'), `user ${username}`, 'refused');
  const { field } = useFieldFaults(save.error, TEXT_FIELDS);

  // Both the check for missing input and the request use this list, so what is checked is also
  // what is sent.
  const roles = toRequest(rows);
  // Any text that is not empty counts, even a single space. Clearing all three fields again makes
  // the form untouched, provided that no role is left in the request.
  const isTouched = Object.values(fields).some(Boolean) || roles.length > 0;
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isTouched);

  // Null means that nothing is missing. The footer relies on exactly that: any other value is
  // shown as the summary and disables the button.
  const missing = messageText(missingIn(fields, roles), t);

  // The display name is trimmed only here, so spaces stay visible while typing; the password is
  // sent exactly as typed. The key that save.run hands over is passed on to addUser with the
  // request.
  const submit = async () => {
    const displayName = fields.displayName.trim();
    const added = await save.run((key) =>
      addUser(api, { username, displayName, temporaryPassword, roles }, key),
    );
    // Without a result the form stays open with everything still filled in, and an error kept in
    // save.error is shown above the columns and at the fields.
    if (!added) return;
    show(t('users.form.added', { name: added.displayName }), { tone: 'success' });
    // The fields are still filled in at this point, so isTouched is still true. The guard must be
    // released first, or it would treat leaveForm as walking away from unsaved input.
    allowLeave();
    leaveForm({ navigation, route }, 'UserDetail', { id: added.id });
  };

  // Builds the props that tie an input to its entry in fields. The value and the change handler
  // come after the spread, so they win over props of the same name from field. The second argument
  // names the input that follows: username leads to displayName, that one to temporaryPassword,
  // which has none.
  const text = (name: keyof UserFields, next?: keyof UserFields) => ({
    ...field(name, next),
    value: fields[name],
    // Merges into the current state instead of the fields of this render, so two changes that
    // arrive before the next render do not undo each other.
    onChangeText: (typed: string) => setFields((current) => ({ ...current, [name]: typed })),
  });

  // The columns are built by a function that receives the loaded choices, which go straight on to
  // the roles editor. The username check also asks for a password that is not empty, since an
  // empty one holds no name and would otherwise be ticked before anything is typed.
  return (
    <DataScreen
      testID="user-form"
      query={choices}
      skeleton="form"
      maxWidth="splitForm"
      footer={
        <StickyActionBar summary={missing !== null && <Text variant="bodyMedium">{missing}</Text>}>
          <AppButton
            large
            icon="account-plus-outline"
            title={t('users.form.addUser')}
            loading={save.busy}
            disabled={missing !== null}
            onPress={() => void submit()}
            testID="user-save"
          />
        </StickyActionBar>
      }
    >
      {(loaded) => (
        <>
          <FormError message={formMessage(save.error)} />
          <SplitColumns
            left={
              <AppCard
                icon="account-key-outline"
                title={t('users.form.account')}
                subtitle={t('users.form.accountSubtitle')}
              >
                <FormGrid>
                  <AppTextInput
                    {...text('username', 'displayName')}
                    label={t('users.form.username')}
                    helper={username ? t('users.form.signsInAs', { username }) : t('users.form.usernameHelp')}
                    autoCapitalize="none"
                    autoCorrect={false}
                    testID="user-username"
                  />
                  <AppTextInput
                    {...text('displayName', 'temporaryPassword')}
                    label={t('users.form.name')}
                    testID="user-name"
                  />
                  <FormGrid.Full>
                    <AppTextInput
                      {...text('temporaryPassword')}
                      label={t('users.form.temporaryPassword')}
                      helper={t('users.form.temporaryHelp')}
                      revealable
                      autoCapitalize="none"
                      testID="user-password"
                    />
                  </FormGrid.Full>
                </FormGrid>
                <View>
                  <Check label={t('users.form.checkLength')} done={isLongEnough(temporaryPassword)} />
                  <Check
                    label={t('users.form.checkUsername')}
                    done={temporaryPassword !== '' && !holdsUsername(temporaryPassword, username)}
                  />
                </View>
              </AppCard>
            }
            right={
              <AppCard
                icon="shield-account-outline"
                title={t('users.form.access')}
                subtitle={t('users.form.accessSubtitle')}
              >
                <RoleAssignmentsEditor rows={rows} onChange={setRows} {...loaded} testID="user-roles" />
              </AppCard>
            }
          />
          {leaveDialog}
        </>
      )}
    </DataScreen>
  );
}

/** One thing that the server will ask of the password. */
function Check({ label, done }: { label: string; done: boolean }) {
  // The icon and its color are the only visible signs of the state, so the row is one accessible
  // element whose label says in words whether the check is done.
  const t = useT();
  const { colors } = useAppTheme();
  return (
    <View
      accessible
      aria-label={t(done ? 'users.form.checkDone' : 'users.form.checkNotYet', { label })}
      style={styles.check}
    >
      <SilentIcon
        icon={done ? 'check-circle' : 'circle-outline'}
        size={20}
        color={done ? colors.success : colors.onSurfaceVariant}
      />
      <Text
        variant="bodyMedium"
        style={[styles.checkLabel, { color: done ? colors.onSurface : colors.onSurfaceVariant }]}
      >
        {label}
      </Text>
    </View>
  );
}

/**
 * React Native does not shrink flex children by default; flexShrink lets a long label wrap beside
 * the icon instead of running out of the row.
 */
const styles = StyleSheet.create({
  check: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 28 },
  checkLabel: { flexShrink: 1 },
});
