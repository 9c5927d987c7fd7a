/*
 * Lists the staff accounts with search and filter, and on a wide screen shows the chosen person or
 * a team overview beside them. One fetched list feeds everything: findStaff narrows it by the
 * typed text and splits it into groups, the filter picks the group to show, and the chips show how
 * many match. Opening a row either selects it for the second pane or navigates to the detail
 * screen. A change made in the pane reloads the list. When a group is empty, NobodyShown works out
 * why from the same search result.
 */
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { Avatar } from '@/components/display/Avatar';
import { Fab } from '@/components/layout/Fab';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { RecordList } from '@/components/lists/RecordList';
import { ROW_INSET } from '@/components/lists/RowDivider';
import { Collapsible } from '@/components/motion/Collapsible';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { AppSearch } from '@/devices/search/AppSearch';
import { useNow } from '@/format/useNow';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import {
  fetchStaff,
  findStaff,
  statusRing,
  teamCounts,
  USER_FILTERS,
  type FoundStaff,
  type StaffUser,
  type UserFilter,
} from './staffUser';
import { TeamOverview, TeamSummary } from './TeamOverview';
import { UserDetail } from './UserDetail';
import { userMeta } from './userTexts';

/** All accounts of the pharmacy; on a tablet with the chosen person beside the list. */
export function UsersScreen({ navigation }: ScreenProps<'Users'>) {
  const t = useT();
  const { api, can } = useAuth();
  const staff = useScreenData(() => fetchStaff(api));
  // The first filter is "all", so the order of USER_FILTERS also decides what the screen opens
  // with.
  const [filter, setFilter] = useState<UserFilter>(USER_FILTERS[0]);
  const [search, setSearch] = useState('');
  const [showsDeactivated, setShowsDeactivated] = useState(false);
  const { twoPane, selectedId, open } = useMasterDetail({
    openAlone: (id) => navigation.navigate('UserDetail', { id }),
  });

  // Until the data has arrived this is an empty array, which lets the code below run without
  // checks. The detail pane therefore tests staff.data itself before it shows an overview.
  const users = staff.data?.items ?? [];
  // The counts come from the matches, so the chips follow the search. If 2 matches need attention,
  // 5 others are active and 1 more is deactivated, "all" lists 7 people and the footer offers the
  // 1.
  const found = findStaff(users, search);
  // Used for the main list and for the deactivated people in the footer. The footer maps over it
  // directly, so the key has to be set here.
  const row = (user: StaffUser) => (
    <StaffRow key={user.id} user={user} isOpen={user.id === selectedId} onOpen={open} />
  );

  // The "all" chip has no count, because its rows leave out the deactivated matches. The summary
  // in the header counts all users, not the matches, so it stays the same during a search; with
  // two panes the overview takes its place. The deactivated section appears only under "all",
  // since the filter of that name already lists the same people as rows.
  const list = (
    <RecordList
      testID="users-screen"
      query={staff}
      filters={
        <>
          <AppSearch
            value={search}
            onChangeText={setSearch}
            placeholder={t('users.list.searchPlaceholder')}
            testID="users-search"
          />
          <FilterChips
            scroll
            options={USER_FILTERS.map((value) => ({
              value,
              label: t(`users.list.filters.${value}`),
              count: value === 'all' ? undefined : found.counts[value],
            }))}
            value={filter}
            onChange={setFilter}
            testID="users-filter"
          />
        </>
      }
      fab={
        can('users.manage') && (
          <Fab
            icon="account-plus-outline"
            label={t('users.list.addUser')}
            onPress={() => navigation.navigate('UserForm')}
            testID="users-add"
          />
        )
      }
      listKey={filter}
      sections={[{ key: 'staff', items: found[filter] }]}
      keyOf={({ id }) => id}
      renderRow={row}
      header={!twoPane && users.length > 0 && <TeamSummary counts={teamCounts(users)} />}
      empty={
        <NobodyShown
          found={found}
          filter={filter}
          hasStaff={users.length > 0}
          onClearSearch={() => setSearch('')}
          onShowAll={() => setFilter('all')}
        />
      }
      footer={
        filter === 'all' && found.deactivated.length > 0 ? (
          <View style={styles.deactivated}>
            <DisclosureButton
              title={t('users.list.deactivatedCount', { count: found.deactivated.length })}
              expanded={showsDeactivated}
              onPress={() => setShowsDeactivated(!showsDeactivated)}
              testID="users-deactivated"
            />
            <Collapsible expanded={showsDeactivated}>
              <ListGroup inset={ROW_INSET}>{found.deactivated.map(row)}</ListGroup>
            </Collapsible>
          </View>
        ) : undefined
      }
    />
  );

  // The key gives each selected person a fresh UserDetail, so no state carries over from the one
  // shown before. Waiting for staff.data keeps the overview from presenting an empty team while
  // the list is loading.
  return (
    <MasterDetail
      testID="users-split"
      list={list}
      detail={
        selectedId ? (
          <UserDetail
            key={selectedId}
            id={selectedId}
            navigation={navigation}
            embedded
            onChange={() => void staff.reload()}
          />
        ) : (
          staff.data && <TeamOverview key="overview" users={users} />
        )
      }
      emptyDetail={{
        icon: 'account-outline',
        title: t('users.list.selectPerson'),
        body: t('users.list.selectPersonBody'),
      }}
    />
  );
}

interface StaffRowProps {
  user: StaffUser;
  isOpen: boolean;
  onOpen: (id: string) => void;
}

/**
 * With memo a row is skipped while its props stay the same. That is why it takes the shared onOpen
 * and adds its own id, instead of receiving a new closure on each render of the list. It can still
 * render by itself through useNow, which keeps the time in its description current.
 */
const StaffRow = memo(function StaffRow({ user, isOpen, onOpen }: StaffRowProps) {
  const t = useT();
  const now = useNow();
  const { id, username, displayName } = user;
  return (
    <ListRow
      title={displayName}
      description={userMeta(user, now)}
      leading={<Avatar name={displayName} size={40} statusRing={statusRing(user)} />}
      chevron
      selected={isOpen}
      accessibilityHint={t('users.list.rowHint')}
      onPress={() => onOpen(id)}
      testID={`user-${username}`}
    />
  );
});

interface NobodyShownProps {
  found: FoundStaff;
  filter: UserFilter;
  /** Whether there is any account at all. */
  hasStaff: boolean;
  onClearSearch: () => void;
  onShowAll: () => void;
}

/**
 * Taken from the English texts, so a misspelled name in the table below fails to compile. The
 * import is used as a type only and loads nothing at run time.
 */
type EmptyText = keyof typeof import('@/i18n/en/users').users.list.empty;

/** What is said about a group without anybody in it: after a search, and without one. */
const NOBODY: Record<UserFilter, Record<'match' | 'title' | 'body', EmptyText>> = {
  all: { match: 'noActiveMatch', title: 'noActive', body: 'everyoneDeactivated' },
  active: { match: 'noActiveMatch', title: 'noOneActive', body: 'noOneActiveBody' },
  attention: { match: 'noAttentionMatch', title: 'nobodyAttention', body: 'nobodyAttentionBody' },
  deactivated: { match: 'noDeactivatedMatch', title: 'noDeactivated', body: 'noDeactivatedBody' },
};

/** Stands in place of the rows, and says where the people are. */
function NobodyShown({ found, filter, hasStaff, onClearSearch, onShowAll }: NobodyShownProps) {
  const t = useT();
  const { can } = useAuth();
  // The cast is needed for the composed key; the EmptyText parameter still limits callers to names
  // that exist.
  const text = (name: EmptyText) => t(`users.list.empty.${name}` as TextKey);
  const clearSearch = {
    actionLabel: t('common.search.clear'),
    onAction: onClearSearch,
    actionTestID: 'users-empty-action',
  };

  // The cases run from the widest reason to the narrowest: no accounts at all, no match in any
  // group, then an empty group. The order matters, as the later texts take for granted that there
  // are people elsewhere.
  if (!hasStaff) {
    return (
      <EmptyState
        icon="account-multiple-outline"
        title={text('noStaff')}
        body={text(can('users.manage') ? 'noStaffAdmin' : 'noStaffViewer')}
      />
    );
  }
  // The total covers the matches of all groups, so zero means that switching the filter would not
  // help and only clearing the search is offered.
  if (found.isSearch && found.counts.total === 0) {
    return (
      <EmptyState
        icon="account-search-outline"
        title={text('noMatch')}
        body={text('noMatchBody')}
        {...clearSearch}
      />
    );
  }

  const { match, title, body } = NOBODY[filter];
  // Each match needs attention, is active or is deactivated, and "all" leaves out only the last
  // kind. An empty "all" at this point means that everybody who matches is deactivated. If a
  // search finds one deactivated person, the text says that only deactivated people match, and the
  // footer below lists them.
  if (filter === 'all') {
    return (
      <EmptyState
        compact
        icon="account-off-outline"
        title={text(found.isSearch ? match : title)}
        body={text(found.isSearch ? 'onlyDeactivatedMatch' : body)}
      />
    );
  }
  // The search does match somebody, but in another group, so the text points to the other filters.
  if (found.isSearch) {
    return (
      <EmptyState
        compact
        icon="account-search-outline"
        title={text(match)}
        body={text('otherFilters')}
        {...clearSearch}
      />
    );
  }
  // No search is active and only the chosen group is empty, so the button leads back to "all". It
  // can share its test ID with the button for clearing the search because only one of them is
  // shown at a time.
  return (
    <EmptyState
      compact
      icon="account-check-outline"
      title={text(title)}
      body={text(body)}
      actionLabel={text('showAll')}
      onAction={onShowAll}
      actionTestID="users-empty-action"
    />
  );
}

const styles = StyleSheet.create({ deactivated: { gap: spacing.sm, paddingTop: spacing.md } });
