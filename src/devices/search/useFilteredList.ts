import { useState } from 'react';

import { pagePaths, type ListFilters } from '@/components/lists/pagePaths';
import { useDebouncedValue } from '@/components/lists/useDebouncedValue';
import { usePagedList } from '@/components/lists/usePagedList';

/**
 * A long list of the server as the user has narrowed it down, by a search and one choice. `queryOf` says what the
 * choice asks of the server.
 */
export function useFilteredList<Row extends { id: string }, Choice extends string>(
  path: string,
  first: Choice,
  queryOf: (choice: Choice) => ListFilters,
) {
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState(first);
  const term = useDebouncedValue(search.trim());
  const pages = usePagedList<Row>(pagePaths(path, { ...queryOf(filter), search: term }), [filter, term]);
  return {
    ...pages,
    search,
    setSearch,
    /** What the rows on screen were searched for, once they are loaded. */
    term,
    filter,
    setFilter,
  };
}
