/*
 * Draws a searchable, filterable and paged list of groups, with its states for an empty result.
 * The search text, the filter, the open group and the loaded pages all belong to the caller:
 * GroupList reports changes through callbacks and is drawn again with new props. The rows come
 * from the paged query, pass through sectionedList and end up as memoised GroupRows. When there
 * are none, NoGroups picks a message from the term and filter and offers the way back, which runs
 * through the same callbacks.
 */
import { memo } from 'react';

import { StatusChip } from '@/components/display/StatusChip';
import { Fab } from '@/components/layout/Fab';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { ListRow } from '@/components/lists/ListRow';
import { PagedFooter } from '@/components/lists/PagedFooter';
import { sectionedList } from '@/components/lists/sectionedList';
import type { usePagedList } from '@/components/lists/usePagedList';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { AppSearch } from '@/devices/search/AppSearch';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { groupStatusChip, type GroupSummary } from './substitutionGroup';
import { canManageSubstitutes } from '../access';

/**
 * The chips appear in the order of these keys, and the keys are the filter values themselves.
 * Pending and Approved are statuses, whereas inactive looks at isActive instead, and so is spelled
 * differently.
 */
const FILTERS = {
  all: 'substitutes.groups.filterAll',
  Pending: 'substitutes.groups.filterPending',
  Approved: 'substitutes.groups.filterApproved',
  inactive: 'substitutes.groups.filterInactive',
} as const;

/**
 * Derived from the table, so a new entry there becomes a valid filter at once. Object.entries
 * widens keys to plain strings, which is why the chips cast them back to this type.
 */
export type GroupFilter = keyof typeof FILTERS;

interface GroupListProps {
  groups: ReturnType<typeof usePagedList<GroupSummary>>;
  /**
   * The text in the search box, which can run ahead of term while newer rows are still being
   * loaded.
   */
  search: string;
  onSearch: (search: string) => void;
  /** What the rows on screen were searched for. */
  term: string;
  filter: GroupFilter;
  onFilter: (filter: GroupFilter) => void;
  /** The group whose page stands beside the list. */
  openId: string | null;
  onOpen: (id: string) => void;
  onAdd: () => void;
}

/**
 * The list is keyed by filter and term, so a change of either gives it a new key, while typing
 * that has not yet reached term leaves the key as it is.
 */
export function GroupList({
  groups: { query, loadMore, loadingMore, moreError },
  search,
  onSearch,
  term,
  filter,
  onFilter,
  openId,
  onOpen,
  onAdd,
}: GroupListProps) {
  const t = useT();
  const isManager = canManageSubstitutes(useAuth());
  // Inactive groups are picked out of the loaded rows here, but the footer gets the counts from
  // before the picking. With 20 of 50 groups loaded and 3 of them inactive, 3 rows are shown while
  // the footer receives 20 and 50, so it can tell that more pages remain to be looked through.
  const isInactive = filter === 'inactive';

  return (
    <DataScreen
      testID="groups-screen"
      query={query}
      refreshable
      contentGap={0}
      header={
        <ListHeaderFrame>
          <AppSearch
            value={search}
            onChangeText={onSearch}
            placeholder={t('substitutes.groups.search')}
            loading={query.switching}
            testID="groups-search"
          />
          <FilterChips
            accessibilityLabel={t('substitutes.groups.filterLabel')}
            options={Object.entries(FILTERS).map(([value, label]) => ({
              value: value as GroupFilter,
              label: t(label),
            }))}
            value={filter}
            onChange={onFilter}
            testID="groups-filter"
          />
        </ListHeaderFrame>
      }
      fab={
        isManager && (
          <Fab icon="plus" label={t('substitutes.groups.newGroup')} onPress={onAdd} testID="group-add" />
        )
      }
      listKey={`${filter} ${term}`}
      list={({ items, totalCount }) =>
        sectionedList({
          sections: [
            { key: 'groups', items: isInactive ? items.filter(({ isActive }) => !isActive) : items },
          ],
          keyOf: ({ id }) => id,
          // Each row gets a boolean instead of openId, so choosing another group changes this prop
          // only for the row that closes and the one that opens.
          renderRow: (group) => <GroupRow group={group} isOpen={group.id === openId} onOpen={onOpen} />,
          empty: (
            <NoGroups
              term={term}
              filter={filter}
              onClear={() => onSearch('')}
              onShowAll={() => onFilter('all')}
            />
          ),
          footer: (
            <PagedFooter
              loaded={items.length}
              total={totalCount}
              filtered={isInactive}
              noun={t('substitutes.groups.noun')}
              busy={loadingMore}
              error={moreError}
              onLoadMore={() => void loadMore()}
              testID="groups-load-more"
            />
          ),
        })
      }
    />
  );
}

interface GroupRowProps {
  group: GroupSummary;
  isOpen: boolean;
  onOpen: (id: string) => void;
}

/**
 * The memo helps only while group and onOpen keep their identity between renders. That is why
 * onOpen is passed down as it came and is bound to the id in here, not in renderRow.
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
 * Has no entry for all, because NoGroups deals with that case before looking here. A filter added
 * to FILTERS needs a text here too, or the lookup no longer type-checks.
 */
const NONE_OF = {
  Pending: 'substitutes.groups.pendingEmpty',
  Approved: 'substitutes.groups.approvedEmpty',
  inactive: 'substitutes.groups.inactiveEmpty',
} as const;

interface NoGroupsProps extends Pick<GroupListProps, 'term' | 'filter'> {
  onClear: () => void;
  onShowAll: () => void;
}

/**
 * A search term is considered first, whatever the filter: with term 'hay' and filter Pending the
 * user is offered to clear the search, not to show all groups. Without a term, all means there are
 * no groups yet, and a manager reads a different text from someone who may only look.
 */
function NoGroups({ term, filter, onClear, onShowAll }: NoGroupsProps) {
  const t = useT();
  const isManager = canManageSubstitutes(useAuth());
  if (term) {
    return (
      <EmptyState
        icon="magnify-close"
        title={t('substitutes.groups.noMatch')}
        actionLabel={t('substitutes.groups.clearSearch')}
        onAction={onClear}
        actionTestID="groups-clear"
      />
    );
  }
  return filter === 'all' ? (
    <EmptyState
      icon="swap-horizontal"
      title={t('substitutes.groups.emptyTitle')}
      body={t(isManager ? 'substitutes.groups.emptyManage' : 'substitutes.groups.emptyView')}
    />
  ) : (
    <EmptyState
      tone="neutral"
      icon="swap-horizontal"
      title={t(NONE_OF[filter])}
      actionLabel={t('substitutes.groups.showAll')}
      onAction={onShowAll}
      actionTestID="groups-show-all"
    />
  );
}
