/*
 * Draws the parts of a role form: a summary, a card with name, purpose and discount, and a card of
 * switches for one area of permissions. None of them keeps state of its own. They show the typed
 * values that they are given and hand edits back through `change` or `onSwitch`, so counts, bars
 * and switches are worked out anew from the same values on the next render.
 */
import { StyleSheet, View } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { AppCard } from '@/components/cards/AppCard';
import { IconBadge } from '@/components/display/IconBadge';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ReadOnlyField } from '@/components/fields/ReadOnlyField';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { FormGrid } from '@/components/layout/FormGrid';
import { FilterChips } from '@/components/lists/FilterChips';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { parseDecimal } from '@/format/typed';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  AREA_ICONS,
  roleIcon,
  USUAL_DISCOUNTS,
  type Permission,
  type PermissionArea,
  type Role,
  type RoleFormValues,
} from './role';
import { permissionLabel } from './roleTexts';

interface RoleHeadProps {
  /**
   * The stored role, for the icon and the built-in chip. Null is a new role, which is shown as a
   * custom one.
   */
  role: Role | null;
  /**
   * What is typed, not what is stored, so the summary runs ahead of the server.
   */
  fields: RoleFormValues;
  catalogue: readonly Permission[];
}

/** A summary of the role as it is typed and switched. */
export function RoleHead({ role, fields, catalogue }: RoleHeadProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Empty or unreadable text becomes 0 and shows the text for no discount; telling the user about
  // a fault is left to the discount field.
  const percent = parseDecimal(fields.maxDiscountPercent) ?? 0;
  // Walks the catalogue, not the held codes, so the count can't exceed the total. A role that
  // holds three codes, one of them missing from a catalogue of four, shows 2 of 4.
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

interface RoleDetailsCardProps {
  fields: RoleFormValues;
  /**
   * Takes just the fields that were edited, as in change({ name }); the others have to stay as
   * they are.
   */
  change: (changes: Partial<RoleFormValues>) => void;
  /**
   * Locks the name and the purpose, but not the discount, which can be changed for a built-in role
   * too.
   */
  isBuiltIn: boolean;
  readOnly: boolean;
  /**
   * Undefined when there is nothing to report. Both faults appear at their inputs, so the
   * read-only card doesn't show them.
   */
  nameFault: string | undefined;
  discountFault: string | undefined;
}

/** The name and purpose of a role, and the discount that it may give. */
export function RoleDetailsCard({
  fields,
  change,
  isBuiltIn,
  readOnly,
  nameFault,
  discountFault,
}: RoleDetailsCardProps) {
  const t = useT();
  // Trimmed for the comparison with the chips, so that "5 " is looked up as "5". The input below
  // gets the untrimmed text, since trimming there would swallow a space as it is typed.
  const discount = fields.maxDiscountPercent.trim();
  // Built-in roles are shown in the user's language. That is possible because neither text can be
  // edited then: a translation in an editable input would be stored as the name at the first
  // keystroke.
  const name = isBuiltIn ? localizeWord('roleName', fields.name) : fields.name;
  const purpose = isBuiltIn ? localizeWord('rolePurpose', fields.description) : fields.description;
  // Shared by both forms of the card, so that title and icon stay the same whether or not the role
  // can be changed.
  const card = { title: t('users.roleForm.role'), icon: 'shield-account-outline' };

  // Without the right to change the role there are plain values and no chips. An empty discount
  // reads as 0%.
  if (readOnly) {
    return (
      <AppCard {...card}>
        <FormGrid>
          <ReadOnlyField label={t('users.roleForm.name')} value={name} testID="role-name" />
          <ReadOnlyField label={t('users.roleForm.purpose')} value={purpose} testID="role-description" />
          <FormGrid.Full>
            <ReadOnlyField
              label={t('users.roleForm.largestDiscount')}
              value={`${discount || 0}%`}
              testID="role-discount"
            />
          </FormGrid.Full>
        </FormGrid>
      </AppCard>
    );
  }

  // For a built-in role the name stays an input, just not an editable one, because it carries the
  // helper text. The chips write to the same field as the discount input, so picking one replaces
  // what was typed there.
  return (
    <AppCard {...card}>
      <FormGrid>
        <AppTextInput
          label={t('users.roleForm.name')}
          value={name}
          onChangeText={(name) => change({ name })}
          editable={!isBuiltIn}
          helper={isBuiltIn ? t('users.roleForm.builtInNames') : undefined}
          error={nameFault}
          testID="role-name"
        />
        {isBuiltIn ? (
          <ReadOnlyField
            label={t('users.roleForm.purposeOptional')}
            value={purpose}
            testID="role-description"
          />
        ) : (
          <AppTextInput
            label={t('users.roleForm.purposeOptional')}
            value={purpose}
            onChangeText={(description) => change({ description })}
            testID="role-description"
          />
        )}
        <FormGrid.Full>
          <AppTextInput
            label={t('users.roleForm.largestDiscount')}
            value={fields.maxDiscountPercent}
            onChangeText={(typed) => change({ maxDiscountPercent: typed })}
            keyboardType="decimal-pad"
            suffix="%"
            error={discountFault}
            testID="role-discount"
          />
        </FormGrid.Full>
      </FormGrid>
      <FilterChips
        accessibilityLabel={t('users.roleForm.largestDiscount')}
        options={USUAL_DISCOUNTS.map((percent) => ({
          value: percent,
          label: `${percent}%`,
          accessibilityLabel: t('users.roleForm.percentSpoken', { percent }),
        }))}
        value={discount}
        onChange={(percent) => change({ maxDiscountPercent: percent })}
        animate={false}
        testID="role-discount-pick"
      />
    </AppCard>
  );
}

/**
 * One area with its switches. `held` and `fixed` cover the whole role, so they may contain codes
 * of other areas.
 */
interface PermissionGroupProps {
  area: PermissionArea;
  /** The codes that are on. */
  held: readonly string[];
  readOnly: boolean;
  showCodes: boolean;
  /** Codes that can't be switched off. */
  fixed: readonly string[];
  /**
   * Gets the codes to set and one target state for all of them; a single switch passes a list of
   * one.
   */
  onSwitch: (codes: readonly string[], isOn: boolean) => void;
}

/** The permissions of a role in one area of the shop, each with a switch. */
export function PermissionGroup({ area, held, readOnly, showCodes, fixed, onSwitch }: PermissionGroupProps) {
  const t = useT();
  const codes = area.permissions.map(({ code }) => code);
  // Starts from the codes of this area, so what the role holds elsewhere doesn't count.
  const on = codes.filter((code) => held.includes(code)).length;
  // The bar divides by this number, so an area needs at least one permission.
  const all = codes.length;
  const group = t(`users.roleForm.areas.${area.name}`);
  // Decides the label of the action as well as its direction: with 2 of 3 on, the action still
  // turns all on.
  const isAllOn = on === all;

  return (
    <AppCard>
      <SectionHeader
        title={group}
        subtitle={t('users.roleForm.onOf', { on, all })}
        icon={AREA_ICONS[area.name]}
        action={
          readOnly
            ? undefined
            : {
                label: t(isAllOn ? 'users.roleForm.turnAllOff' : 'users.roleForm.turnAllOn'),
                accessibilityLabel: t(
                  isAllOn ? 'users.roleForm.turnAllOffFor' : 'users.roleForm.turnAllOnFor',
                  { group },
                ),
                // Turning all off spares the fixed codes, while turning all on passes the whole
                // area, including what is on already. With a fixed and a free permission both on,
                // a press switches off the free one; the group then stands at 1 of 2 and offers to
                // turn all on again.
                onPress: () =>
                  onSwitch(isAllOn ? codes.filter((code) => !fixed.includes(code)) : codes, !isAllOn),
                testID: `perms-${area.name}`,
              }
        }
      />
      <ProgressBar
        value={on / all}
        height={4}
        animate={false}
        accessibilityLabel={t('users.roleForm.groupSpoken', { group, on, all })}
      />
      {area.permissions.map((permission) => {
        const { code } = permission;
        // A fixed permission is locked only while it is on. A role that lacks it can still be
        // given it, after which the switch is locked.
        const isOn = held.includes(code);
        return (
          <SwitchRow
            key={code}
            label={permissionLabel(permission)}
            description={showCodes ? code : undefined}
            value={isOn}
            disabled={readOnly || (isOn && fixed.includes(code))}
            onValueChange={(next) => onSwitch([code], next)}
            testID={`perm-${code}`}
          />
        );
      })}
    </AppCard>
  );
}

/**
 * flex lets the texts fill the row beside the badge, and wrapping keeps both chips visible on
 * narrow screens.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
