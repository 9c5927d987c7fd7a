/*
 * Edits a list of role assignments, each a card with a role and the place where it holds. The rows
 * belong to the parent: every edit builds a new array and hands it to onChange, and the cards are
 * drawn again from what comes back. What a card offers depends on the signed-in user's own rights,
 * while a choice that the row already has stays available.
 */
import { StyleSheet, View } from 'react-native';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { SelectField } from '@/components/fields/SelectField';
import { AddRowButton } from '@/components/forms/AddRowButton';
import { useReducedMotion } from '@/components/motion/useMotion';
import type { BranchSummary } from '@/features/setup/branches/branch';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { animateLayout } from '@/theme/motion';
import { spacing } from '@/theme/tokens';

import type { Role } from './role';
import {
  ALL_BRANCHES,
  newRow,
  offeredRoles,
  usualPlace,
  withRole,
  type AssignmentRow,
} from './roleAssignments';
import { roleSummary } from './roleTexts';

interface RoleAssignmentsEditorProps {
  rows: readonly AssignmentRow[];
  onChange: (rows: AssignmentRow[]) => void;
  roles: readonly Role[];
  branches: readonly BranchSummary[];
  testID?: string;
}

/** Chooses somebody's roles, and where each holds. */
export function RoleAssignmentsEditor({
  rows,
  onChange,
  roles,
  branches,
  testID = 'roles',
}: RoleAssignmentsEditorProps) {
  const t = useT();
  const auth = useAuth();
  const reduced = useReducedMotion();
  // For adding and removing, which move the other cards. The animation is set up before onChange
  // so that it is in place when the new layout comes; edits inside a card call onChange directly
  // and are not animated.
  const replaceRows = (next: AssignmentRow[]) => {
    animateLayout('normal', { reduced });
    onChange(next);
  };

  // Rows are found by key, not by position. When the first of three is removed, the others are
  // renumbered 1 and 2 but keep their keys, so each card stays tied to its own row. The index
  // serves only for the shown number and the test IDs.
  return (
    <View style={styles.rows}>
      {rows.map((row, index) => (
        <AssignmentCard
          key={row.key}
          row={row}
          index={index}
          roles={roles}
          branches={branches}
          testID={testID}
          onChange={(changed) => onChange(rows.map((other) => (other.key === row.key ? changed : other)))}
          onRemove={() => replaceRows(rows.filter(({ key }) => key !== row.key))}
        />
      ))}
      <AddRowButton
        title={t('users.assign.add')}
        onPress={() => replaceRows([...rows, newRow(null, usualPlace(auth))])}
        testID={`${testID}-add`}
      />
    </View>
  );
}

interface AssignmentCardProps extends Pick<RoleAssignmentsEditorProps, 'roles' | 'branches' | 'testID'> {
  row: AssignmentRow;
  index: number;
  onChange: (row: AssignmentRow) => void;
  onRemove: () => void;
}

function AssignmentCard({ row, index, roles, branches, testID, onChange, onRemove }: AssignmentCardProps) {
  const t = useT();
  const { canAt, canOrgWide } = useAuth();
  // Undefined while no role is chosen, or when the row's role is not among those passed in; the
  // card then treats the place as free to choose.
  const role = roles.find(({ id }) => id === row.roleId);
  const givesAll = canOrgWide('users.manage');
  const n = index + 1;
  const everywhere = { value: ALL_BRANCHES, label: t('users.assign.allBranches') };
  // Offers the branches where the signed-in user may manage users, plus the one the row has now,
  // so that its current value can be displayed. Someone with rights only at branch A who opens a
  // row for branch B sees both; once A is picked, B is no longer offered.
  const places = branches
    .filter(({ id }) => id === row.branchId || canAt(id, 'users.manage'))
    .map(({ id, name, code }) => ({ value: id, label: `${name} (${code})` }));
  // Likewise, "all branches" needs the right across the organization unless the row already holds
  // it.
  const canBeAll = givesAll || row.branchId === ALL_BRANCHES;

  const choose = (roleId: string) => {
    // An id that is not in the list is ignored. withRole gets the whole role, not just the id, to
    // build the changed row.
    const chosen = roles.find(({ id }) => id === roleId);
    if (chosen) onChange(withRole(row, chosen));
  };

  // A role that holds only organization-wide leaves "all branches" as the single place, whatever
  // the user's own rights, and the helper text says why. Choosing a place copies the row, so its
  // key and role are kept.
  return (
    <AppCard variant="outlined">
      <View style={styles.heading}>
        <Text variant="titleSmall" style={styles.title}>
          {t('users.assign.roleN', { n })}
        </Text>
        <AppIconButton
          icon="trash-can-outline"
          tone="error"
          accessibilityLabel={t('users.assign.removeN', { n })}
          onPress={onRemove}
          testID={`${testID}-remove-${index}`}
        />
      </View>
      <SelectField
        label={t('users.assign.role')}
        icon="shield-account-outline"
        value={row.roleId}
        options={offeredRoles(roles, row.roleId, givesAll).map((option) => ({
          value: option.id,
          label: localizeWord('roleName', option.name),
          description: roleSummary(option),
        }))}
        onChange={choose}
        testID={`${testID}-role-${index}`}
      />
      <SelectField
        label={t('users.assign.where')}
        icon="storefront-outline"
        value={row.branchId}
        options={role?.orgWideOnly ? [everywhere] : canBeAll ? [everywhere, ...places] : places}
        onChange={(branchId) => onChange({ ...row, branchId })}
        helper={
          role?.orgWideOnly
            ? t('users.assign.appliesToAll', { name: localizeWord('roleName', role.name) })
            : undefined
        }
        testID={`${testID}-branch-${index}`}
      />
    </AppCard>
  );
}

/**
 * The title takes the free width and so pushes the remove button to the far end.
 */
const styles = StyleSheet.create({
  rows: { gap: spacing.md },
  heading: { flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1 },
});
