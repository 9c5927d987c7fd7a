/*
 * Shows one role as a form and stores it. The loaded role goes into useDraft, which gives the
 * typed `fields` and `base`, the role they are compared with; the cards show the fields and hand
 * edits back through `change`. Pressing the button runs submit, which checks the discount on the
 * device, stores the role, and sends the discount limit in a second request when the stored role
 * has a different one. After a stored answer the owner is told and the draft restarts on it, so a
 * refused limit leaves the user editing a role that exists instead of adding another.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { fieldErrors, formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { IconBadge } from '@/components/display/IconBadge';
import { StatusChip } from '@/components/display/StatusChip';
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
import type { ScreenQuery } from '@/data/useScreenData';
import { parseDecimal } from '@/format/typed';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { groupPermissions } from './permissionAreas';
import { PermissionGroup } from './PermissionGroup';
import {
  addRole,
  fixedPermissions,
  isSuperAdmin,
  roleIcon,
  saveDiscountLimit,
  saveRole,
  type Permission,
  type Role,
} from './role';
import { RoleDetailsCard } from './RoleDetailsCard';
import {
  blockerOf,
  changeCount,
  discountOf,
  formToRole,
  roleToForm,
  withPermissions,
  type RoleFormValues,
} from './roleFields';

interface RoleFormProps {
  /**
   * The form needs the state and the reload of the query, not its data: the role and the catalogue
   * come as props of their own, and a stored role goes up through onStored.
   */
  query: Omit<ScreenQuery<unknown>, 'setData'>;
  /** Null for a new one. */
  role: Role | null;
  catalogue: readonly Permission[];
  /** Of the form's own screen, which asks before changes are lost; null beside the list. */
  navigation: GuardedNavigation | null;
  /** The server has the role, perhaps without its discount limit yet. */
  onStored: (role: Role) => void;
  /**
   * Called last, after the requests have succeeded and allowLeave has run, so the owner may
   * navigate away in it.
   */
  onSaved: (role: Role) => void;
}

export function RoleForm({ query, role, catalogue, navigation, onStored, onSaved }: RoleFormProps) {
  const t = useT();
  const { api, canOrgWide, refreshMe } = useAuth();
  const { show } = useSnackbar();
  // `role` is read here and nowhere else in the form. Access, button text, change count and
  // requests follow `base`, the role that the draft stands on, which is null as long as the role
  // is new.
  const { base, fields, change, restart, save } = useDraft(role, roleToForm, {
    reload: query.reload,
    mayBeSaved: t('users.roleForm.maybeSaved'),
  });
  // Set and cleared in submit alone, so the message stays while the discount is retyped, until the
  // next press.
  const [isDiscountWrong, setDiscountWrong] = useState(false);
  const [showCodes, setShowCodes] = useState(false);

  // Two separate reasons close the form: the Super Admin role is closed to everyone, and other
  // roles need the organization-wide right. The note above the cards tells the user which one
  // applies.
  const readOnly = isSuperAdmin(base) || !canOrgWide('roles.manage');
  const changes = changeCount(fields, base);
  // The guard is off during a save, because the typed changes still count until the draft has
  // restarted on the stored role.
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, changes > 0 && !save.busy, {
    enabled: !readOnly,
  });
  // The summary's total and the switches both come from these areas, so a permission that the
  // grouping leaves out is neither counted nor shown.
  const areas = groupPermissions(catalogue);
  // The key of a text that tells what still stops the save, or null. It takes the place of the
  // count of changes in the bar and disables the button.
  const blocker = blockerOf(fields);
  const errors = fieldErrors(save.error);

  const submit = async () => {
    // Null means that the discount can't be used. The test is against null and not for truth,
    // because a discount of 0 has to get through.
    const discount = discountOf(fields);
    setDiscountWrong(discount === null);
    if (discount === null) return;

    // The key goes along when a role is added; an existing role is sent together with `base`
    // instead.
    const saved = await save.run(async (key) => {
      const input = formToRole(fields);
      const stored = base ? await saveRole(api, base, input) : await addRole(api, input, key);
      // From here on the role is this one, also when its limit is refused.
      onStored(stored);
      restart(stored);
      // The role and its limit are stored by separate requests. With 5 typed and 5 stored the work
      // ends here; with 7.5 typed over 5 the limit still has to be sent.
      if (stored.maxDiscountPercent === discount) return stored;
      // The restart has filled the fields from the stored role, which has the old limit, so the
      // typed text is put back. If the limit is refused, the user can correct what was typed.
      // `fields` is still the one from the render in which the button was pressed.
      change({ discount: fields.discount });
      return saveDiscountLimit(api, stored, discount);
    });
    // Without a saved role the user stays on the form, where save.error feeds the messages; the
    // steps below must not run.
    if (!saved) return;
    // The second request may have returned a newer role than the one reported inside the run, so
    // owner and draft both get the final one.
    onStored(saved);
    restart(saved);
    // It may be the user's own role.
    void refreshMe().catch(() => undefined);
    // `base` is still the value from the render of the press, so a role that was new then is
    // announced as added, although the draft has moved on to the stored one.
    show(base ? t('users.roleForm.saved') : t('users.roleForm.added', { name: saved.name }), {
      tone: 'success',
    });
    // This has to come before onSaved: that may leave the screen before a render without changes
    // has reached the guard.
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
              blocker ? (
                <Text variant="bodyMedium" testID="role-save-blocker">
                  {t(blocker)}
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
              disabled={blocker !== null || (base !== null && changes === 0)}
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

/**
 * The stored role decides the icon and the built-in chip, while name, count and discount follow
 * what is typed.
 */
interface RoleHeadProps {
  role: Role | null;
  fields: RoleFormValues;
  /**
   * The form passes the permissions of its areas, not the raw catalogue, so the total agrees with
   * the switches below.
   */
  catalogue: readonly Permission[];
}

/** What the role comes to, as it is typed and switched. */
function RoleHead({ role, fields, catalogue }: RoleHeadProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Text that gives no number counts as 0 and reads as no discount, so the summary stays usable
  // while the field is empty or half typed.
  const percent = parseDecimal(fields.discount) ?? 0;
  // Counted along the catalogue and not over what the role holds: a code that isn't offered would
  // otherwise push the count above the total.
  const on = catalogue.filter(({ code }) => code in fields.permissions).length;
  return (
    <AppCard testID="role-summary">
      <View style={styles.head}>
        <IconBadge icon={roleIcon(role)} size={48} />
        <View style={styles.texts}>
          <Text variant="titleLarge">
            {localizeWord('roleName', fields.name.trim()) || t('users.roleForm.newRole')}
          </Text>
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {t('users.roleForm.permissionsOn', { on, total: catalogue.length })}
          </Text>
        </View>
      </View>
      <View style={styles.chips}>
        {role?.systemKey ? (
          <StatusChip size="sm" tone="neutral" label={t('users.roleForm.builtIn')} />
        ) : (
          <StatusChip size="sm" tone="info" label={t('users.roleForm.custom')} />
        )}
        <StatusChip
          size="sm"
          tone="neutral"
          icon="sale"
          label={percent > 0 ? t('users.roleForm.upTo', { percent }) : t('users.roleForm.noDiscount')}
        />
      </View>
    </AppCard>
  );
}

/**
 * The texts take the width that the badge leaves, and the chips wrap on narrow screens.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
