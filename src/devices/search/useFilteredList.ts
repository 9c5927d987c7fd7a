import { useState } from 'react';

import { useShownChoice } from '@/components/lists/FilterChips';
import { pagePaths, type ListFilters } from '@/components/lists/pagePaths';
import { usePagedList } from '@/components/lists/usePagedList';
import { useDebouncedValue } from '@/data/useDebouncedValue';

interface Narrowing<Row> {
  /** What the server is asked for. */
  query?: ListFilters;
  /** Which of the loaded rows are left, where the server gives more. */
  isShown?: (row: Row) => boolean;
}

/** For a list of which the server gives the inactive records only together with all others. */
export const ONLY_INACTIVE: Narrowing<{ isActive: boolean }> = {
  query: { includeInactive: true },
  isShown: ({ isActive }) => !isActive,
};

/** A long list of the server as the user has narrowed it down, by a search and one choice. */
export function useFilteredList<Row extends { id: string }, Choice extends string>(
  path: string,
  first: Choice,
  narrowedBy: (choice: Choice, term: string) => Narrowing<Row>,
) {
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState(first);
  const term = useDebouncedValue(search.trim());
  const pathOf = pagePaths(path, { ...narrowedBy(filter, term).query, search: term });
  const pages = usePagedList<Row>(pathOf, [pathOf(1)]);

  const { data, switching } = pages.query;
  const shownTerm = useShownChoice(switching, term);
  const shownFilter = useShownChoice(switching, filter);
  const { isShown } = narrowedBy(shownFilter, shownTerm);
  const loaded = data?.items ?? [];
  return {
    ...pages,
    loadMore: () => pages.loadMore(isShown),
    search,
    setSearch,
    filter,
    setFilter: (chosen: Choice) => setFilter(chosen),
    /** All rows that the server has given so far. */
    loaded,
    isWhole: loaded.length >= (data?.totalCount ?? Infinity),
    /** What is on screen: until the rows of another search or filter have come, those of the one before. */
    shown: {
      rows: isShown ? loaded.filter(isShown) : loaded,
      isPart: Boolean(isShown),
      term: shownTerm,
      filter: shownFilter,
    },
  };
}
