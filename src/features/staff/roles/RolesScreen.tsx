/*
 * Shows the roles as a list under a chart of their discount limits, with an editor beside it where
 * there is room. One chosen id links both sides: rows and the add button pass an id to `open`, and
 * that id marks the row, picks the role to edit and keys the editor. Where the list stands alone,
 * the id leads to the RoleForm screen instead. An id that begins with `NEW` stands for a role that
 * isn't saved yet, and saving trades it for the real one.
 */
import { BarChart } from '@/charts/BarChart';
import { ChartCard } from '@/charts/ChartCard';
import { StatusChip } from '@/components/display/StatusChip';
import { InfoNote } from '@/components/feedback/InfoNote';
import { Fab } from '@/components/layout/Fab';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { ROW_INSET } from '@/components/lists/RowDivider';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { newId } from '@/platform/newId';
import { useAuth } from '@/session/useAuth';

import { fetchRoles, roleIcon, shownPermissionCount, type Role } from './role';
import { RoleEditor } from './RoleFormScreen';
import { describeLimit } from './roleTexts';

/** Each new role's editor is one of its own, so that a late answer never closes the next one. */
const NEW = '__new ';

/** The roles of the pharmacy; on a tablet with the editor of the chosen one beside the list. */
export function RolesScreen({ navigation }: ScreenProps<'Roles'>) {
  const t = useT();
  const { api, canOrgWide } = useAuth();
  // The list draws from this query, and a save in the editor reloads it.
  const roles = useScreenData(() => fetchRoles(api));
  const { selectedId, open, replace } = useMasterDetail({
    // The made-up id of a new role means nothing outside this screen, so it is dropped here:
    // "__new 5" opens RoleForm without params, "r7" opens it with `{ id: 'r7' }`.
    openAlone: (id) => navigation.navigate('RoleForm', id.startsWith(NEW) ? undefined : { id }),
  });
  // False when nothing is chosen. While it is true, the add button is hidden and the editor gets
  // no id, so the made-up one never passes for a role's.
  const isAdding = selectedId?.startsWith(NEW) ?? false;
  // Decides about the add button and the texts only; rows open for viewers too.
  const canManage = canOrgWide('roles.manage');

  return (
    <MasterDetail
      testID="roles-split"
      list={
        <DataScreen
          testID="roles-screen"
          query={roles}
          refreshable
          maxWidth="list"
          fab={
            canManage &&
            !isAdding && (
              <Fab
                icon="shield-plus-outline"
                label={t('users.roles.newRole')}
                onPress={() => open(NEW + newId())}
                testID="role-add"
              />
            )
          }
        >
          {(loaded) => (
            <>
              {!canManage && <InfoNote icon="lock-outline">{t('users.roles.adminOnly')}</InfoNote>}
              <DiscountChart roles={loaded} />
              {loaded.length === 0 ? (
                <EmptyState
                  icon="shield-account-outline"
                  title={t('users.roles.noRoles')}
                  body={t(canManage ? 'users.roles.noRolesAdmin' : 'users.roles.noRolesViewer')}
                />
              ) : (
                <ListGroup
                  title={t('users.roles.listTitle')}
                  subtitle={t('users.roles.count', { count: loaded.length })}
                  inset={ROW_INSET}
                >
                  {loaded.map((role) => (
                    <RoleRow
                      key={role.id}
                      role={role}
                      isOpen={role.id === selectedId}
                      canManage={canManage}
                      onOpen={open}
                    />
                  ))}
                </ListGroup>
              )}
            </>
          )}
        </DataScreen>
      }
      detail={
        selectedId ? (
          <RoleEditor
            key={selectedId}
            id={isAdding ? undefined : selectedId}
            navigation={navigation}
            embedded
            onSaved={({ id }) => {
              // Not awaited, so the editor moves on to the saved role while the list still loads.
              void roles.reload();
              // For a new role the key changes from the made-up id to the real one, so React
              // mounts a fresh editor, and the add button comes back.
              replace(selectedId, id);
            }}
          />
        ) : null
      }
      emptyDetail={{
        icon: 'shield-account-outline',
        title: t('users.roles.select'),
        body: t('users.roles.selectBody'),
      }}
    />
  );
}

interface RoleRowProps {
  role: Role;
  isOpen: boolean;
  canManage: boolean;
  /**
   * Gets the plain role id, the form in which the screen keeps its choice.
   */
  onOpen: (id: string) => void;
}

function RoleRow({ role, isOpen, canManage, onOpen }: RoleRowProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  const { id, name, systemKey, maxDiscountPercent } = role;
  // False for a role with a `systemKey`, and React draws nothing for it. Otherwise the chip
  // appears in just one place: at the end of a roomy row, below the text of a narrow one.
  const ownMark = !systemKey && <StatusChip size="sm" tone="info" label={t('users.roles.custom')} />;
  return (
    <ListRow
      title={localizeWord('roleName', name)}
      description={describeLimit(maxDiscountPercent)}
      descriptionLines={3}
      meta={t('users.roles.permissions', { count: shownPermissionCount(role) })}
      leading={{ icon: roleIcon(role), tone: 'slate' }}
      below={!isRoomy && ownMark}
      trailing={isRoomy && ownMark}
      chevron
      selected={isOpen}
      accessibilityHint={t(canManage ? 'users.roles.hintAdmin' : 'users.roles.hintViewer')}
      onPress={() => onOpen(id)}
      testID={`role-${systemKey ?? name}`}
    />
  );
}

/** Compares how much discount each role may give. */
function DiscountChart({ roles }: { roles: readonly Role[] }) {
  const t = useT();
  // One role has nothing to be compared with, and for none `Math.max` would give -Infinity. The
  // hook stays above this return, since React needs the same hooks at each render.
  if (roles.length < 2) return null;

  // What can't be read as a number counts as 0 here, so that one bad value can't turn the maximum
  // into NaN.
  const limits = roles.map(({ id, name, maxDiscountPercent }) => ({
    key: id,
    label: localizeWord('roleName', name),
    value: Number(maxDiscountPercent) || 0,
  }));
  const max = Math.max(...limits.map(({ value }) => value));
  // Several roles can share the top: limits of 0, 10 and 10 give a `max` of 10 and two names, so
  // the text for many is taken.
  const top = limits.filter(({ value }) => value === max).map(({ label }) => label);
  // Called only when `max` is above 0. If all limits were 0, each role would be a "highest" one.
  const highest = () =>
    top.length === 1
      ? t('users.roles.chart.highestOne', { name: top[0], max })
      : t('users.roles.chart.highestMany', { names: top.join(', '), max });

  return (
    <ChartCard
      title={t('users.roles.chart.title')}
      subtitle={t('users.roles.chart.subtitle')}
      summary={max > 0 ? highest() : t('users.roles.chart.noneMay')}
      accessibilitySummary={t('users.roles.chart.summary', {
        list: limits.map(({ label, value }) => `${label} ${value}%`).join(', '),
      })}
      table={roles.map(({ id, name, maxDiscountPercent }) => ({
        key: id,
        label: localizeWord('roleName', name),
        value: `${maxDiscountPercent}%`,
      }))}
      testID="roles-discount-chart"
    >
      <BarChart orientation="horizontal" data={limits} valueType="percent" />
    </ChartCard>
  );
}
