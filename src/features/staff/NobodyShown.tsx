/*
 * Chooses the empty state for a staff list without rows. The cases are tried from the widest to
 * the narrowest: no accounts at all, a search that finds nobody in any group, and then a group
 * that is empty by itself or under the search. Their order matters, as each later case relies on
 * the earlier ones having returned.
 */
import { EmptyState } from '@/components/states/EmptyState';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import type { FoundStaff, UserFilter } from './user';

interface NobodyShownProps {
  found: FoundStaff;
  filter: UserFilter;
  /** Whether there is any account at all. */
  hasStaff: boolean;
  onClearSearch: () => void;
  onShowAll: () => void;
}

/**
 * Taken from the English texts, so a name that is missing there doesn't compile.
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
export function NobodyShown({ found, filter, hasStaff, onClearSearch, onShowAll }: NobodyShownProps) {
  const t = useT();
  const { can } = useAuth();
  // The cast is needed because the key is put together from a name.
  const text = (name: EmptyText) => t(`users.list.empty.${name}` as TextKey);
  // Spread into the states that a search alone has emptied.
  const clearSearch = {
    actionLabel: t('common.search.clear'),
    onAction: onClearSearch,
    actionTestID: 'users-empty-action',
  };

  if (!hasStaff) {
    return (
      <EmptyState
        icon="account-multiple-outline"
        title={text('noStaff')}
        body={text(can('users.manage') ? 'noStaffAdmin' : 'noStaffViewer')}
      />
    );
  }
  // The total counts matches in all groups; at zero, another filter wouldn't help either.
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
  // Offers no button: this is already the widest filter, so the body says that the people are
  // deactivated.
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
  // Somebody matches under another filter, since a total of zero has returned above.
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
