/*
 * Loads a role with the catalogue of permissions, lets the user edit it, and stores it.
 * RoleFormScreen is the page with a route; RoleEditor does the loading and also works beside a
 * list; RoleForm holds the draft and saves. Stored roles travel back up through onStored into the
 * loaded data, so page and draft stand on the same role. Saving may take two requests, the role
 * and then its discount limit, and a retry after a refused limit sends just the part that is left.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { fieldErrors, formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useLeaveGuard, type GuardedNavigation } from '@/components/fields/useLeaveGuard';
import { UnsavedPill } from '@/components/forms/SaveBar';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { DataScreen } from '@/components/states/DataScreen';
import { useDraft } from '@/data/useDraft';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { messageText } from '@/i18n/message';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import {
  addRole,
  changeCount,
  discountOf,
  fetchPermissions,
  fetchRoles,
  fixedPermissions,
  formToRole,
  groupPermissions,
  isSuperAdmin,
  missingIn,
  roleToForm,
  saveDiscountLimit,
  saveRole,
  withPermissions,
  type Permission,
  type Role,
} from './role';
import { PermissionGroup, RoleDetailsCard, RoleHead } from './RoleFormCards';

interface RoleEditorProps {
  /** Without one it is a new role. */
  id?: string;
  /**
   * Used for the header title, and passed on to the form as its leave guard unless the editor is
   * embedded.
   */
  navigation: RecordNavigation & GuardedNavigation;
  /** Whether the page stands beside its list, under the list's title. */
  embedded?: boolean;
  onSaved: (role: Role) => void;
}

/**
 * A route without an id opens an empty form for a new role.
 */
export function RoleFormScreen({ navigation, route }: ScreenProps<'RoleForm'>) {
  return (
    <RoleEditor
      id={route.params?.id}
      navigation={navigation}
      onSaved={() => leaveForm({ navigation, route })}
    />
  );
}

/** Edits one role: its name, its permissions and the discount that it may give. */
export function RoleEditor({ id, navigation, embedded = false, onSaved }: RoleEditorProps) {
  const t = useT();
  const { api } = useAuth();
  // A new role has an id as soon as the server has it, also when its discount limit was refused.
  const [storedId, setStoredId] = useState(id);
  // Both requests run at once, and if either fails the page has no data from this load. The role
  // is picked from the full list by storedId, so that a role added here can be found by a later
  // load.
  const page = useScreenData(async () => {
    const [roles, permissions] = await Promise.all([fetchRoles(api), fetchPermissions(api)]);
    // A role that isn't in the list becomes null, which the form treats as a new one.
    return { role: roles.find((role) => role.id === storedId) ?? null, permissions };
  }, [id]);
  const role = page.data?.role;
  // There is no title until the data is in; otherwise a role that is still loading would be
  // announced as a new one.
  const title = page.data && (role ? localizeWord('roleName', role.name) : t('users.roleForm.newRole'));
  useHeaderTitle(navigation, title, !embedded);

  // The form must wait for the data, because a null role means a new one there.
  if (!page.data) {
    return (
      <DataScreen testID="role-form" query={page} skeleton="form" maxWidth={embedded ? 'content' : 'form'} />
    );
  }
  return (
    <RoleForm
      query={page}
      role={page.data.role}
      catalogue={page.data.permissions}
      navigation={embedded ? null : navigation}
      onStored={(role) => {
        // Two records of the same fact: the id for later loads, and the role in the data on the
        // screen, which needs no new request. The catalogue stays as it was.
        setStoredId(role.id);
        page.setData((shown) => shown && { ...shown, role });
      }}
      onSaved={onSaved}
    />
  );
}

interface RoleFormProps {
  /**
   * setData is left out because the form reports a stored role through onStored and leaves the
   * loaded data to its owner.
   */
  query: Omit<ScreenQuery<unknown>, 'setData'>;
  /** Null for a new one. */
  role: Role | null;
  catalogue: readonly Permission[];
  /** The navigation of the form's own screen, which asks before changes are lost; null beside the list. */
  navigation: GuardedNavigation | null;
  /** The server has the role, perhaps without its discount limit yet. */
  onStored: (role: Role) => void;
  onSaved: (role: Role) => void;
}

export function RoleForm({ query, role, catalogue, navigation, onStored, onSaved }: RoleFormProps) {
  const t = useT();
  const { api, canOrgWide, refreshMe } = useAuth();
  const { show } = useSnackbar();
  // `base` is the role that the draft is compared with, null for a new one. `changed` has the
  // edited fields as its keys, which submit uses to see what a retry still has to send; the number
  // shown to the user is worked out separately by changeCount.
  const {
    base,
    fields,
    changes: changed,
    change,
    restart,
    save,
  } = useDraft(role, roleToForm, {
    reload: query.reload,
    maybeSaved: t('users.roleForm.maybeSaved'),
    // An existing role needs no description here; a new one is told apart by its typed name,
    // without the spaces around it.
    about: ({ name }) => (role ? '' : `role ${name.trim()}`),
    secondOne: 'refused',
  });
  // Stays set until the next press, and goes before a fault from the server at the same field.
  const [isDiscountWrong, setDiscountWrong] = useState(false);
  const [showCodes, setShowCodes] = useState(false);

  // Also switches off the leave guard and removes the save bar, so a form that can't be edited
  // never asks about lost changes.
  const readOnly = isSuperAdmin(base) || !canOrgWide('roles.manage');
  const changes = changeCount(fields, base);
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, changes > 0, {
    enabled: !readOnly,
  });
  const areas = groupPermissions(catalogue);
  // Null when nothing is missing. The button tests for exactly that, and the text itself takes the
  // place of the unsaved count.
  const missing = messageText(missingIn(fields), t);
  const errors = fieldErrors(save.error, { typed: ['name', 'description', 'maxDiscountPercent'] });

  // Stores the form. A discount that can't be used ends it before any request, and a failed
  // request ends it before the message and the leaving.
  const submit = async () => {
    const discount = discountOf(fields);
    setDiscountWrong(discount === null);
    if (discount === null) return;

    const saved = await save.run(async (key) => {
      const input = formToRole(fields);
      // What was stored by a try whose limit got no answer isn't stored again: it would look like a colleague's work.
      const isOnlyLimit = Object.keys(changed).every((field) => field === 'maxDiscountPercent');
      // A function, so that no request starts until it is known to be needed.
      const store = () => (base ? saveRole(api, base, input) : addRole(api, input, key));
      // Take a new role with a refused limit of 7.125: it is stored and has become `base`, and the
      // limit was put back as the one edited field. Typing 7.13 then skips the store and sends the
      // limit alone. The test of `base` has to stay, since a new role must be added whatever was
      // edited.
      const stored = base && isOnlyLimit ? base : await store();
      // From here on the role is this one, also when its limit is refused.
      onStored(stored);
      restart(stored);
      // Compares numbers, not text, so a limit typed as 5.0 over a stored 5 needs no second
      // request.
      if (stored.maxDiscountPercent === discount) return stored;
      // The restart dropped the typed limit in favour of the stored one. It is put back before the
      // request, so that it is still in the field if the server refuses it.
      change({ maxDiscountPercent: fields.maxDiscountPercent });
      return saveDiscountLimit(api, stored, discount);
    });
    if (!saved) return;
    // Repeated after the run, because the request for the limit returns the role anew; a later
    // save has to start from that answer.
    onStored(saved);
    restart(saved);
    // The saved role may be the user's own.
    void refreshMe().catch(() => undefined);
    // Reads `base` as it was at the press: a role added in this run counts as added, one stored by
    // an earlier try as saved.
    show(base ? t('users.roleForm.saved') : t('users.roleForm.added', { name: saved.name }), {
      tone: 'success',
    });
    // Must precede onSaved, which may navigate away while the guard still knows the changes of the
    // last render.
    allowLeave();
    onSaved(saved);
  };

  return (
    <DataScreen
      testID="role-form"
      query={query}
      maxWidth={navigation ? 'form' : 'content'}
      footer={
        !readOnly && (
          <StickyActionBar
            collapseOnKeyboard={false}
            summary={
              missing ? (
                <Text variant="bodyMedium" testID="role-save-blocker">
                  {missing}
                </Text>
              ) : (
                base && changes > 0 && <UnsavedPill label={t('users.roleForm.changes', { count: changes })} />
              )
            }
          >
            <AppButton
              large
              title={t(base ? 'users.roleForm.saveRole' : 'users.roleForm.addRole')}
              loading={save.busy}
              disabled={missing !== null || (base !== null && changes === 0)}
              onPress={() => void submit()}
              testID="role-save"
            />
          </StickyActionBar>
        )
      }
    >
      {() => (
        <>
          <FormError message={formMessage(save.error)} />
          <RoleHead role={base} fields={fields} catalogue={areas.flatMap(({ permissions }) => permissions)} />
          {isSuperAdmin(base) ? (
            <InfoNote>{t('users.roleForm.superAdminFixed')}</InfoNote>
          ) : (
            readOnly && <InfoNote icon="lock-outline">{t('users.roleForm.adminOnly')}</InfoNote>
          )}
          <RoleDetailsCard
            fields={fields}
            change={change}
            isBuiltIn={Boolean(base?.systemKey)}
            readOnly={readOnly}
            nameFault={errors.name}
            discountFault={isDiscountWrong ? t('users.roleForm.invalidDiscount') : errors.maxDiscountPercent}
          />
          <View>
            <SectionHeader
              title={t('users.roleForm.permissions')}
              subtitle={t('users.roleForm.permissionsSubtitle')}
            />
            <AppButton
              variant="text"
              ownLine
              size="sm"
              icon="code-tags"
              title={t(showCodes ? 'users.roleForm.hideCodes' : 'users.roleForm.showCodes')}
              onPress={() => setShowCodes(!showCodes)}
              testID="role-codes"
            />
          </View>
          <ResponsiveGrid minItemWidth={340} maxColumns={2}>
            {areas.map((area) => (
              <PermissionGroup
                key={area.name}
                area={area}
                held={Object.keys(fields.permissions)}
                readOnly={readOnly}
                showCodes={showCodes}
                fixed={fixedPermissions(base)}
                onSwitch={(codes, isOn) => change({ permissions: withPermissions(fields, codes, isOn) })}
              />
            ))}
          </ResponsiveGrid>
          {leaveDialog}
        </>
      )}
    </DataScreen>
  );
}
