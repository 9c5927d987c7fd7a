/*
 * Provides two screens for viewers of the catalog: the list of groups, with room for a detail
 * beside it, and the page of a single group. Groups owns the list state and the selection and
 * hands both to GroupList, while a change made in the embedded detail comes back as a reload of
 * the list. Filters travel from the chips through the list state into the server query, and
 * NoGroups uses that same state to explain an empty result and to reset it. Both screens check the
 * permission before mounting anything that loads data.
 */
import { memo } from 'react';

import { StatusChip } from '@/components/display/StatusChip';
import { Fab } from '@/components/layout/Fab';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { ListRow } from '@/components/lists/ListRow';
import { EmptyState } from '@/components/states/EmptyState';
import { LockedScreen } from '@/components/states/LockedScreen';
import { FilteredList, ONLY_INACTIVE, useFilteredList } from '@/devices/search/FilteredList';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { GroupDetail } from './GroupDetail';
import {
  USUAL_FILTER,
  GROUPS,
  groupStatusChip,
  type GroupFilter,
  type GroupSummary,
} from './substitutionGroup';
import { canManageSubstitutes } from '../access';

/** Which products may replace one another; on a tablet with the page of the chosen group beside the list. */
export function SubstitutionGroupsScreen({ navigation }: ScreenProps<'SubstitutionGroups'>) {
  return useAuth().can('catalog.view') ? (
    <Groups navigation={navigation} />
  ) : (
    <LockedGroups testID="groups-screen" />
  );
}

/**
 * The page on its own, as reached by navigation. It is neither embedded nor given onChange,
 * because no list stands beside it here.
 */
export function SubstitutionGroupScreen({ navigation, route }: ScreenProps<'SubstitutionGroup'>) {
  return useAuth().can('catalog.view') ? (
    <GroupDetail id={route.params.id} navigation={navigation} />
  ) : (
    <LockedGroups testID="group-detail" />
  );
}

function Groups({ navigation }: Pick<ScreenProps<'SubstitutionGroups'>, 'navigation'>) {
  const t = useT();
  const groups = useGroupList();
  // openAlone is the way to a group when there is no room beside the list; it pushes the separate
  // screen. Otherwise the choice ends up in selectedId and fills the detail pane.
  const { selectedId, open } = useMasterDetail({
    openAlone: (id) => navigation.navigate('SubstitutionGroup', { id }),
  });

  // The detail is keyed by the selected id, so choosing another group mounts a fresh GroupDetail
  // and no state, such as an open question, carries over from the previous one. Its onChange
  // reloads the list, since a row's status chip or name may be outdated after a change on the
  // page.
  return (
    <MasterDetail
      testID="groups-split"
      list={
        <GroupList
          groups={groups}
          openId={selectedId}
          onOpen={open}
          onAdd={() => navigation.navigate('SubstitutionGroupForm')}
        />
      }
      detail={
        selectedId ? (
          <GroupDetail
            key={selectedId}
            id={selectedId}
            navigation={navigation}
            embedded
            onChange={() => void groups.query.reload()}
          />
        ) : null
      }
      emptyDetail={{
        icon: 'swap-horizontal',
        title: t('substitutes.groups.chooseTitle'),
        body: t('substitutes.groups.chooseBody'),
      }}
    />
  );
}

/**
 * Shared by both screens; the testID tells which of them was locked.
 */
function LockedGroups({ testID }: { testID: string }) {
  const t = useT();
  return (
    <LockedScreen
      title={t('substitutes.groups.lockedTitle')}
      body={t('substitutes.groups.lockedBody')}
      testID={testID}
    />
  );
}

/**
 * The satisfies clause makes a missing filter or an unknown text key a type error, while as const
 * keeps the exact keys and texts. The order here is the order of the chips.
 */
const FILTERS = {
  all: 'substitutes.groups.filterAll',
  Pending: 'substitutes.groups.filterPending',
  Approved: 'substitutes.groups.filterApproved',
  inactive: 'substitutes.groups.filterInactive',
} as const satisfies Record<GroupFilter, TextKey>;

/** The groups as the user has narrowed them down. */
function useGroupList() {
  // Translates the chosen filter into what is asked of the server. Pending becomes { status:
  // 'Pending' }, all sets status to false instead of a name, and inactive uses the ready-made
  // ONLY_INACTIVE because it concerns isActive and is not a status.
  return useFilteredList<GroupSummary, GroupFilter>(GROUPS, USUAL_FILTER, (filter) =>
    filter === 'inactive' ? ONLY_INACTIVE : { query: { status: filter !== 'all' && filter } },
  );
}

interface GroupListProps {
  /**
   * Taken from the hook's return type, so the props follow when useGroupList changes.
   */
  groups: ReturnType<typeof useGroupList>;
  /** The group whose page stands beside the list. */
  openId: string | null;
  onOpen: (id: string) => void;
  onAdd: () => void;
}

/**
 * Adds what is particular to groups, namely texts, rows, the empty state and the add button, to
 * the general FilteredList. The button is there for managers only; others get the same list
 * without it.
 */
function GroupList({ groups, openId, onOpen, onAdd }: GroupListProps) {
  const t = useT();
  const isManager = canManageSubstitutes(useAuth());
  return (
    <FilteredList
      list={groups}
      searchLabel={t('substitutes.groups.search')}
      filterLabel={t('substitutes.groups.filterLabel')}
      filters={Object.entries(FILTERS).map(([value, label]) => ({
        value: value as GroupFilter,
        label: t(label),
      }))}
      renderRow={(group) => <GroupRow group={group} isOpen={group.id === openId} onOpen={onOpen} />}
      empty={<NoGroups groups={groups} />}
      noun={t('substitutes.groups.noun')}
      fab={
        isManager && (
          <Fab icon="plus" label={t('substitutes.groups.newGroup')} onPress={onAdd} testID="group-add" />
        )
      }
      testID="groups"
    />
  );
}

interface GroupRowProps {
  group: GroupSummary;
  isOpen: boolean;
  onOpen: (id: string) => void;
}

/**
 * Memoised so that a new selection redraws just the rows whose isOpen flips, provided group and
 * onOpen keep their identity. The id is therefore bound inside the row.
 */
const GroupRow = memo(function GroupRow({ group, isOpen, onOpen }: GroupRowProps) {
  const t = useT();
  const { id, name, members } = group;
  return (
    <ListRow
      chevron
      leading={{ icon: 'swap-horizontal', tone: 'teal' }}
      title={name}
      description={t('substitutes.groups.products', { count: members })}
      below={<StatusChip size="sm" {...groupStatusChip(t, group)} />}
      selected={isOpen}
      onPress={() => onOpen(id)}
      testID={`group-${id}`}
    />
  );
});

/**
 * Leaves out all, which NoGroups handles on its own before it reads this table.
 */
const NONE_OF = {
  Pending: 'substitutes.groups.pendingEmpty',
  Approved: 'substitutes.groups.approvedEmpty',
  inactive: 'substitutes.groups.inactiveEmpty',
} as const;

/**
 * Works from shown.term and shown.filter. The term wins over the filter: a search without a match
 * offers to clear the search and leaves the filter alone. Only without a term does an empty
 * Pending, Approved or inactive list offer to go back to all.
 */
function NoGroups({ groups: { shown, setSearch, setFilter } }: Pick<GroupListProps, 'groups'>) {
  const t = useT();
  const isManager = canManageSubstitutes(useAuth());
  if (shown.term) {
    return (
      <EmptyState
        icon="magnify-close"
        title={t('substitutes.groups.noMatch')}
        actionLabel={t('substitutes.groups.clearSearch')}
        onAction={() => setSearch('')}
        actionTestID="groups-clear"
      />
    );
  }
  return shown.filter === 'all' ? (
    <EmptyState
      icon="swap-horizontal"
      title={t('substitutes.groups.emptyTitle')}
      body={t(isManager ? 'substitutes.groups.emptyManage' : 'substitutes.groups.emptyView')}
    />
  ) : (
    <EmptyState
      tone="neutral"
      icon="swap-horizontal"
      title={t(NONE_OF[shown.filter])}
      actionLabel={t('substitutes.groups.showAll')}
      onAction={() => setFilter('all')}
      actionTestID="groups-show-all"
    />
  );
}
